import type { TextGroup } from '../textGroup.ts';

/** What stands between the tiles of the palette. */
export const flyout = {
  favoritesEmpty: {
    tr: 'Henüz favori yok. Bir kutucuğun köşesindeki yıldıza basınca burada çıkar; sürükleyerek sıralayabilirsin.',
    en: 'No favorites yet. Star an object and it shows up here first.',
  },
  plateJoints: { tr: 'Kaynak ağzı birleştirmeleri', en: 'Joint preparations' },
  specialJoints: { tr: 'Özel birleştirmeler', en: 'Special joints' },
  singlePlate: { tr: 'Tek levha', en: 'Single plate' },
  search: { tr: 'Borularda ara…', en: 'Search pipes…' },
  noMatch: { tr: 'Eşleşen kutucuk yok', en: 'No matching tile' },
  pipeJoints: { tr: 'Boru – boru (alın kaynağı)', en: 'Pipe – pipe (butt weld)' },
  pipeFittings: { tr: 'Boru – bağlantı parçası', en: 'Pipe – fitting' },
  pipeSockets: { tr: 'Boru – soket kaynağı', en: 'Pipe – socket weld' },
  crossSection: { tr: 'Enine kesit', en: 'In a cut' },
  singleWall: { tr: 'Tek duvar', en: 'Single wall' },
  rodJoints: { tr: 'Boyuna kesit (alın kaynağı)', en: 'Longitudinal section (butt weld)' },
  singleRod: { tr: 'Tek çubuk', en: 'Single rod' },
  seams: { tr: 'Dikiş şekilleri', en: 'Weld shapes' },
} satisfies TextGroup;

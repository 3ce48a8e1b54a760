import { texts } from '#ui/text/texts.ts';

/** The list of everything in the drawing. */
export const TEXTS = texts({
  title: { tr: 'NESNELER', en: 'OBJECTS' },
  empty: {
    tr: 'Henüz nesne yok. Soldaki paletten bir parça ekle.',
    en: 'No objects yet. Add a part from the palette on the left.',
  },
  view1: { tr: '1. görünüm', en: 'View 1' },
  view2: { tr: '2. görünüm', en: 'View 2' },
  view3d: { tr: '3D görünüm', en: '3D view' },
  more: { tr: 'Diğer işlemler', en: 'More actions' },
  lock: { tr: 'Kilitle', en: 'Lock' },
  lockGroup: { tr: 'Grubu kilitle', en: 'Lock group' },
  group: { tr: 'Grup', en: 'Group' },
  expand: { tr: 'Grubu aç', en: 'Expand group' },
  collapse: { tr: 'Grubu kapat', en: 'Collapse group' },
});

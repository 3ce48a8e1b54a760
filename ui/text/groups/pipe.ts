import type { TextGroup } from '../textGroup.ts';

/** Butt joints of pipes (pp_) and of rods. */
export const pipe = {
  pp_detailII: { tr: 'Boru–boru I ağzı (detay)', en: 'Pipe–pipe I groove (detail)' },
  pp_completeII: { tr: 'Boru–boru I ağzı (tam kesit)', en: 'Pipe–pipe I groove (complete)' },
  pp_detailV: { tr: 'Boru–boru V ağzı (detay)', en: 'Pipe–pipe V groove (detail)' },
  pp_completeV: { tr: 'Boru–boru V ağzı (tam kesit)', en: 'Pipe–pipe V groove (complete)' },
  pp_detailY: { tr: 'Boru–boru Y ağzı (detay)', en: 'Pipe–pipe Y groove (detail)' },
  pp_completeY: { tr: 'Boru–boru Y ağzı (tam kesit)', en: 'Pipe–pipe Y groove (complete)' },
  pp_detailU: { tr: 'Boru–boru U ağzı (detay)', en: 'Pipe–pipe U groove (detail)' },
  pp_completeU: { tr: 'Boru–boru U ağzı (tam kesit)', en: 'Pipe–pipe U groove (complete)' },
  pp_detailJ: { tr: 'Boru–boru J ağzı (detay)', en: 'Pipe–pipe J groove (detail)' },
  pp_completeJ: { tr: 'Boru–boru J ağzı (tam kesit)', en: 'Pipe–pipe J groove (complete)' },
  detailII: { tr: 'Detay I', en: 'Detail I' },
  completeII: { tr: 'Tam I', en: 'Complete I' },
  detailV: { tr: 'Detay V', en: 'Detail V' },
  completeV: { tr: 'Tam V', en: 'Complete V' },
  detailU: { tr: 'Detay U', en: 'Detail U' },
  completeU: { tr: 'Tam U', en: 'Complete U' },
} satisfies TextGroup;

import type { TextGroup } from '../textGroup.ts';

/** The palette's categories. */
export const cat = {
  plates: { tr: 'Plakalar', en: 'Plates' },
  tubes: { tr: 'Borular', en: 'Tubes and pipes' },
  rods: { tr: 'Çubuklar', en: 'Rods' },
  welds: { tr: 'Kaynaklar', en: 'Welds' },
  dims: { tr: 'Ölçü ve işaretleme', en: 'Dimensions and marking' },
  other: { tr: 'Diğer', en: 'Other' },
} satisfies TextGroup;

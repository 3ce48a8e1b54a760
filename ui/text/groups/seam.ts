import type { TextGroup } from '../textGroup.ts';

/** The shapes of weld seams. */
export const seam = {
  fillet: { tr: 'Köşe dikişi', en: 'Fillet' },
  filletAround: { tr: 'Boru çevresi köşe', en: 'Fillet around' },
  butt: { tr: 'Alın dikişi', en: 'Butt' },
  butt12: { tr: 'Alın dikişi 1/2', en: 'Butt 1/2' },
  spot: { tr: 'Nokta kaynağı', en: 'Spot' },
  rectangle: { tr: 'Dikdörtgen', en: 'Rectangle' },
} satisfies TextGroup;

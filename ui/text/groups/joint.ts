import type { TextGroup } from '../textGroup.ts';

/** The preparations of plate butt joints. */
export const joint = {
  square: { tr: 'I ağız', en: 'Square (I)' },
  singleV: { tr: 'Tek V', en: 'Single V' },
  singleY: { tr: 'Tek Y', en: 'Single Y' },
  singleHV: { tr: 'Tek ½V (HV)', en: 'Single bevel (HV)' },
  doubleV: { tr: 'Çift V (X)', en: 'Double V (X)' },
  doubleVAsym: { tr: 'Asimetrik çift V', en: 'Asymmetric double V' },
  doubleY: { tr: 'Çift Y', en: 'Double Y' },
  doubleHV: { tr: 'Çift ½V (K)', en: 'Double bevel (K)' },
  singleU: { tr: 'Tek U', en: 'Single U' },
  singleJ: { tr: 'Tek J', en: 'Single J' },
  doubleU: { tr: 'Çift U', en: 'Double U' },
  doubleJ: { tr: 'Çift J', en: 'Double J' },
} satisfies TextGroup;

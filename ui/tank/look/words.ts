// Short texts that the cards, lists and menus of a tank share.
import type { Bilingual, Language } from '#model/language.ts';
import { inPercent, numText } from '#model/rounding.ts';
import type { SeamOrigin } from '#model/tank/record/seamEntry.ts';
import { verdictText } from '#model/weldlog/columns/columnKinds.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';

/** In which role a welder's code stands on a weld. */
export const ROLE = {
  weld: { tr: '', en: '' },
  root: { tr: 'kök', en: 'root' },
  fill: { tr: 'dolgu', en: 'fill' },
  cap: { tr: 'kapak', en: 'cap' },
  repair: { tr: 'tamir', en: 'repair' },
} as const satisfies Record<string, Bilingual>;
export type WelderRole = keyof typeof ROLE;

/** Where a seam of a repaired tank comes from. */
export const ORIGIN_LABEL: Readonly<Record<SeamOrigin, Bilingual>> = {
  existing: { tr: 'Mevcut (kural işareti yok)', en: 'Existing (no rule marks)' },
  newNew: { tr: 'Yeni–yeni (API 650 8.1, 12.2.1.x a)', en: 'New–new (API 650 8.1, 12.2.1.x a)' },
  newExisting: {
    tr: 'Yeni–mevcut (+1 film, kesişimler; 12.2.1.x b)',
    en: 'New–existing (+1 film, junctions; 12.2.1.x b)',
  },
  repaired: { tr: 'Onarılmış (tam boy RT / UT, 12.1.3.2)', en: 'Repaired (full-length RT / UT, 12.1.3.2)' },
};

/** A share of a hundred, with at most one decimal. */
export const pct = (share: number | null, language: Language): string =>
  share === null ? '—' : inPercent(numText(share, language, 1), language);

/** "RT R1 · Kabul · RT-12 · 05.03.2026" */
export const filmName = ({ method, cycle, result, reportNo, date, location }: NdtResult, language: Language): string =>
  [
    `${method}${cycle > 0 ? ` R${cycle}` : ''}`,
    verdictText(result, language),
    reportNo,
    formatDate(date, language),
    location,
  ]
    .filter(Boolean)
    .join(' · ');

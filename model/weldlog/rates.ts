// Rates in percent, of rejects and of examinations. They are rounded only to be shown.
import { byNumberedText } from '#model/collation.ts';
import type { Language } from '#model/language.ts';
import { fixedText, inPercent } from '#model/rounding.ts';

/** Null when there is nothing of which it could be a part. */
export const rateOf = (part: number, whole: number): number | null => (whole > 0 ? (part / whole) * 100 : null);

/** What a quotient may be off by: 7 of 100 is 7.000000000000001 %. */
const TOLERANCE = 1e-9;

/** A rate that is unknown is above nothing. */
export const isAbove = (rate: number | null, limit: number): boolean => rate !== null && rate > limit + TOLERANCE;
export const isBelow = (rate: number | null, limit: number): boolean => rate !== null && rate < limit - TOLERANCE;

/** "%12,5", "12.5%"; a dash where there is none. */
export function fmtPct(value: number | null, lang: Language): string {
  return value === null ? '—' : inPercent(fixedText(value, lang, 1), lang);
}

/** How many of some welds have to be examined: 7 % of 100 are 7, and not 8. */
export const weldsNeeded = (percent: number, welds: number): number =>
  Math.max(0, Math.ceil((percent / 100) * welds - TOLERANCE));

/** Sorts rows by line or welder: W2 comes before W10. */
export const byKey = (a: { key: string }, b: { key: string }): number => byNumberedText(a.key, b.key);

// What a standard allows of one imperfection, and how a measured one is judged.
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import { exactText, roundDecimal } from '#model/rounding.ts';

/** Without any of its bounds a person has to judge, by eye or by a chart. */
export interface Limit {
  text: Bilingual;
  notAllowed?: true;
  max?: number;
  min?: number;
  /** The unit of `max` and `min`; µm for a roughness. */
  unit?: 'mm' | 'µm';
}

export type Judgement = 'accept' | 'reject' | 'manual';

/** 3.6 ÷ 1.2 is not exactly 3. */
const SLACK = 1e-9;

/** NaN: nothing was measured. */
export function judge({ notAllowed, max, min }: Limit, measured: number): Judgement {
  if (Number.isNaN(measured)) return 'manual';
  if (notAllowed) return measured > 0 ? 'reject' : 'accept';
  if (max === undefined && min === undefined) return 'manual';
  const isWithin = measured <= (max ?? Infinity) + SLACK && measured >= (min ?? -Infinity) - SLACK;
  return isWithin ? 'accept' : 'reject';
}

/** "2,5" in Turkish. The limit itself is not rounded. */
export const limitNumber = (value: number, lang: Language): string => exactText(roundDecimal(value, 2), lang);

/** Not permitted. */
export const NP = (tr = '', en = tr): Limit => ({
  text: { tr: `İzin verilmez${tr && ` — ${tr}`}`, en: `Not permitted${en && ` — ${en}`}` },
  notAllowed: true,
});

const bounded = (sign: string, value: number, unit: string, note: Bilingual): Bilingual =>
  inBoth((lang) => `${sign} ${limitNumber(value, lang)} ${unit}${note[lang] && ` (${note[lang]})`}`);

export const MAX = (max: number, tr = '', en = tr, unit: 'mm' | 'µm' = 'mm'): Limit => ({
  text: bounded('≤', max, unit, { tr, en }),
  max,
  unit,
});

export const MIN = (min: number, tr: string, en: string): Limit => ({
  text: bounded('≥', min, 'mm', { tr, en }),
  min,
  unit: 'mm',
});

export const TXT = (tr: string, en: string): Limit => ({ text: { tr, en } });

/** The rule in place of the limit, which follows from a thickness that is not entered. */
export const needT = (tr: string, en: string): Limit => TXT(`t girin — ${tr}`, `enter t — ${en}`);

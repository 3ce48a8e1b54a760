// Sentences about limits. Their numbers come from the table or constant that judges, so that both always say the same.
import { type Bilingual, inBoth, inLanguage, type Language, type Words } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import { percent } from './numbers.ts';

const sentence =
  (lang: Language) =>
  (texts: readonly string[], ...values: readonly (number | Words)[]): string =>
    texts.reduce((told, text, index) => {
      const value = values[index - 1] ?? '';
      return told + (typeof value === 'number' ? numText(value, lang, 4) : inLanguage(value, lang)) + text;
    });

/** A Turkish sentence: tr`≤ ${0.8} mm` is "≤ 0,8 mm", and texts in both languages are told in Turkish. */
export const tr = sentence('tr');

/** The same in English. */
export const en = sentence('en');

/** A share of 0.125 as "%12,5" or "12.5 %". */
export const shareText = (share: number): Bilingual => inBoth((lang) => percent(100 * share, lang));

/** "35–40" */
export const spanText = ([low, high]: readonly [low: number, high: number]): Bilingual =>
  inBoth((lang) => `${numText(low, lang)}–${numText(high, lang)}`);

/** The range from 0.8 to 2.4 as "1.6 ± 0.8". */
export const aroundText = ([low, high]: readonly [low: number, high: number]): Bilingual =>
  inBoth((lang) => `${numText((low + high) / 2, lang)} ± ${numText((high - low) / 2, lang)}`);

// How measured values are read, and how limits are written.
import type { Language } from '#model/language.ts';
import { fx, roundDecimal } from '#model/rounding.ts';
import { DECIMAL, n } from '#model/typedNumber.ts';

/** A measured depth, height or difference: below zero it is a slip of the pen, and counts as not entered. */
export function size(value: unknown): number {
  const number = n(value);
  return number < 0 ? Number.NaN : number;
}

/** With its sign, also when it is above zero. */
export const signed = (value: number, lang: Language, digits = 2): string =>
  `${value >= 0 ? '+' : '−'}${fx(Math.abs(value), digits, lang)}`;

/** "%12,5" in Turkish, "12.5 %" in English. */
export const percent = (value: number, lang: Language, digits = 2): string =>
  lang === 'tr' ? `%${fx(value, digits, lang)}` : `${fx(value, digits, lang)} %`;

/** "+%1,5" in Turkish, "+1.5 %" in English. */
export const signedPercent = (value: number, lang: Language): string =>
  `${value >= 0 ? '+' : '−'}${percent(Math.abs(value), lang)}`;

export function inch(mm: number): string {
  const inches = Math.abs(mm) / 25.4;
  const digits = inches >= 0.1 ? 2 : 3;
  return roundDecimal(inches, digits).toFixed(digits);
}

export const mmText = (mm: number, lang: Language, digits = 2): string => `${fx(mm, digits, lang)} mm (${inch(mm)} in)`;

export function tolText(plus: number, minus: number, lang: Language, digits = 2): string {
  if (plus === minus) return `±${fx(plus, digits, lang)} mm (±${inch(plus)} in)`;
  const below = minus === 0 ? '0' : inch(minus);
  return `+${fx(plus, digits, lang)} / −${fx(minus, digits, lang)} mm (+${inch(plus)} / −${below} in)`;
}

/** A nominal pipe size as it is written: "1 1/2" is 1.5. NaN for anything else. */
export function npsValue(text: string | undefined): number {
  const pieces = (text ?? '').trim().split(/\s+/);
  const values = pieces.map((piece) => {
    const [, over, under] = /^(\d+)\/(\d+)$/.exec(piece) ?? [];
    if (under !== undefined) return Number(over) / Number(under);
    return DECIMAL.test(piece) ? Number(piece) : Number.NaN;
  });
  const sum = values.reduce((total, value) => total + value, 0);
  return Number.isFinite(sum) ? sum : Number.NaN;
}

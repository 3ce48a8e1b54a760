import type { Language } from '#model/language.ts';
import { numText } from '#model/rounding.ts';

/** "3–12 mm"; "3 mm and over" without an upper limit, "max. 12 mm" without a lower one. */
export function rangeText(
  min: number,
  max: number | null | undefined,
  unit: string,
  lang: Language,
  digits = 2,
): string {
  const [least, tr] = [numText(min, lang, digits), lang === 'tr'];
  if (max === null || max === undefined) return tr ? `${least} ${unit} ve üzeri` : `${least} ${unit} and over`;
  const most = `${numText(max, lang, digits)} ${unit}`;
  if (min <= 0) return tr ? `en fazla ${most}` : `max. ${most}`;
  return `${least}–${most}`;
}

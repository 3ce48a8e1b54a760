// Numbers as users type them for a tank, in either language: "2 400", "2,5", "24.000" and "24,000.5".
import { plainNumber, roundTo } from '#model/rounding.ts';
import { numberFromText } from '#model/typedNumber.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

const TEXTS = texts({
  none: { tr: 'Geçerli bir sayı girin.', en: 'Enter a valid number.' },
  unclear: {
    tr: 'İki türlü okunabilir: sayıyı binlik işareti olmadan yazın.',
    en: 'This reads in two ways: write the number without a thousands sign.',
  },
  list: {
    tr: 'Sayıları boşlukla ayırın; ondalıkları noktayla, binlikleri işaretsiz yazın.',
    en: 'Put blanks between the numbers; write decimals with a point and thousands without a sign.',
  },
});

/** The greatest value, and the units that may be typed behind it, with what they count. */
const MEASURES = {
  /** A thickness, an angle, a deviation. Its sign before three digits is a decimal one, as in 9.525 mm. */
  fine: { most: 999, units: { mm: 1, '°': 1 } },
  count: { most: 50_000, units: {} },
  /** The outside of a neck, in mm: a pipe of 6 5/8 in has 168.275. */
  neck: { most: 5000, units: { mm: 1, m: 1000 } },
  /** The length of a plate, in mm. */
  plate: { most: 20_000, units: { mm: 1, m: 1000 } },
  /** A length on the tank, in mm. */
  length: { most: 400_000, units: { mm: 1, m: 1000 } },
  /** In m³. */
  capacity: { most: 1_000_000, units: { 'm³': 1, m3: 1 } },
} as const satisfies Record<string, { most: number; units: Readonly<Record<string, number>> }>;
export type Measure = keyof typeof MEASURES;

const GROUPED = /^([+-]?[1-9]\d{0,2}([.,])\d{3}(?:\2\d{3})*)(?:(?!\2)[.,](\d+))?$/;
/** "0.900" and "1.2000": metres, or slips of the pen. */
const DOUBTFUL = /^[+-]?\d{1,3}[.,]\d{3,}$/;
/** A blank parts thousands. These are several numbers, as a column of a spreadsheet is pasted into one box. */
const SEVERAL = /\d\s+(?!\d{3}(?!\d))\d/;

/** An empty text is 0; undefined for what is no number, or can't be surely read. */
export function readNumber(text: string, measure: Measure = 'fine'): number | undefined {
  const bare = text.replaceAll(/\s/g, '');
  if (bare === '') return 0;
  if (SEVERAL.test(text)) return undefined;
  const { most, units } = MEASURES[measure];
  const [unit, factor] = Object.entries(units).find(([name]) => bare.toLowerCase().endsWith(name)) ?? ['', 1];
  const typed = bare.slice(0, bare.length - unit.length);
  if (most >= 1000 && factor === 1) {
    const [, grouped, , decimals = ''] = GROUPED.exec(typed) ?? [];
    const number = grouped && Number(`${grouped.replaceAll(/[.,]/g, '')}.${decimals}`);
    if (number && Math.abs(number) <= most) return number;
    if (number ? measure !== 'neck' : DOUBTFUL.test(typed)) return undefined;
  }
  const number = numberFromText(typed);
  return number === null ? undefined : roundTo(factor * number, 6);
}

/** Why `readNumber` has no answer. */
export function numberRefusal(text: string): string {
  const { none, unclear } = textsNow(TEXTS);
  return SEVERAL.test(text) || numberFromText(text.replaceAll(/\s/g, '')) === null ? none : unclear;
}

/** The comma stands between the numbers, so they have a decimal point in both languages. */
export const listText = (numbers: readonly number[]): string => numbers.map(plainNumber).join(', ');

/** The numbers above 0, parted by commas, semicolons or blanks. Undefined when one of them can't be surely read. */
export function readList(text: string, measure: Measure): number[] | undefined {
  const pieces = text
    .replaceAll(/,(?=[\s;,]|$)|(?<=^|[\s;]),/g, ' ')
    .split(/[\s;]+/)
    .filter((piece) => piece !== '');
  const numbers = pieces.flatMap((piece) => {
    const number = GROUPED.test(piece) && measure !== 'fine' ? readNumber(piece, measure) : undefined;
    if (number !== undefined) return number;
    const parts = piece.split(',');
    const isClear = parts.every((part, at) => at === 0 || isApart(parts[at - 1] ?? '', part, parts, pieces));
    return isClear ? parts.map((part) => readNumber(part, measure)) : undefined;
  });
  return numbers.every((number) => number !== undefined) ? numbers.filter((number) => number > 0) : undefined;
}

/** Whether a comma without a blank parts two numbers, and neither thousands nor, where blanks part them, decimals. */
function isApart(left: string, right: string, parts: readonly string[], pieces: readonly string[]): boolean {
  if (right.length === 3 && left.length < 3) return false;
  return pieces.length === 1 || parts.length > 2 || right.length > 2;
}

export const listRefusal = (): string => textsNow(TEXTS).list;

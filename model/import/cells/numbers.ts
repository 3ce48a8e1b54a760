// The numbers of an imported table, with their units and in the writing of their country.
import type { CellValue } from '#model/workbook.ts';
import { trimmed } from './cellText.ts';

/** Longer texts are none, and are not searched. */
const LONGEST = 60;
const PREFIX = /^(?:[≈~Øø⌀]|dn|nps|od)\s*/i;
const UNIT = /\s*(?:mm|cm|m|inches|inch|[iİ]nç|in|''|'|"|″|”|%|°c|°|bar|mpa|sch\s*\w+)\.?$/i;
/** A fraction of an inch. "10/12" are two thicknesses, "8/6" the sizes of a reducer. */
const FRACTION = /^(?:(-?\d+)(?:\s+|-|\.))?(\d+)\/(2|4|8|16|32|64)$/;
const QUARTERS: Readonly<Record<string, string>> = { '¼': ' 1/4', '½': ' 1/2', '¾': ' 3/4' };
const GROUPED = /^-?\d{1,3}(?:[ '’]\d{3})+(?:[.,]\d+)?$/;
const NUMBER = /^-?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?$/i;

/** "Ø 219,1 mm" is 219.1, '1 1/2"' and '1.1/2"' are 1.5; null when it is no number. */
export function parseNumberValue(cell: CellValue): number | null {
  if (typeof cell === 'number') return Number.isFinite(cell) ? cell : null;
  if (typeof cell !== 'string' || cell.length > LONGEST) return null;
  const text = trimmed(cell.replace(/[¼½¾]/g, (sign) => QUARTERS[sign] ?? sign))
    .replace(PREFIX, '')
    .replace(UNIT, '')
    .replace(/^%\s*/, '')
    .trim();
  const [, whole, numerator, denominator] = FRACTION.exec(text) ?? [];
  if (Number(numerator) >= Number(denominator)) return null;
  const value = numerator
    ? mixedNumber(Number(whole ?? 0), Number(numerator) / Number(denominator))
    : plainNumber(GROUPED.test(text) ? text.replace(/[ '’]/g, '') : text);
  return Number.isFinite(value) ? value : null;
}

const mixedNumber = (whole: number, fraction: number) => whole + (whole < 0 ? -fraction : fraction);

function plainNumber(text: string): number {
  const number = withPoint(text);
  return NUMBER.test(number) ? Number(number) : Number.NaN;
}

/** The number with a decimal point. The last point or comma is the decimal one, if it stands only once. */
function withPoint(text: string): string {
  const [point, comma] = [text.lastIndexOf('.'), text.lastIndexOf(',')];
  if (comma < 0) return text.indexOf('.') === point ? text : text.replaceAll('.', '');
  if (point > comma) return text.replaceAll(',', '');
  if (point >= 0) return text.replaceAll('.', '').replace(',', '.');
  return text.indexOf(',') === comma ? text.replace(',', '.') : text.replaceAll(',', '');
}

// Numbers as users type them into the procedure record: digits with a decimal point or comma, no sign and no exponent.
// A dash between two numbers makes a range, never a minus.
import { isInch, type Units, withoutFractions } from '#model/lengths.ts';
import { shortNumber } from '#model/rounding.ts';

export interface NumberRange {
  min: number;
  max: number;
}

const NUMBER = '\\d+(?:[.,]\\d+)?';
const DASH = '[-\\u2013\\u2014]';
const VALUE_OR_RANGE = new RegExp(`^\\s*(${NUMBER})\\s*(?:${DASH}\\s*(${NUMBER})\\s*)?$`);
const EVERY_NUMBER = new RegExp(NUMBER, 'g');
const FIRST_RANGE = new RegExp(`${NUMBER}(?:[\\s°CF]*${DASH}\\s*${NUMBER})?`);
const FIRST_NUMBER = new RegExp(`([-\\u2212])?(${NUMBER})`);
const COMPARISON = new RegExp(`^\\s*(<=|>=|[<>≤≥])\\s*(${NUMBER})\\s*$`);

/** A decimal comma reads as a point. */
const toNumber = (digits: string): number => Number(digits.replace(',', '.'));

/** The whole text as one number or one range, its ends in ascending order; null for anything else. */
export function parseRange(text: string | undefined): NumberRange | null {
  const found = VALUE_OR_RANGE.exec(text ?? '');
  if (found?.[1] === undefined) return null;
  const first = toNumber(found[1]);
  const second = found[2] === undefined ? first : toNumber(found[2]);
  return { min: Math.min(first, second), max: Math.max(first, second) };
}

export function parsePair(text: string | undefined): [min: number, max: number] | null {
  const range = parseRange(text);
  return range && [range.min, range.max];
}

/** A typed value; of a range its middle. */
export function rangeMiddle(text: string | undefined): number | null {
  const range = parseRange(text);
  return range && (range.min + range.max) / 2;
}

/** The lower end of a range. */
export function rangeStart(text: string | undefined): number | null {
  return parseRange(text)?.min ?? null;
}

/** Every number of a free text, in its order: "146, 150; 152,5" holds three. */
export function numbersIn(text: string | undefined): number[] {
  return Array.from((text ?? '').matchAll(EVERY_NUMBER), ([digits]) => toNumber(digits));
}

/** The first number of a free text. A dash before it is its minus sign: "-20 °C". */
export function firstNumber(text: string | undefined): number | null {
  const found = FIRST_NUMBER.exec(text ?? '');
  return found?.[2] === undefined ? null : (found[1] === undefined ? 1 : -1) * toNumber(found[2]);
}

/** The first number or range of a free text: "max. 180 °C – 320 °C". */
export function firstRange(text: string | undefined): NumberRange | null {
  const numbers = numbersIn(FIRST_RANGE.exec(text ?? '')?.[0]);
  return numbers.length === 0 ? null : { min: Math.min(...numbers), max: Math.max(...numbers) };
}

type Comparison = '<' | '>' | '≤' | '≥';
const COMPARISONS: Record<string, Comparison> = { '<': '<', '>': '>', '<=': '≤', '>=': '≥', '≤': '≤', '≥': '≥' };

/** A bound instead of a value: "≥3", "<= 4,5". */
export function parseComparison(text: string): { op: Comparison; value: number } | null {
  const [, written = '', digits = ''] = COMPARISON.exec(text) ?? [];
  const op = COMPARISONS[written];
  return op === undefined ? null : { op, value: toNumber(digits) };
}

/** Whether a weld size may read so: nothing, a number, a range or a comparison; in inches with fractions as well. */
export function isValidSizeInput(text: string, units: Units = 'mm'): boolean {
  const size = isInch(units) ? withoutFractions(text) : text;
  return size.trim() === '' || parseRange(size) !== null || parseComparison(size) !== null;
}

/** Replaces every number; dashes, words and units stay. */
export const replaceNumbers = (text: string, write: (value: number) => string): string =>
  text.replace(EVERY_NUMBER, (digits) => write(toNumber(digits)));

export const scaleNumbersInText = (text: string, factor: number, decimals: number): string =>
  replaceNumbers(text, (value) => shortNumber(value * factor, decimals));

// Lengths as they stand on an inch rule.
import { INCH_MARK, MM_PER_INCH, mixedNumber, readFraction } from '#model/lengths.ts';
import { n } from '#model/typedNumber.ts';

/** The nearest fraction: "1 3/16″". */
export function mmToFraction(mm: number, denominator = 16): string {
  const parts = Math.round((Math.abs(mm) / MM_PER_INCH) * denominator);
  return (mm < 0 && parts > 0 ? '-' : '') + mixedNumber(parts, denominator, ' ') + INCH_MARK;
}

/** Inches: "1 1/2", "1-1/2" and "1,5″" are 1.5. NaN for anything else. */
export function parseFraction(text: string): number {
  const typed = text.replace(/["″]/g, '').trim().replace(/\s+/g, ' ');
  const decimal = n(typed);
  return Number.isNaN(decimal) ? readFraction(typed) : decimal;
}

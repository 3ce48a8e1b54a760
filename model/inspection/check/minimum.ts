/*
 * Judges a measured value against a lower limit. Both exports go through `reaches` and differ only
 * in the function they pass to write the limit, with or without inches.
 */
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { digitsBeside, judged, SLACK } from './limits.ts';
import { mmText, size } from './numbers.ts';
import type { CheckOutcome } from './standardDef.ts';

function reaches(value: unknown, min: number, text: typeof mmText): CheckOutcome {
  // Negative input becomes NaN here and ends as "incomplete", not as a failure.
  const number = size(value);
  const digits = digitsBeside(number, min);
  const limit = inBoth((lang) => `≥ ${text(min, lang, digits)}`);
  // The slack lets a value pass that misses the minimum only by floating-point error.
  return Number.isNaN(number) ? { verdict: 'incomplete', limit } : { verdict: judged(number >= min - SLACK), limit };
}

/**
 * Trimming removes the space that an empty unit would leave at the end.
 */
export const atLeast = (value: unknown, min: number, unit = 'mm'): CheckOutcome =>
  reaches(value, min, (least, lang, digits) => `${fx(least, digits, lang)} ${unit}`.trim());

/** Millimetres bear their inches too, as the ASME fitting standards print them. */
export const atLeastWithInches = (value: unknown, min: number, unit = 'mm'): CheckOutcome =>
  unit === 'mm' ? reaches(value, min, mmText) : atLeast(value, min, unit);

import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { judged, SLACK } from './limits.ts';
import { mmText, size } from './numbers.ts';
import type { CheckOutcome } from './standardDef.ts';

function reaches(value: unknown, min: number, limit: Bilingual): CheckOutcome {
  const number = size(value);
  return Number.isNaN(number) ? { verdict: 'incomplete', limit } : { verdict: judged(number >= min - SLACK), limit };
}

export const atLeast = (value: unknown, min: number, unit = 'mm'): CheckOutcome =>
  reaches(
    value,
    min,
    inBoth((lang) => `≥ ${fx(min, 2, lang)} ${unit}`.trim()),
  );

/** Millimetres bear their inches too, as the ASME fitting standards print them. */
export const atLeastWithInches = (value: unknown, min: number, unit = 'mm'): CheckOutcome =>
  unit === 'mm'
    ? reaches(
        value,
        min,
        inBoth((lang) => `≥ ${mmText(min, lang)}`),
      )
    : atLeast(value, min, unit);

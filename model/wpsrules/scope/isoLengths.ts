// The tables of ISO 15614-1 and ISO 9606-1 are in mm, whatever the drawing's units.
import type { Citation } from '#model/citation.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import type { LengthRange } from '#model/qualification/citedRange.ts';
import { inMm } from '../testPiece.ts';
import { rangeLine, type ScopeInputs, type ScopeKey, type ScopeLine } from './scopeLine.ts';

/**
 * Leaves imperial as it was, because the line makers need it to write their results in the
 * drawing's unit. Inputs must pass through here just once: a second call on inch inputs would
 * convert the lengths again.
 */
export function inputsInMm(inputs: ScopeInputs): ScopeInputs {
  const { imperial, t, s, D, a } = inputs;
  const mm = (length: number | undefined) => (length === undefined ? undefined : inMm(length, imperial));
  return { ...inputs, t: mm(t), s: mm(s), D: mm(D), a: mm(a) };
}

/**
 * The way back for results: 12.7 mm becomes 0.5 when imperial, and metric lengths pass unchanged.
 */
export const fromMm = (length: number, imperial: boolean): number => (imperial ? length / MM_PER_INCH : length);

/** The line of a range in mm. */
export const isoRangeLine = (
  key: ScopeKey,
  { min, max }: LengthRange,
  imperial: boolean,
  citation: Citation,
  more?: Partial<ScopeLine>,
): ScopeLine =>
  rangeLine(
    key,
    { min: fromMm(min, imperial), max: max === undefined ? undefined : fromMm(max, imperial) },
    imperial,
    citation,
    more,
  );

// How many spots API 650 asks for.
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import type { NdtRuleOptions } from '../../record/ndtRules.ts';
import { wholeUp } from '../places.ts';

/** The stretch that has a spot of its own before any others are counted. */
const FIRST = 3000;
const ROUNDING = 1e-9;

/** Beyond the first 3 m: one for each whole step, and one for a rest of more than half a step. */
export function extraSpots(length: number, step: number): number {
  const rest = length - FIRST;
  if (rest <= 0) return 0;
  const full = Math.floor(rest / step + ROUNDING);
  return full + (rest - full * step > step / 2 + ROUNDING ? 1 : 0);
}

/** Where each of them lies along the welded seams: in the middle of its step, the last one not past their end. */
export const extraDistances = (length: number, step: number): number[] =>
  Array.from({ length: extraSpots(length, step) }, (_, at) => Math.min(length, FIRST + (at + 0.5) * step));

/** The number of spots for so many radial seams of the annular ring. */
export const annularSpots = (count: number, joint: NdtRuleOptions['annularJoint']): number =>
  count > 0 ? wholeUp((joint === 'double' ? 0.1 : 0.5) * count) : 0;

/** The thinnest first. */
export const byThickness = (seams: readonly LayoutSeam[]): [thickness: number, seams: LayoutSeam[]][] =>
  [...Map.groupBy(seams, ({ thickness }) => thickness)].sort(([a], [b]) => a - b);

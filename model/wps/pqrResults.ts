// What follows from the readings of a qualification test: areas, strengths, averages and maxima.
import { shortNumber } from '#model/rounding.ts';
import { numberFromText } from '#model/typedNumber.ts';
import type { ImpactRow, TensileRow } from './pqr.ts';
import { numbersIn } from './typedNumbers.ts';

const positive = (text: string): number | null => {
  const value = numberFromText(text);
  return value !== null && value > 0 ? value : null;
};

/** In mm²: the typed area, else width × thickness. */
export function tensileArea({ area, width, thickness }: TensileRow): number | null {
  const [a, w, t] = [positive(area), positive(width), positive(thickness)];
  return a ?? (w !== null && t !== null ? w * t : null);
}

/** In MPa: the typed strength, else the load (kN) over the area. */
export function tensileRm(row: TensileRow): number | null {
  const typed = numberFromText(row.rm);
  if (typed !== null) return typed;
  const load = numberFromText(row.maxLoad);
  const area = tensileArea(row);
  return load !== null && area !== null ? (load * 1000) / area : null;
}

/** The mean of the energies that were read. */
export function impactAverage({ e1, e2, e3 }: ImpactRow): number | null {
  const energies = [e1, e2, e3].map(numberFromText).filter((energy) => energy !== null);
  return energies.length === 0 ? null : energies.reduce((sum, energy) => sum + energy, 0) / energies.length;
}

/** HV readings have no thousandths: in "146,152" the comma parts two of them. */
export const hardnessValues = (text: string): number[] => numbersIn(text.replace(/,(?=\d{3})/g, ' '));

export function hardnessMax(text: string): number | null {
  const values = hardnessValues(text);
  return values.length === 0 ? null : Math.max(...values);
}

export const formatNum = (value: number | null, decimals = 1): string =>
  value === null ? '' : shortNumber(value, decimals);

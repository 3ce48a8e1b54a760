// What was ordered, as the checks of ASTM A20 and A6 read it.
import { need } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';

export type PlateSpec = 'a20' | 'a6';

export const plSpec = ({ spec }: Values): PlateSpec => (spec === 'a6' ? 'a6' : 'a20');

export const MM_PER_INCH = 25.4;

export const inInches = ({ unit }: Values): boolean => unit === 'in';

/** In mm: the value for the SI tables, or that for the tables in inches. */
export const u = (inches: boolean, mm: number, inch: number): number => (inches ? inch * MM_PER_INCH : mm);

/** How much thinner than ordered a plate may be. */
export const plUnder = (inches: boolean): number => u(inches, 0.3, 0.01);

export const needThickness = (thickness: number): CheckOutcome | undefined =>
  need(thickness, 'Bağlamda t girin.', 'Enter t in the context.');

/** Thickness and width, or the request to enter them. */
export function plateSize(context: Values): { t: number; w: number } | CheckOutcome {
  const [t, w] = [size(context.t), size(context.w)];
  return need(t + w, 'Bağlamda t ve genişlik girin.', 'Enter t and width in the context.') ?? { t, w };
}

// What was ordered, as the checks of ASTM A20 and A6 read it.
import { type Bilingual, inBoth } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import { need } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';

export type PlateSpec = 'a20' | 'a6';

export const plSpec = ({ spec }: Values): PlateSpec => (spec === 'a6' ? 'a6' : 'a20');

export const MM_PER_INCH = 25.4;

export const inInches = ({ unit }: Values): boolean => unit === 'in';

/** A limit of the SI tables in mm, and that of the tables in inches, which is another one. */
export type Limit = readonly [mm: number, inch: number];

/** 0.25 as "1/4", as inches are written; "0.01" stays. */
const inchText = (inch: number): Bilingual =>
  inBoth((lang) =>
    inch < 1 && Number.isInteger(1 / inch) && 64 % (1 / inch) === 0 ? `1/${1 / inch}` : numText(inch, lang),
  );

/** "6 mm (1/4 in)" */
export const limitText = ([mm, inch]: Limit): Bilingual =>
  inBoth((lang) => `${numText(mm, lang)} mm (${inchText(inch)[lang]} in)`);

/** "900–1800 mm (36–72 in)" */
export const limitsText = ([mm, inch]: Limit, [mmTo, inchTo]: Limit): string =>
  `${mm}–${mmTo} mm (${inch}–${inchTo} in)`;

/** In mm: the value for the SI tables, or that for the tables in inches. */
export const u = (inches: boolean, mm: number, inch: number): number => (inches ? inch * MM_PER_INCH : mm);

/** How much thinner than ordered a plate may be. */
export const UNDER: Limit = [0.3, 0.01];
export const plUnder = (inches: boolean): number => u(inches, ...UNDER);

export const needThickness = (thickness: number): CheckOutcome | undefined =>
  need(thickness, 'Bağlamda t girin.', 'Enter t in the context.');

/** Thickness and width, or the request to enter them. */
export function plateSize(context: Values): { t: number; w: number } | CheckOutcome {
  const [t, w] = [size(context.t), size(context.w)];
  return need(t + w, 'Bağlamda t ve genişlik girin.', 'Enter t and width in the context.') ?? { t, w };
}

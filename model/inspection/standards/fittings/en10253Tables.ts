// Tables of EN 10253-2, in mm; D is the outside diameter, T the wall thickness.
import { bandOf, bandsOf, type Ends } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { type Allowance, allowanceText, allowed } from '../../check/allowance.ts';
import { T } from '../../check/inputs.ts';
import type { PlusMinus } from '../../check/nominal.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

/**
 * A row holds up to its upTo, and the end belongs to it unless bound says 'excluded'. An allowance
 * is either a fixed number of mm or a share of T.
 */
interface Reinforcement extends Ends {
  inside: Allowance;
  outside: Allowance;
}

/** Table 2: how far a seam may stand out. */
const REINFORCEMENTS: readonly Reinforcement[] = [
  { upTo: 5, bound: 'excluded', inside: 1, outside: 1 },
  { upTo: 10, inside: { share: 0.2 }, outside: { share: 0.2 } },
  { upTo: 25, inside: 3, outside: 3 },
  { upTo: 50, inside: 3, outside: 5 },
  { upTo: Infinity, inside: 5, outside: 6 },
];

/**
 * Turns the row's allowances into mm for this T. T 5 is excluded from the first row and gets 0.2 ·
 * 5 = 1 from the second; T 10 gets 2 and T 10.5 already 3.
 */
export function reinforcement(t: number): { inside: number; outside: number } | undefined {
  const row = bandOf(REINFORCEMENTS, t);
  return row && { inside: allowed(row.inside, t), outside: allowed(row.outside, t) };
}

/**
 * The tighter minus tolerances of welded fittings start above this D; 610 itself still takes the
 * usual share.
 */
export const LARGE_D = 610;
const THIN_T = 10;
export const THICKER = { share: 0.2 };

/** Table 18: how much thinner the wall may be. */
export const THINNER = {
  usual: { share: 0.125 },
  largeThin: 0.35,
  largeThick: 0.5,
} satisfies Record<string, Allowance>;

/**
 * Returns the plus side first, then the minus side, and the caller spreads the pair in that order.
 * Thin or thick matters only for welded fittings above LARGE_D: T 10 at D 711 gives +2 / −0.35, T
 * 10.1 gives +2.02 / −0.5.
 */
export function wallTolerance(d: number, t: number, isWelded: boolean): PlusMinus {
  const large = t <= THIN_T ? 'largeThin' : 'largeThick';
  return [allowed(THICKER, t), allowed(THINNER[isWelded && d > LARGE_D ? large : 'usual'], t)];
}

/** Table 19: tolerances of centre-to-end and form dimensions; P is the largest value itself. */
const FORM = bandsOf<readonly [fglw: number, bz: number, c: number, h: number, p: number]>(
  [114.3, [2, 7, 7, 4, 2]],
  [219.1, [2, 7, 7, 7, 4]],
  [406.4, [3, 7, 10, 7, 6]],
  [762, [3, 10, 10, 7, 7]],
  [Infinity, [5, 12, 10, 10, 9]],
);

/**
 * Hands out the bare row in the column order of FORM, which the caller takes apart by position.
 */
export const en10253Table19 = (d: number) => bandOf(FORM, d)?.value;

const inT = (allowance: Allowance): Bilingual => inBoth((lang) => allowanceText(allowance, 'T', lang));

const [SEAMLESS, WELDED] = [T('Dikişsiz', 'Seamless'), T('Kaynaklı', 'Welded')];

/**
 * Built from the constants that the rules judge by, so the printed limits follow them. In Table 18
 * the minus column comes before the plus column, the reverse of the pair from wallTolerance.
 */
export const EN10253_TABLES: Readonly<Record<string, PrintedTable>> = {
  'en10253-2-table-2': {
    heads: ['T (mm)', T('İç (mm)', 'Inside (mm)'), T('Dış (mm)', 'Outside (mm)')],
    rows: rowsBySize('T', REINFORCEMENTS, ({ inside, outside }) => [inT(inside), inT(outside)]),
  },
  'en10253-2-table-18': {
    heads: ['D (mm)', T('İmalat', 'Manufacture'), 'T (mm)', '−', '+'],
    rows: [
      [`D ≤ ${LARGE_D}`, T('Tümü', 'All'), null, inT(THINNER.usual), inT(THICKER)],
      [`D > ${LARGE_D}`, SEAMLESS, null, inT(THINNER.usual), inT(THICKER)],
      [`D > ${LARGE_D}`, WELDED, `T ≤ ${THIN_T}`, inT(THINNER.largeThin), inT(THICKER)],
      [`D > ${LARGE_D}`, WELDED, `T > ${THIN_T}`, inT(THINNER.largeThick), inT(THICKER)],
    ],
  },
  'en10253-2-table-19': {
    heads: ['D (mm)', 'F / G / L / W ±', 'B / Z ±', 'C ±', 'h', 'P ≤'],
    rows: rowsBySize('D', FORM, ({ value }) => value),
  },
};

// Tolerances of EN 10029 in mm.
import { bandOf, rangesOf } from '#model/bands.ts';

export const THICKNESS_CLASSES: readonly string[] = ['A', 'B', 'C', 'D'];
export type Tolerance = readonly [lower: number, upper: number];

/** Table 1: from the nominal thickness, for each class. */
// biome-ignore format: one line is one printed row
export const EN10029_T1 = rangesOf<readonly [a: Tolerance, b: Tolerance, c: Tolerance, d: Tolerance]>(
  [3, 5,     [[-0.4, 0.8], [-0.3, 0.9], [0, 1.2], [-0.6, 0.6]]],
  [5, 8,     [[-0.4, 1.1], [-0.3, 1.2], [0, 1.5], [-0.75, 0.75]]],
  [8, 15,    [[-0.5, 1.2], [-0.3, 1.4], [0, 1.7], [-0.85, 0.85]]],
  [15, 25,   [[-0.6, 1.3], [-0.3, 1.6], [0, 1.9], [-0.95, 0.95]]],
  [25, 40,   [[-0.8, 1.4], [-0.3, 1.9], [0, 2.2], [-1.1, 1.1]]],
  [40, 80,   [[-1, 1.8],   [-0.3, 2.5], [0, 2.8], [-1.4, 1.4]]],
  [80, 150,  [[-1, 2.2],   [-0.3, 2.9], [0, 3.2], [-1.6, 1.6]]],
  [150, 250, [[-1.2, 2.4], [-0.3, 3.3], [0, 3.6], [-1.8, 1.8]]],
);

/** Where the columns of the differences end, by nominal width. */
export const DIFF_W = [2000, 2500, 3000, 3500, 4000, Number.POSITIVE_INFINITY];

/** Table 1: the largest difference of thickness within one plate, by width. */
// biome-ignore format: one line is one printed row
export const EN10029_DIFF = rangesOf<readonly number[]>(
  [3, 5,     [0.8, 0.9, 0.9]],
  [5, 8,     [0.9, 0.9, 1,   1]],
  [8, 15,    [0.9, 1,   1,   1.1, 1.1, 1.2]],
  [15, 25,   [1,   1.1, 1.2, 1.2, 1.3, 1.4]],
  [25, 40,   [1.1, 1.2, 1.2, 1.3, 1.3, 1.4]],
  [40, 80,   [1.2, 1.3, 1.4, 1.4, 1.5, 1.6]],
  [80, 150,  [1.3, 1.4, 1.5, 1.5, 1.6, 1.7]],
  [150, 250, [1.4, 1.5, 1.6, 1.6, 1.7]],
);

/** Table 2: how much wider a plate with trimmed edges may be, by nominal width. */
export const EN10029_T2 = rangesOf([600, 2000, 20], [2000, 3000, 25], [3000, Number.POSITIVE_INFINITY, 30]);

/** Longer plates, in mm, have no tolerance of their own. */
const LONGEST = 20_000;
export const LONGEST_TEXT = `${LONGEST / 1000} 000 mm`;

/** Table 3: how much longer it may be, by nominal length. */
// biome-ignore format: one line is one printed row
export const EN10029_T3 = rangesOf(
  [0, 4000, 20],
  [4000, 6000, 30],
  [6000, 8000, 40],
  [8000, 10_000, 50],
  [10_000, 15_000, 75],
  [15_000, LONGEST, 100],
);

/** Largest deviations under straight-edges of 1000 and 2000 mm. */
type Flatness = readonly [metre: number, twoMetres: number];

/** Table 4: flatness of class N, by type of steel. */
// biome-ignore format: one line is one printed row
export const EN10029_T4 = rangesOf<Record<'L' | 'H', Flatness>>(
  [3, 5,    { L: [9, 14], H: [12, 17] }],
  [5, 8,    { L: [8, 12], H: [11, 15] }],
  [8, 15,   { L: [7, 11], H: [10, 14] }],
  [15, 25,  { L: [7, 10], H: [10, 13] }],
  [25, 40,  { L: [6, 9], H: [9, 12] }],
  [40, 250, { L: [5, 8], H: [8, 11] }],
);

/** Table 5: flatness of class S, for steel of type L. */
// biome-ignore format: one line is one printed row
export const EN10029_T5 = rangesOf<Record<'narrow' | 'wide', Flatness>>(
  [3, 8,   { narrow: [4, 8], wide: [5, 10] }],
  [8, 250, { narrow: [3, 6], wide: [3, 6] }],
);
/** From this width on, a plate is a wide one in Table 5. */
export const WIDE = 2750;

export const en10029Thk = (cls: string | undefined, t: number): Tolerance | undefined =>
  bandOf(EN10029_T1, t)?.value[THICKNESS_CLASSES.indexOf(cls ?? '')];

export function en10029Diff(t: number, w: number): number | undefined {
  const column = DIFF_W.findIndex((width) => w < width);
  return w >= 600 ? bandOf(EN10029_DIFF, t)?.value[column] : undefined;
}

export const en10029Width = (w: number): number | undefined => bandOf(EN10029_T2, w)?.value;

export const en10029Length = (l: number): number | undefined => (l > 0 ? bandOf(EN10029_T3, l)?.value : undefined);

export interface FlatnessCase {
  flat: 'N' | 'S';
  steel: 'L' | 'H';
  t: number;
  w: number;
  span: string;
  /** Between the points on which a short straight-edge rests. */
  dist: number;
}

export function en10029Flat({ flat, steel, t, w, span, dist }: FlatnessCase): number | undefined {
  if (flat === 'S' && steel === 'H') return undefined;
  const limits =
    flat === 'S' ? bandOf(EN10029_T5, t)?.value[w >= WIDE ? 'wide' : 'narrow'] : bandOf(EN10029_T4, t)?.value[steel];
  if (!limits) return undefined;
  const [metre, twoMetres] = limits;
  if (span === '1000') return metre;
  if (span === '2000') return twoMetres;
  if (!(dist < 1000)) return undefined;
  if (flat === 'S') return Math.max(2, Math.min(0.005 * dist, metre));
  return dist < 300 ? undefined : Math.min((steel === 'H' ? 0.015 : 0.01) * dist, metre);
}

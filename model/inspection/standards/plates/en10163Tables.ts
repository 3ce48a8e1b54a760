// Depths of EN 10163 in mm, by the nominal thickness e.
import { bandOf, type Range, rangesOf } from '#model/bands.ts';
import { inBoth } from '#model/language.ts';
import { type Allowance, allowanceText, allowed } from '../../check/allowance.ts';
import { T } from '../../check/inputs.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

/** EN 10163-2, Table 1: discontinuities that are no defect. */
export const EN10163_2_T1 = rangesOf(
  [3, 8, 0.2],
  [8, 25, 0.3],
  [25, 40, 0.4],
  [40, 80, 0.5],
  [80, 150, 0.6],
  [150, 250, 0.9],
);

/** EN 10163-2, Table 2: discontinuities that may be left on a small area. */
export const EN10163_2_T2 = rangesOf(
  [3, 8, 0.4],
  [8, 25, 0.5],
  [25, 40, 0.6],
  [40, 80, 0.8],
  [80, 150, 0.8],
  [150, 250, 1.2],
);

/** EN 10163-2, Table 3: grinding below the minimum thickness. */
export const EN10163_2_T3 = rangesOf(
  [3, 8, 0.3],
  [8, 15, 0.4],
  [15, 25, 0.5],
  [25, 40, 0.8],
  [40, 60, 1],
  [60, 80, 1.5],
  [80, 250, 2],
);

/** EN 10163-3, Table 1: class C. */
export const EN10163_3_C = rangesOf<Allowance>(
  [3, 20, { share: 0.25, max: 1.2 }],
  [20, 40, 1.7],
  [40, 80, 2.5],
  [80, 160, 3],
);

/** EN 10163-3, Table 2: class D. The second row breaks the sequence, as it is printed. */
export const EN10163_3_D = rangesOf([3, 20, 0.5], [20, 40, 1.7], [40, 80, 1], [80, 160, 1.5]);

/** EN 10163-3, Table 3: grinding below the minimum thickness. The second row breaks the sequence, as it is printed. */
export const EN10163_3_T3 = rangesOf([3, 20, 0.4], [20, 40, 1.6], [40, 80, 1.2], [80, 160, 2]);

/** Nothing outside the table. */
export function en10163SectionDepth(cls: string, e: number): number | undefined {
  const row = bandOf<Range<Allowance>>(cls === 'D' ? EN10163_3_D : EN10163_3_C, e);
  return row && allowed(row.value, e);
}

const drawn = (rows: readonly Range<Allowance>[]): PrintedTable => ({
  heads: ['e (mm)', T('En büyük derinlik (mm)', 'Largest depth (mm)')],
  rows: rowsBySize('e', rows, ({ value }) => [inBoth((lang) => allowanceText(value, 'e', lang))]),
});

export const EN10163_TABLES = {
  'en10163-2-table-1': drawn(EN10163_2_T1),
  'en10163-2-table-2': drawn(EN10163_2_T2),
  'en10163-2-table-3': drawn(EN10163_2_T3),
  'en10163-3-table-1': drawn(EN10163_3_C),
  'en10163-3-table-2': drawn(EN10163_3_D),
  'en10163-3-table-3': drawn(EN10163_3_T3),
};

// Tables of ASTM A20 by thickness and width of the plate. Those in inches also stand in A6, as Tables 1 and 13.
import { type Bound, bandOf, type Ends } from '#model/bands.ts';
import { type Cell, UNKNOWN } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import { rangeText, rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

/**
 * Cells are tied to columns by position alone: the third cell of a row belongs to the third entry
 * of `widths`. A cell dropped or added inside a row therefore shifts the later ones to a wrong
 * width. A row may be shorter than `widths`, which reads as no value for the widest plates.
 */
export interface PlateTable {
  widths: readonly Ends[];
  /**
   * In ascending order of thickness; `plateTable` relies on it when it closes the last row.
   */
  rows: readonly (Ends & { cells: readonly Cell[] })[];
}

/** Each row begins with its thickness; cells that it leaves out at its end are empty. */
type Rows = readonly (readonly [thickness: number, ...cells: Cell[]])[];

/**
 * Holds the place of a cell whose value isn't known here. That differs from a cell left out: this
 * one comes back as UNKNOWN and leaves a limit open, the other as null, for which the checks
 * report that the table has no value.
 */
const X = UNKNOWN;

/**
 * A width equal to the edge belongs to the next column: 1500 mm isn't in `below(1500)` but in
 * `below(1800)`.
 */
const below = (upTo: number): Ends => ({ upTo, bound: 'excluded' });
/**
 * The first column of the thickness tables closes on its edge, so 1200 mm (or 48 in) still reads
 * it. The flatness tables open with `below` instead and send 900 mm on to their second column.
 */
const upTo = (last: number): Ends => ({ upTo: last, bound: 'included' });
/**
 * `drawn` recognises this entry by identity, so a table has to use this very object for its last
 * column; an equal one made anew would keep its infinite upper edge there.
 */
const AND_WIDER = below(Number.POSITIVE_INFINITY);

/**
 * Takes the bound first and the table second, so `listed` and `inBands` differ in one word. The
 * last row is closed whatever the bound, or its own thickness would fall outside the table: in
 * A1.1 a plate of 12 in takes the row of 15, and one of 15 in takes it as well. In A2.1 a plate of
 * 25 mm reads the row of 25, and one of 26 mm the row of 28.
 */
const plateTable =
  (bound: Bound) =>
  (widths: readonly Ends[], rows: Rows): PlateTable => ({
    widths,
    rows: rows.map(([thickness, ...cells], index) => ({
      upTo: thickness,
      bound: index === rows.length - 1 ? 'included' : bound,
      cells,
    })),
  });

/** A thickness that isn't listed takes the next higher row. */
const listed = plateTable('included');
/** A row holds below its thickness; only the last one for its own too. */
const inBands = plateTable('excluded');

/** Table A2.1: how much thicker a plate may be, in mm. */
// biome-ignore format: one line is one printed row
export const A20_A2_1 = listed([upTo(1200), ...[1500, 1800, 2100, 2400, 2700, 3000, 3300, 3600, 4200].map(below), AND_WIDER], [
  [5,   0.8, 0.8, 0.8, 0.8, 0.8, 0.8, 0.8, 0.9, 1],
  [5.5, 0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X],
  [6,   0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X],
  [7,   0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X],
  [8,   0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X],
  [9,   0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X],
  [10,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [11,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [12,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [14,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [16,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [18,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [20,  0.8, 0.8, 0.8, X,   X,   X,   X,   X,   X,   X,   X],
  [22,  0.8, 0.9, 0.9, X,   1,   X,   X,   X,   X,   X,   X],
  [25,  0.9, 0.9, 1,   1,   1,   1.2, 1.3, 1.5, 1.5, 1.8, 2.2],
  [28,  1,   1,   1.1, X,   X,   X,   X,   X,   X,   X,   X],
  [30,  1.1, 1.1, 1.2, X,   X,   X,   X,   X,   X,   X,   X],
  [32,  1.2, 1.2, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [35,  1.3, 1.3, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [38,  1.4, 1.4, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [40,  1.5, 1.5, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [45,  1.6, 1.6, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [50,  1.8, 1.8, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [55,  2,   2,   X,   X,   X,   X,   X,   X,   X,   X,   X],
  [60,  2.3, 2.3, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [70,  2.5, 2.5, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [80,  2.8, 2.8, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [90,  3,   3,   X,   X,   X,   X,   X,   X,   X,   X,   X],
  [100, 3.3, 3.3, 3.3, 3.3, 3.5, 3.8, 3.8, 3.8, 3.8, 4.4, 4.4],
  [110, 3.5, 3.5, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [120, 3.8, 3.8, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [130, 4,   4,   X,   X,   X,   X,   X,   X,   X,   X,   X],
  [140, 4.3, 4.3, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [150, 4.5, 4.5, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [160, 4.8, 4.8, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [180, 5.4, 5.4, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [200, 5.8, 5.8, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [250, 7.5, 7.5, X,   X,   X,   X,   X,   X,   X,   X,   X],
  [300, 7.5, 7.5, 9,   9,   9,   9,   9,   9,   9,   9,   9],
]);

/** Table A1.1: how much thicker a plate may be, in inches. */
// biome-ignore format: one line is one printed row
export const A20_A1_1 = inBands([upTo(48), ...[60, 72, 84, 96, 108, 120, 132, 144, 168, 182].map(below), AND_WIDER], [
  [1 / 4,  0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04],
  [5 / 16, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04],
  [3 / 8,  0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.05],
  [7 / 16, 0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.05, 0.06, 0.06],
  [1 / 2,  0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.05, 0.06, 0.06],
  [5 / 8,  0.03, 0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.05, 0.06, 0.07],
  [3 / 4,  0.03, 0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.04, 0.05, 0.06, 0.07, 0.07],
  [1,      0.03, 0.03, 0.03, 0.03, 0.04, 0.04, 0.05, 0.05, 0.06, 0.07, 0.08, 0.09],
  [2,      0.06, 0.06, 0.06, 0.06, 0.06, 0.07, 0.08, 0.1,  0.1,  0.11, 0.13, 0.16],
  [3,      0.09, 0.09, 0.09, 0.1,  0.1,  0.11, 0.12, 0.13, 0.14, 0.15, 0.15],
  [4,      0.11, 0.11, 0.11, 0.11, 0.11, 0.13, 0.14, 0.14, 0.14, 0.15, 0.17],
  [6,      0.15, 0.15, 0.15, 0.15, 0.15, 0.15, 0.15, 0.15, 0.15, 0.2,  0.2],
  [10,     0.23, 0.24, 0.24, 0.24, 0.24, 0.24, 0.24, 0.24, 0.24, 0.27, 0.28],
  [12,     0.29, 0.29, 0.33, 0.33, 0.33, 0.33, 0.33, 0.33, 0.33, 0.33, 0.35],
  [15,     0.29, 0.29, 0.35, 0.35, 0.35, 0.35, 0.35, 0.35, 0.35, 0.35, 0.35],
]);

/** Table A2.9: flatness of carbon steel, in mm. */
// biome-ignore format: one line is one printed row
export const A20_A2_9 = inBands([...[900, 1200, 1500, 1800, 2100, 2400, 2700, 3000, 3600, 4200].map(below), AND_WIDER], [
  [6,   14, 19, 24, 32, 35, 38, 41, 44, 48],
  [10,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [12,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [20,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [25,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [50,  10, 13, 13, 14, 14, 16, 16, 16, 18, 29, 38],
  [100, X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [150, X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [200, X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [250, X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [300, X,  X,  X,  X,  X,  X,  X,  X,  X,  X,  X],
  [400, 16, 19, 21, 22, 24, 25, 25, 25, 25, 25],
]);

/** Table A1.9: flatness of carbon steel, in inches. */
// biome-ignore format: one line is one printed row
export const A20_A1_9 = inBands([...[36, 48, 60, 72, 84, 96, 108, 120, 144, 168].map(below), AND_WIDER], [
  [1 / 4, 0.5625, 0.75, 0.9375, 1.25,   1.375,  1.5,   1.625, 1.75,  1.875],
  [3 / 8, X,      X,    X,      X,      X,      X,     X,     X,     X],
  [1 / 2, X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [3 / 4, X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [1,     X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [2,     0.375,  0.5,  0.5,    0.5625, 0.5625, 0.625, 0.625, 0.625, 0.6875, 1.125, 1.5],
  [4,     X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [6,     X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [8,     X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [10,    X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [12,    X,      X,    X,      X,      X,      X,     X,     X,     X,      X,     X],
  [15,    0.625,  0.75, 0.8125, 0.875,  0.9375, 1,     1,     1,     1,      1],
]);

/** Null where the standard has no value. */
export function plateCell({ widths, rows }: PlateTable, thickness: number, width: number): Cell {
  // `indexOf` below compares by identity, so `bandOf` has to hand back the entry of `widths`
  // itself and not a copy.
  const column = bandOf(widths, width);
  // A width or thickness outside the bands and a row that ends early all give undefined, and so
  // null. In A2.1, 23 mm by 1600 mm takes the row of 25 and the third column, 1 mm; 6 mm by 4000
  // mm asks for the tenth cell of a row with nine and gets null.
  return (column && bandOf(rows, thickness)?.cells[widths.indexOf(column)]) ?? null;
}

/**
 * `thicknesses` supplies the leading cells of each row and is matched by index, so it must come
 * from the same rows in the same order. Rows that end early are filled up with null, which gives
 * each as many cells as there are width heads. The open last column has no finite upper edge to
 * print, so it gets the edge of its neighbour as `from`: 4200 in the metric tables.
 */
const drawn = ({ widths, rows }: PlateTable, thicknesses: PrintedTable['rows']): PrintedTable => ({
  heads: [
    T('Kalınlık (mm)', 'Thickness (mm)'),
    ...widths.map((width, index) =>
      rangeText('w', width === AND_WIDER ? { ...width, from: widths[index - 1]?.upTo ?? 0 } : width),
    ),
  ],
  rows: rows.map(({ cells }, row) => [
    ...(thicknesses[row] ?? []),
    ...widths.map((_, column) => cells[column] ?? null),
  ]),
});

/**
 * A row of A2.1 is headed by its bare thickness, because it is looked up as a listed size. In A2.9
 * a row is a band, so its heading comes from `rowsBySize`; the callback returns no cells, as
 * `drawn` adds them itself.
 */
export const A20_DRAWN = {
  'a20-table-a2-1': drawn(
    A20_A2_1,
    A20_A2_1.rows.map(({ upTo }) => [upTo]),
  ),
  'a20-table-a2-9': drawn(
    A20_A2_9,
    rowsBySize('t', A20_A2_9.rows, () => []),
  ),
};

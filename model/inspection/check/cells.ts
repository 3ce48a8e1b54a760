// Printed tables whose cells are looked up by size and column.
import { inBoth } from '#model/language.ts';
import { T } from './inputs.ts';
import { size } from './numbers.ts';
import type { CheckOutcome, PrintedTable } from './standardDef.ts';

/** The standard has a value there, but this program doesn't know it. Not the same as an empty cell, which is `null`. */
export const UNKNOWN = '?';
export type Cell = number | null | typeof UNKNOWN;

/** Each row begins with its size; cells that a row leaves out at its end are empty. */
export interface SizeTable<Size extends string | number, Column extends string> extends PrintedTable {
  /** The names of what follows the size, in the order of the heads. */
  columns: readonly Column[];
  rows: readonly (readonly [Size, ...Cell[]])[];
}

export const rowFor = <Size extends string | number>(rows: readonly (readonly [Size, ...Cell[]])[], wanted: Size) =>
  rows.find(([first]) => first === wanted);

/** `null` also for a size or a column that the table doesn't have. */
export function cellIn<Size extends string | number, Column extends string>(
  table: SizeTable<Size, Column>,
  wanted: Size,
  column: Column,
): Cell {
  const index = table.columns.indexOf(column);
  const cell = index < 0 ? null : rowFor(table.rows, wanted)?.[index + 1];
  return typeof cell === 'number' || cell === UNKNOWN ? cell : null;
}

const NOT_HERE = T(
  'Bu değer programda yok: standarda bakıp elle karar verin.',
  'This value is not in the program: check the standard and decide manually.',
);

/** The check needs a value that is unknown here. */
export const unknownValue: CheckOutcome = { verdict: 'manual', detail: NOT_HERE };

/** Judges by some numbers of one row. `missing` answers where the standard has no value. */
export function byCells<Size extends string | number, Column extends string>(
  table: SizeTable<Size, Column>,
  wanted: Size,
  columns: readonly Column[],
  missing: CheckOutcome,
  judge: (...cells: number[]) => CheckOutcome,
): CheckOutcome {
  const cells = columns.map((column) => cellIn(table, wanted, column));
  if (cells.includes(null)) return missing;
  const known = cells.filter((cell) => typeof cell === 'number');
  return known.length < cells.length ? unknownValue : judge(...known);
}

/** One of several measured values, whose limit is unknown here: it counts only when it was measured. */
export function unknownLimit(value: unknown, sign = '≥'): CheckOutcome {
  const limit = inBoth(() => `${sign} ${UNKNOWN}`);
  return Number.isNaN(size(value)) ? { verdict: 'incomplete', limit } : { ...unknownValue, limit };
}

/** The row of what was chosen in a select. */
export const byId = <Row extends { id: string }>(rows: readonly Row[], id: string | undefined): Row | undefined =>
  rows.find((row) => row.id === id);

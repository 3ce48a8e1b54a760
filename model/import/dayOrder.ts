// Whether the days of a table begin with the day or the month.
import type { CellValue } from '#model/workbook.ts';
import { type DateOrder, guessDateOrder, isAmbiguousDate, parseDateValue } from './cells/dates.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ParsedTable } from './table.ts';

/** What the days of the list tell: first those that are taken, then any others. */
export function dayOrderOf(
  table: ParsedTable,
  mapping: ColumnMapping,
  fields: readonly ImportField[],
): Exclude<DateOrder, 'ymd'> | null {
  const taken = [...dateCells(table, mapping, fields)];
  return guessDateOrder(taken) ?? (taken.some(isAmbiguousDate) ? guessDateOrder(allDays(table)) : null);
}

/** Whether some of the days that are taken can be read in two ways. */
export function isOrderOpen(table: ParsedTable, mapping: ColumnMapping, fields: readonly ImportField[]): boolean {
  return [...dateCells(table, mapping, fields)].some(isAmbiguousDate) && dayOrderOf(table, mapping, fields) === null;
}

function* dateCells(
  { rows }: ParsedTable,
  mapping: ColumnMapping,
  fields: readonly ImportField[],
): Generator<CellValue> {
  const columns = fields.flatMap(({ key, type }) => (type === 'date' ? (mapping[key] ?? []) : []));
  for (const { cells } of rows) for (const column of columns) yield cells[column];
}

function* allDays({ rows }: ParsedTable): Generator<CellValue> {
  const isDay = (cell: CellValue) => parseDateValue(cell) !== '' || parseDateValue(cell, 'mdy') !== '';
  for (const { cells } of rows) for (const cell of cells) if (typeof cell === 'string' && isDay(cell)) yield cell;
}

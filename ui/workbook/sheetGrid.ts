// A worksheet as it is read: its values alone, and what of it is hidden.
import { readXlsx, type Sheet } from 'hucre/xlsx';
import type { CellValue } from '../../model/workbook.ts';

export interface SheetGrid {
  name: string;
  /** Row i is the sheet's row i + 1. */
  grid: CellValue[][];
  hidden: boolean;
  /** From 0, ascending. */
  hiddenRows: number[];
  hiddenCols: number[];
}

export async function sheetGrids(bytes: Uint8Array): Promise<SheetGrid[]> {
  const { sheets } = await readXlsx(bytes);
  return sheets.map(gridOf);
}

function gridOf(sheet: Sheet): SheetGrid {
  const grid = sheet.rows.map((row) => withoutEnd(row, (value) => value === null || value === undefined));
  const width = Math.max(sheet.columns?.length ?? 0, ...grid.map((row) => row.length));
  const isHidden = (row: number) => sheet.rowDefs?.get(row)?.hidden === true;
  return {
    name: sheet.name,
    grid: withoutEnd(grid, (row) => row.length === 0),
    hidden: Boolean(sheet.hidden || sheet.veryHidden),
    hiddenRows: [...grid.keys()].filter((row) => grid[row]?.length && isHidden(row)),
    hiddenCols: [...Array(width).keys()].filter((column) => sheet.columns?.[column]?.hidden),
  };
}

function withoutEnd<Entry>(entries: readonly Entry[], isEmpty: (entry: Entry) => boolean): Entry[] {
  return entries.slice(0, entries.findLastIndex((entry) => !isEmpty(entry)) + 1);
}

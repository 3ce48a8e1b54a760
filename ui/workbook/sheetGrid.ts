// A worksheet as it is read: its values alone, and what of it is hidden.
import { colToLetter, type ReadOptions, readXlsx, type Sheet, streamXlsxRows } from 'hucre/xlsx';
import type { CellValue } from '#model/workbook.ts';
import { shownNumber } from './shownNumber.ts';

export interface SheetGrid {
  name: string;
  /** Row i is the sheet's row i + 1. */
  grid: CellValue[][];
  hidden: boolean;
  /** From 0, ascending. */
  hiddenRows: number[];
  hiddenCols: number[];
}

const OPTIONS: ReadOptions = { readStyles: true };

export async function sheetGrids(bytes: Uint8Array): Promise<SheetGrid[]> {
  const { sheets } = await readXlsx(bytes, OPTIONS).catch(() => readFilledParts(bytes));
  return sheets.map(gridOf);
}

/** A format in the last row of a sheet makes it larger than can be read, though there is nothing in it. */
async function readFilledParts(bytes: Uint8Array): Promise<{ sheets: Sheet[] }> {
  const found: number[] = [];
  await readXlsx(bytes, { sheets: ({ index }) => found.push(index) < 0 });
  const sheets: Sheet[] = [];
  for (const index of found) {
    const range = `A1:${await lastFilledCell(bytes, index)}`;
    sheets.push(...(await readXlsx(bytes, { ...OPTIONS, sheets: [index], range })).sheets);
  }
  return { sheets };
}

async function lastFilledCell(bytes: Uint8Array, sheet: number): Promise<string> {
  let [lastRow, lastColumn] = [0, 0];
  for await (const { index, values } of streamXlsxRows(bytes, { sheet })) {
    const column = values.findLastIndex(isFilled);
    if (column < 0) continue;
    lastRow = index;
    lastColumn = Math.max(lastColumn, column);
  }
  return `${colToLetter(lastColumn)}${lastRow + 1}`;
}

function gridOf(sheet: Sheet): SheetGrid {
  const grid = withoutEnd(
    sheet.rows.map((row) => withoutEnd(row.map(day), isFilled)),
    (row) => row.length > 0,
  );
  for (const [place, { value, style }] of sheet.cells ?? []) {
    if (typeof value !== 'number' || !style?.numFmt) continue;
    const [row = 0, column = 0] = place.split(',').map(Number);
    const cells = grid[row];
    if (cells) cells[column] = shownNumber(value, style.numFmt);
  }
  for (const { startRow, startCol, endRow } of sheet.merges ?? []) fillDown(grid.slice(startRow, endRow + 1), startCol);
  const width = grid.reduce((most, row) => Math.max(most, row.length), 0);
  return {
    name: sheet.name,
    grid,
    hidden: Boolean(sheet.hidden || sheet.veryHidden),
    hiddenRows: [...grid.keys()].filter((row) => grid[row]?.length && sheet.rowDefs?.get(row)?.hidden),
    hiddenCols: [...Array(width).keys()].filter((column) => sheet.columns?.[column]?.hidden),
  };
}

/** What is merged over several rows is said of each that has something of its own. */
function fillDown([first, ...others]: CellValue[][], column: number): void {
  const value = first?.[column];
  for (const row of isFilled(value) ? others.filter(({ length }) => length > 0) : []) {
    while (row.length < column) row.push(null);
    row[column] = value;
  }
}

const isFilled = (value: CellValue) => value !== null && value !== undefined;

/** Some programs write days as texts of their own kind. */
function day(value: CellValue): CellValue {
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\dT[\d:.]+Z?$/.test(value)) return value;
  const date = new Date(value.endsWith('Z') ? value : `${value}Z`);
  return Number.isNaN(date.getTime()) ? value : date;
}

function withoutEnd<Entry>(entries: readonly Entry[], isFull: (entry: Entry) => boolean): Entry[] {
  return entries.slice(0, entries.findLastIndex(isFull) + 1);
}

// A table within a sheet: its named columns and its rows.
import { oncePerVersion } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText, isBlankValue, isEmptyCell } from './cells/cellText.ts';
import type { CellColumn } from './cells/parse.ts';
import { detectDataRow } from './headers/detectDataRow.ts';
import { detectHeader } from './headers/detectHeader.ts';
import { headerMatches } from './headers/headerScores.ts';
import { colLetter, type Grid, headerNames, rowWidth } from './headers/headerText.ts';
import type { ImportField } from './headers/importField.ts';
import { type Legend, legendIn } from './headers/legend.ts';
import { printedRows } from './headers/printedRows.ts';
import { nonEmptyCount } from './headers/rowKinds.ts';

/** A sheet as it was read. */
export interface ImportSheet {
  name: string;
  /** Row i is the sheet's row i + 1. */
  grid: Grid;
  hidden?: boolean;
  /** From 0. */
  hiddenRows?: readonly number[];
  hiddenCols?: readonly number[];
}

/** Rows are numbered as in the sheet, from 1. */
export interface TableSettings {
  headerRow: number;
  /** 0: the columns are named by their letters. */
  headerRows: number;
  dataRow: number;
  /** The table ends at the first empty row below its first data. */
  stopAtEmpty: boolean;
  /** Leaves out what the sheet hides. */
  skipHidden: boolean;
}

export interface ParsedColumn {
  /** In the sheet, from 0. */
  index: number;
  /** No two columns have the same. */
  name: string;
  /** The header's text with its levels; empty when there is none. */
  raw: string;
  letter: string;
}

export interface ParsedRow {
  /** In the sheet, from 1. */
  rowNo: number;
  /** The cells by the column's index. */
  cells: readonly CellValue[];
}

export interface ParsedTable {
  columns: readonly ParsedColumn[];
  rows: readonly ParsedRow[];
  /** Rows among and below these that look like no records: titles, notes, sums, signatures. */
  apart: readonly ParsedRow[];
  /** What the sheet says of the marks in it. */
  legend: Legend;
}

export function detectSettings(grid: Grid, fields: readonly ImportField[]): TableSettings {
  const header = detectHeader(grid, fields);
  return { ...header, dataRow: detectDataRow(grid, header, fields), stopAtEmpty: false, skipHidden: true };
}

/**
 * The sheet whose header names the most fields and has rows below it, then the fullest. A hidden one only when there is no
 * other.
 */
export function pickSheet(sheets: readonly ImportSheet[], fields: readonly ImportField[]): number {
  const filled = sheets.map(({ grid }) => grid.reduce((sum, row) => sum + nonEmptyCount(row), 0));
  const rank = ({ grid, hidden }: ImportSheet, place: number) => {
    const header = detectHeader(grid, fields);
    const hasRows = detectDataRow(grid, header, fields) <= grid.length;
    const matched = hasRows ? headerMatches(headerNames(grid, header), fields) : 0;
    return (hidden ? -1e9 : 0) + matched * 1e6 + (filled[place] ?? 0);
  };
  const ranks = sheets.map((sheet, place) => (filled[place] ? rank(sheet, place) : Number.NEGATIVE_INFINITY));
  return Math.max(0, ranks.indexOf(Math.max(...ranks)));
}

export function extractTable(grid: Grid, settings: TableSettings, sheet?: ImportSheet): ParsedTable {
  const { headerRow, headerRows } = settings;
  const headerEnd = headerRows > 0 ? headerRow - 1 + headerRows : 0;
  const dataRow = Math.max(settings.dataRow, headerEnd + 1);
  const rows = filledRows(grid, { ...settings, dataRow }, sheet);
  const width = rows.reduce(
    (most, { cells }) => Math.max(most, cells.length),
    rowWidth(grid, headerRow - 1, headerEnd),
  );
  const hidden = new Set(settings.skipHidden ? sheet?.hiddenCols : []);
  const columns = headerNames(grid, settings, width).flatMap((raw, index) => {
    const isUsed = !hidden.has(index) && (raw !== '' || rows.some(({ cells }) => !isEmptyCell(cells[index])));
    return isUsed ? [{ index, raw, letter: colLetter(index) }] : [];
  });
  const { again, apart } = printedRows(
    grid,
    { headerRow, headerRows, dataRow },
    columns.map(({ index }) => index),
    rows.map(({ rowNo }) => rowNo - 1),
  );
  const others = rows.filter(({ rowNo }) => apart.has(rowNo - 1));
  return {
    columns: withNames(columns),
    rows: withoutDittos(rows.filter(({ rowNo }) => !again.has(rowNo - 1) && !apart.has(rowNo - 1))),
    apart: others,
    legend: legendIn([...grid.slice(0, headerRow - 1), ...others.map(({ cells }) => cells)]),
  };
}

function filledRows(grid: Grid, { dataRow, stopAtEmpty, skipHidden }: TableSettings, sheet?: ImportSheet): ParsedRow[] {
  const hidden = new Set(skipHidden ? sheet?.hiddenRows : []);
  const rows: ParsedRow[] = [];
  for (let row = dataRow - 1; row < grid.length; row++) {
    const cells = grid[row] ?? [];
    if (hidden.has(row)) continue;
    if (!cells.every(isEmptyCell)) rows.push({ rowNo: row + 1, cells });
    else if (stopAtEmpty && rows.length > 0) break;
  }
  return rows;
}

const DITTO = /^\s*(?:["″”“〃]|''|-"-|ditto|aynı)\s*$/i;
const isDitto = (cell: CellValue) => typeof cell === 'string' && cell.length < 8 && DITTO.test(cell);

/** A mark for "the same" holds what stands above it. */
function withoutDittos(rows: readonly ParsedRow[]): ParsedRow[] {
  let above: ParsedRow['cells'] = [];
  return rows.map((row) => {
    const cells = row.cells.some(isDitto)
      ? row.cells.map((cell, column) => (isDitto(cell) ? above[column] : cell))
      : row.cells;
    above = cells;
    return cells === row.cells ? row : { ...row, cells };
  });
}

/** In one line; a name that comes again gets a number. */
function withNames(columns: readonly Omit<ParsedColumn, 'name'>[]): ParsedColumn[] {
  const used = new Set<string>();
  return columns.map((column) => {
    const own = column.raw.replace(/\s+/g, ' ').trim() || column.letter;
    let name = own;
    for (let time = 2; used.has(fold(name)); time++) name = `${own} (${time})`;
    used.add(fold(name));
    return { ...column, name };
  });
}

const textsOf = oncePerVersion((_: ParsedTable) => new Map<number, readonly string[]>());

/** What the cells of a column say, without those that say nothing. */
export function textsIn(table: ParsedTable, column: number): readonly string[] {
  const known = textsOf(table);
  const found = known.get(column);
  if (found) return found;
  const texts: string[] = [];
  for (const { cells } of table.rows) if (!isBlankValue(cells[column])) texts.push(cellText(cells[column]));
  known.set(column, texts);
  return texts;
}

/** What the cells of a column are read by. */
export function columnOf(table: ParsedTable, index: number): CellColumn {
  const header = table.columns.find((column) => column.index === index)?.raw ?? '';
  return { header, legend: table.legend, texts: () => new Set(textsIn(table, index)) };
}

/** The first different texts of a column. */
export function sampleValues({ rows }: ParsedTable, column: number, count = 3): string[] {
  const samples = new Set<string>();
  for (const { cells } of rows) {
    const text = cellText(cells[column]);
    if (text !== '') samples.add(text);
    if (samples.size === count) break;
  }
  return [...samples];
}

// What a row of a sheet is likely to be: part of a header, a record, neither.
import type { CellValue } from '#model/workbook.ts';
import { cellText, isEmptyCell } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { parseNumberValue } from '../cells/numbers.ts';
import { foldLevel, type HeaderPlace, headerCellText } from './headerText.ts';

export type Row = readonly CellValue[];

export const nonEmptyCount = (row: Row = []): number => row.filter((cell) => !isEmptyCell(cell)).length;

export const looksLikeValue = (cell: CellValue): boolean =>
  typeof cell !== 'string' || parseNumberValue(cell) !== null || parseDateValue(cell) !== '';

export const valueCells = (row: Row = []) => row.filter((cell) => !isEmptyCell(cell) && looksLikeValue(cell)).length;

/** Strictly, a header has hardly any numbers and days. */
export function isHeaderLike(row: Row | undefined, least: number, strict = false): boolean {
  const [filled, values] = [nonEmptyCount(row), valueCells(row)];
  const most = strict ? Math.max(1, Math.floor(0.15 * filled)) : filled;
  return filled >= least && filled - values >= Math.ceil(0.6 * filled) && values <= most;
}

/** Forms number their columns: 1, 2, 3 … */
export function isNumbering(row: Row): boolean {
  const numbers = row.map((cell) => cellText(cell).replace(/[()]/g, '')).filter(Boolean);
  return numbers.length >= 4 && numbers.every((text, at) => text === String(at + 1));
}

export interface RowText {
  cells: readonly string[];
  whole: string;
}

export const rowTexts = (rows: readonly Row[]): RowText[] =>
  rows.map((row) => {
    const cells = row.map((cell) => foldLevel(headerCellText(cell)));
    return { cells, whole: cells.join('\t').trimEnd() };
  });

/** What stands in its column again, in a row of another kind: an examination "RT" is no header, though it names a field. */
export function valuesIn(
  rows: readonly RowText[],
  { headerRow, headerRows }: HeaderPlace,
): (column: number) => boolean {
  const own = rows.slice(headerRow - 1, headerRow - 1 + headerRows);
  const others = rows.filter(({ whole }) => own.every((row) => row.whole !== whole));
  return (column) =>
    own.some(({ cells }) => cells[column] && others.some((other) => other.cells[column] === cells[column]));
}

/** Its first cell, which has a number, and most others are like those of the next row: W-1 and W-2, two days. */
export function isRecord(rows: readonly RowText[], row: number): boolean {
  const next = rows.slice(row + 1).find(({ whole }) => whole !== '')?.cells ?? [];
  const filled = [...(rows[row]?.cells.entries() ?? [])].filter(([, text]) => text !== '');
  const like = filled.map(([column, text]) => isLike(text, next[column] ?? ''));
  const isNumbered = like[0] === true && /\d/.test(filled[0]?.[1] ?? '');
  return filled.length > 1 && isNumbered && like.filter(Boolean).length * 2 >= filled.length;
}

const isLike = (text: string, other: string) =>
  text.replace(/\d+/g, '#') === other.replace(/\d+/g, '#') ||
  (other !== '' && looksLikeValue(text) && looksLikeValue(other));

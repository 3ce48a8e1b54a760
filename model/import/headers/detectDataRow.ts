// Where the data below a header begins.
import { headerScores } from './headerScores.ts';
import { foldLevel, type Grid, type HeaderPlace, headerCellText, headerNames } from './headerText.ts';
import type { ImportField } from './importField.ts';
import { isHeaderLike, isNumbering, nonEmptyCount, type Row } from './rowKinds.ts';

/** So many empty rows may stand between a header and its data. */
export const GAP = 3;

/** The first row below the header that is none of its own. */
export function detectDataRow(grid: Grid, header: HeaderPlace, fields: readonly ImportField[]): number {
  const end = header.headerRow - 1 + header.headerRows;
  const isData = (row: Row, at: number) =>
    at >= end &&
    nonEmptyCount(row) > 0 &&
    !isNumbering(row) &&
    !(at <= end + GAP && isStillHeader(grid, header, row)) &&
    !(at <= end + GAP && isTranslated(grid, header, row, fields));
  const found = grid.findIndex(isData);
  return (found < 0 ? end : found) + 1;
}

/** Without any number, and in some columns with what stands above: a cell that is merged over both rows. */
function isStillHeader(grid: Grid, { headerRow, headerRows }: HeaderPlace, row: Row): boolean {
  const above = headerRows > 0 ? (grid[headerRow + headerRows - 2] ?? []) : [];
  const texts = row.map(headerCellText);
  const isMerged = (text: string, column: number) => text.length > 2 && text === headerCellText(above[column]);
  return !texts.some((text, column) => /\d/.test(text) && !isMerged(text, column)) && texts.some(isMerged);
}

/** Names the same fields as the header, in another language. */
function isTranslated(grid: Grid, header: HeaderPlace, row: Row, fields: readonly ImportField[]): boolean {
  if (header.headerRows === 0 || !isHeaderLike(row, 1, true)) return false;
  let [same, other] = [0, 0];
  for (const [column, name] of headerNames(grid, header).entries()) {
    const text = headerCellText(row[column]);
    const known = headerScores(name, fields);
    if (!text || known.size === 0 || foldLevel(text) === foldLevel(name)) continue;
    const own = headerScores(text, fields);
    if ([...known.keys()].some((field) => own.has(field))) same++;
    else other++;
  }
  return same > other;
}

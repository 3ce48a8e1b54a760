// Where the header of a table stands, and where its data begins.
import { detectDataRow, GAP } from './detectDataRow.ts';
import { headerMatches, isForeign } from './headerScores.ts';
import { type Grid, type HeaderPlace, headerCellText, headerNames } from './headerText.ts';
import type { ImportField } from './importField.ts';
import {
  isHeaderLike,
  isRecord,
  nonEmptyCount,
  type Row,
  type RowText,
  rowTexts,
  valueCells,
  valuesIn,
} from './rowKinds.ts';

const SCANNED = 40; // rows
const MAX_HEADER_ROWS = 4;
/** Below a record, only what names so many fields can be a header. */
const KNOWN = 2;
/** A row that names so many fields is a header, however many numbers stand in it. */
const NAMED = 3;

/** The first with the highest score. A list without a header begins with its first record. */
export function detectHeader(grid: Grid, fields: readonly ImportField[]): HeaderPlace {
  const rows = rowTexts(grid.slice(0, SCANNED + MAX_HEADER_ROWS));
  const first = Math.max(
    0,
    rows.findIndex(({ whole }) => whole !== ''),
  );
  let best = { headerRow: first + 1, headerRows: 1, score: Number.NEGATIVE_INFINITY };
  let record: number | undefined;
  // A header is printed again on each page; the first counts.
  const seen = new Set<string>();
  for (const [row, { whole }] of rows.slice(0, SCANNED).entries()) {
    if (seen.has(whole)) continue;
    seen.add(whole);
    if (isRecord(rows, row)) record ??= row;
    for (const header of headersFrom(grid, row, fields, rows, seen))
      if (header.score > best.score && (record === undefined || header.matched >= KNOWN)) best = header;
  }
  if (record !== undefined && best.score < 0) return { headerRow: record + 1, headerRows: 0 };
  return { headerRow: best.headerRow, headerRows: best.headerRows };
}

interface Candidate extends HeaderPlace {
  matched: number;
  score: number;
}

/** The headers that can begin in a row. A higher one must name more fields: the first record looks like another row of it. */
function headersFrom(
  grid: Grid,
  row: number,
  fields: readonly ImportField[],
  rows: readonly RowText[],
  seen: ReadonlySet<string>,
): Candidate[] {
  const found: Candidate[] = [];
  // Some have a column for each process: 111, 141 …
  const isPlain = isHeaderLike(grid[row], 2);
  if (!isPlain && headerMatches((grid[row] ?? []).map(headerCellText), fields) < NAMED) return found;
  for (let headerRows = 1; headerRows <= MAX_HEADER_ROWS && row + headerRows <= grid.length; headerRows++) {
    const lowest = row + headerRows - 1;
    const isTall = isHeaderLike(grid[row], 2, true) && isHeaderLike(grid[lowest], 1, true) && !isOfTitle(grid[row]);
    if (headerRows > 1 && (!isTall || seen.has(rows[lowest]?.whole ?? '') || isRecord(rows, lowest))) break;
    const lower = (grid[lowest] ?? []).map(headerCellText).filter(Boolean);
    if (headerRows > 1 && lower.every((text) => isForeign(text, fields))) continue;
    const place = { headerRow: row + 1, headerRows };
    const names = headerNames(grid, place);
    const isValue = valuesIn(rows, place);
    const matched = headerMatches(
      names.filter((_, column) => !isValue(column)),
      fields,
    );
    if (found.every((shorter) => matched > shorter.matched))
      found.push({ ...place, matched, score: matched * 1000 + looksOf(grid, place, names, fields) });
  }
  return found;
}

/** "Tarih:", "Sayfa 1/2" and "2026/118" stand in the title of a sheet. */
const isOfTitle = (row: Row = []) => row.some((cell) => /:$|\d ?\/ ?\d/.test(headerCellText(cell)));

/** What decides between headers that name as many fields. */
function looksOf(grid: Grid, place: HeaderPlace, names: readonly string[], fields: readonly ImportField[]): number {
  const end = place.headerRow - 1 + place.headerRows;
  if (grid.slice(end, end + GAP + 1).every((row) => nonEmptyCount(row) === 0)) return Number.NEGATIVE_INFINITY;
  const top = grid[place.headerRow - 1];
  const data = grid[detectDataRow(grid, place, fields) - 1];
  const distinct = new Set(names.filter(Boolean)).size;
  return (
    Math.min(valueCells(data), 20) * 20 +
    Math.min(distinct, 40) * 2 +
    (nonEmptyCount(top) - valueCells(top)) -
    3 * place.headerRows
  );
}

// Lists are made to be printed: among their records stand headers of further pages, sums and signatures.
import { fold } from '#model/search.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText, isEmptyCell } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { foldLevel, type Grid, type HeaderPlace, headerCellText } from './headerText.ts';
import { looksLikeValue, nonEmptyCount, type Row } from './rowKinds.ts';

export interface PrintedRows {
  /** They say what stands above the records already. */
  again: ReadonlySet<number>;
  /** They look like no records, which only people can tell for sure. */
  apart: ReadonlySet<number>;
}

/** Which of these rows are no records. They are counted from 0, without gaps in their order. */
export function printedRows(
  grid: Grid,
  header: HeaderPlace & { dataRow: number },
  columns: readonly number[],
  rows: readonly number[],
): PrintedRows {
  const isHeader = headerAgain(grid, header, columns);
  const [again, apart] = [new Set<number>(), new Set<number>()];
  for (const [at, row] of rows.entries()) {
    const cells = grid[row] ?? [];
    if (isHeader(cells)) for (const other of [row, ...pageHead(grid, header.dataRow, row)]) again.add(other);
    else if (isTotal(cells)) apart.add(row);
    else if (isSigned(cells)) for (const other of signatures(grid, rows.slice(at))) apart.add(other);
  }
  const left = rows.filter((row) => !again.has(row) && !apart.has(row));
  const isTitle = titleAmong(left.map((row) => grid[row] ?? []));
  for (const row of legendBelow(grid, rows)) apart.add(row);
  for (const row of left) if (isTitle(grid[row] ?? [])) apart.add(row);
  const others = left.filter((row) => !apart.has(row));
  const strange = others.map(strangerAmong(grid, columns));
  // Among the others it is a record all the same: a weld that isn't made yet has little more than its number.
  for (const row of others.slice(strange.lastIndexOf(false) + 1)) apart.add(row);
  return { again, apart };
}

/**
 * Whether a row says what the header says above it: its first cell, and most of the others. Marks such as "RT" below "RT"
 * are found in records, too.
 */
function headerAgain(grid: Grid, { headerRow, headerRows }: HeaderPlace, columns: readonly number[]) {
  const levels = grid.slice(headerRow - 1, headerRow - 1 + headerRows);
  const above = new Map(
    columns.map((column) => [column, new Set(levels.map((row) => foldLevel(headerCellText(row[column]))))]),
  );
  return (row: Row): boolean => {
    const isSame = (column: number) => above.get(column)?.has(foldLevel(headerCellText(row[column]))) === true;
    const first = columns.find((column) => !isEmptyCell(row[column]));
    if (first === undefined || !isSame(first)) return false;
    const filled = columns.filter((column) => !isEmptyCell(row[column]));
    return filled.length > 1 && filled.filter(isSame).length >= Math.ceil(0.6 * filled.length);
  };
}

/** What stands around a repeated header as it does around the first: titles, groups, page numbers. */
function pageHead(grid: Grid, dataRow: number, again: number): number[] {
  const first = grid.slice(0, dataRow - 1).findLastIndex((row) => isAlike(row, grid[again]));
  if (first < 0) return [];
  const isSame = (row: number) => isAlike(grid[row], grid[again + row - first]);
  let [from, to] = [first, first];
  while (from > 0 && isSame(from - 1)) from--;
  while (to < dataRow - 2 && isSame(to + 1)) to++;
  return Array.from({ length: to - from + 1 }, (_, at) => again + from + at - first);
}

const isAlike = (one: Row | undefined, other: Row | undefined) => withoutNumbers(one) === withoutNumbers(other);
const withoutNumbers = (row: Row = []) => row.map(cellText).join('\t').trimEnd().replace(/\d+/g, '#');

const TOTAL = /\b(?:toplami?|(?:sub)?total)\b/;
const SIGNED =
  /^(?:hazirlayan|duzenleyen|kontrol eden|onay(?:layan)?\b|imza|(?:prepared|checked|reviewed|approved|examined|inspected|issued|witnessed) by|signature)/;

const says = (words: RegExp, cell: CellValue) => typeof cell === 'string' && words.test(fold(cell.trim()));
const isFilled = (cell: CellValue) => !isEmptyCell(cell);

/** "150 adet", "40 AD." */
const COUNTED = /^\d[\d.,]* ?\p{L}+\.?$/u;

/** Beside the name of a sum there are numbers only, some with what they count. */
const isTotal = (row: Row) =>
  says(TOTAL, row.find(isFilled)) &&
  row
    .filter(isFilled)
    .slice(1)
    .every((cell) => looksLikeValue(cell) || COUNTED.test(cellText(cell)));

function isSigned(row: Row): boolean {
  if (!says(SIGNED, row.find(isFilled))) return false;
  const filled = row.filter(isFilled);
  return filled.filter((cell) => says(SIGNED, cell)).length * 2 >= filled.length;
}

/** Names, titles and days stand right below, each in its column. */
function signatures(grid: Grid, rows: readonly number[]): readonly number[] {
  const [first = 0] = rows;
  const signed = grid[first] ?? [];
  const isOther = (cell: CellValue, column: number) =>
    isFilled(cell) && (!isFilled(signed[column]) || (/\d/.test(cellText(cell)) && parseDateValue(cell) === ''));
  const end = rows.findIndex((row, at) => row !== first + at || (at > 0 && grid[row]?.some(isOther)));
  return rows.slice(0, end < 0 ? undefined : end);
}

/** Fewer columns are a list of texts. */
const TABLE_COLUMNS = 3;

/** Titles, notes and page numbers stand alone in their row, in a table whose rows have more, and are unlike its column. */
function titleAmong(rows: readonly Row[]): (row: Row) => boolean {
  const columns = new Map<number, { shapes: ReadonlySet<string>; usual: number }>();
  const told = (column: number) => {
    const texts = rows.flatMap((row) => (nonEmptyCount(row) < TABLE_COLUMNS ? [] : cellText(row[column])));
    const lengths = texts.map(({ length }) => length).sort((a, b) => a - b);
    return { shapes: new Set(texts.map(shapeOf)), usual: lengths[Math.floor(lengths.length / 2)] ?? 0 };
  };
  return (row) => {
    const column = row.findIndex(isFilled);
    const text = cellText(row[column]);
    if (row.some((cell, at) => at > column && isFilled(cell)) || !/\S[\s:]+\S/.test(text)) return false;
    const { shapes, usual } = columns.get(column) ?? told(column);
    if (!columns.has(column)) columns.set(column, { shapes, usual });
    // "W 4A" may be a weld of which no more is known than its number.
    return !shapes.has(shapeOf(text)) && text.length > usual + 3;
  };
}

/** What short words in the list mean, explained below it: two cells to a row, unlike the records above. */
function legendBelow(grid: Grid, rows: readonly number[]): readonly number[] {
  const last = rows.findLastIndex((row) => nonEmptyCount(grid[row]) > 2);
  const [above, below] = [rows.slice(0, last + 1), rows.slice(last + 1)];
  const isLike = (cell: CellValue, column: number) =>
    !isFilled(cell) || above.some((row) => shapeOf(cellText(grid[row]?.[column])) === shapeOf(cellText(cell)));
  const unlike = below.filter((row) => !grid[row]?.every(isLike));
  if (!unlike.some((row) => nonEmptyCount(grid[row]) === 2)) return [];
  const full = above.filter((row) => nonEmptyCount(grid[row]) > TABLE_COLUMNS);
  return full.length * 2 > above.length ? unlike : [];
}

const DAY = /^\d{1,4}[-./]\d{1,2}[-./]\d{2,4}\b/;
/** "Date: 12.05.2026", "Inspector:" */
const LABEL = /^\p{L}[\p{L} .&/-]*:(?:\s|$)/u;
type Kind = 'day' | 'number' | 'code' | 'words' | 'label';

/** Signs, such as those for "the same", are of no kind. */
function kindOf(cell: CellValue): Kind | undefined {
  if (typeof cell === 'number') return 'number';
  if (typeof cell !== 'string') return cell instanceof Date ? 'day' : undefined;
  if (LABEL.test(cell)) return 'label';
  if (!/\d/.test(cell)) return /\p{L}/u.test(cell) ? 'words' : undefined;
  return DAY.test(cell.trim()) ? 'day' : /\p{L}/u.test(cell) ? 'code' : 'number';
}

const ALL = 300; // rows
/** So many cells show what a column holds. */
const ENOUGH = 3;
/** A kind of which a column has so few is none of its own. */
const RARE = 0.1;
/** Who fills as many cells as the others is a record, though people may have begun to write in another way. */
const MOST = 0.8;

/**
 * Rows that hold other things than the records above them: sums, signatures, the rows of a second table. To be asked for
 * one row after the other.
 */
function strangerAmong(grid: Grid, columns: readonly number[]): (row: number) => boolean {
  const held = columns.map(() => ({ day: 0, number: 0, code: 0, words: 0, label: 0, all: 0 }));
  let [rows, cells] = [0, 0];
  const isStranger = (kinds: readonly (Kind | undefined)[]): boolean => {
    const judged = held.flatMap((counts, at) => {
      const kind = kinds[at];
      return kind && counts.all >= ENOUGH ? counts[kind] < RARE * counts.all : [];
    });
    const others = judged.filter(Boolean).length;
    return others > 0 && others * 2 >= judged.length;
  };
  return (at) => {
    const row = grid[at] ?? [];
    let filled = 0;
    for (const column of columns) if ((row[column] ?? '') !== '') filled++;
    const share = (filled * rows) / cells;
    const isAsked = rows < ALL || rows % 16 === 0; // some tell enough of many
    const kinds = isAsked || share < MOST ? columns.map((column) => kindOf(row[column])) : [];
    if (share < MOST && isStranger(kinds)) return true;
    rows++;
    cells += filled;
    if (!isAsked) return false;
    for (const [at, counts] of held.entries()) {
      const kind = kinds[at];
      if (!kind) continue;
      counts[kind]++;
      counts.all++;
    }
    return false;
  };
}

/** Two names are alike, and so are W-9 and W-12. */
const shapeOf = (text: string) =>
  text
    .replace(/\p{L}+/gu, 'a')
    .replace(/\d+/g, '#')
    .replace(/a(?: a)+/g, 'a a');

// What the cells of a column are, for headers that don't tell.
import { isMethodsInput } from '#model/weldlog/columns/cellParsers.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { parseNumberValue } from '../cells/numbers.ts';
import { looksLikeProcess } from '../cells/processes.ts';
import { looksLikePosition, verdictOf } from '../cells/verdicts.ts';
import type { ValueKind } from './importField.ts';
import type { Row } from './rowKinds.ts';

const SAMPLE = 200; // cells

/**
 * A text of bare digits is no date even where it parses as one, and neither is a number cell: a
 * text needs a point, slash, hyphen or letter.
 */
const isDate = (cell: CellValue) =>
  cell instanceof Date || (typeof cell === 'string' && /[./-]|\p{L}/u.test(cell) && parseDateValue(cell) !== '');
/**
 * The limit keeps out longer remarks, even those in which a verdict could be read.
 */
const isVerdict = (cell: CellValue) =>
  typeof cell === 'string' && cellText(cell).length <= 24 && verdictOf(cell) !== '';
const isPosition = (cell: CellValue) => typeof cell === 'string' && looksLikePosition(cell);

/** Numbers such as 111 may be anything. */
const isProcess = (cell: CellValue) => typeof cell === 'string' && /\p{L}{3}/u.test(cell) && looksLikeProcess(cell);

/** MT-44 is a report. */
const isMethod = (cell: CellValue) => typeof cell === 'string' && !/\d/.test(cell) && isMethodsInput(cell);

/**
 * The order matters: a kind is taken only if those above it fall short. For process and method, a
 * single cell that fails is enough to rule them out.
 */
const KINDS: readonly (readonly [ValueKind, share: number, (cell: CellValue) => boolean])[] = [
  ['date', 0.7, isDate],
  ['verdict', 0.7, isVerdict],
  ['position', 0.7, isPosition],
  ['process', 1, isProcess],
  ['method', 1, isMethod],
  ['number', 0.9, (cell) => parseNumberValue(cell) !== null],
];

/**
 * Blank cells don't count, so a sparse column is read further down until the sample is full. With
 * fewer than two cells left it has no kind.
 */
export function valueKindOf(rows: readonly { cells: Row }[], column: number): ValueKind | undefined {
  const sample: CellValue[] = [];
  for (const { cells } of rows) {
    if (!isBlankValue(cells[column])) sample.push(cells[column]);
    if (sample.length === SAMPLE) break;
  }
  if (sample.length < 2) return undefined;
  // Of ten cells, seven dates are enough; of two, both must be dates, since 0.7 * 2 is 1.4.
  return KINDS.find(([, share, isKind]) => sample.filter(isKind).length >= share * sample.length)?.[0];
}

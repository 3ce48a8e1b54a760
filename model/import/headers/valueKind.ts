// What the cells of a column are, for headers that don't tell.
import type { CellValue } from '#model/workbook.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { parseDateValue } from '../cells/dates.ts';
import { parseNumberValue } from '../cells/numbers.ts';
import { looksLikeProcess } from '../cells/processes.ts';
import { looksLikePosition, verdictOf } from '../cells/verdicts.ts';
import type { ValueKind } from './importField.ts';

const SAMPLE = 200; // cells

const isDate = (cell: CellValue) =>
  cell instanceof Date || (typeof cell === 'string' && /[./-]|\p{L}/u.test(cell) && parseDateValue(cell) !== '');
const isVerdict = (cell: CellValue) =>
  typeof cell === 'string' && cellText(cell).length <= 24 && verdictOf(cell) !== '';
const isPosition = (cell: CellValue) => typeof cell === 'string' && looksLikePosition(cell);

/** Numbers such as 111 may be anything. */
const isProcess = (cell: CellValue) => typeof cell === 'string' && /\p{L}{3}/u.test(cell) && looksLikeProcess(cell);

const KINDS: readonly (readonly [ValueKind, share: number, (cell: CellValue) => boolean])[] = [
  ['date', 0.7, isDate],
  ['verdict', 0.7, isVerdict],
  ['position', 0.7, isPosition],
  ['process', 1, isProcess],
  ['number', 0.9, (cell) => parseNumberValue(cell) !== null],
];

export function valueKindOf(cells: readonly CellValue[]): ValueKind | undefined {
  const sample: CellValue[] = [];
  for (const cell of cells) {
    if (!isBlankValue(cell)) sample.push(cell);
    if (sample.length === SAMPLE) break;
  }
  if (sample.length < 2) return undefined;
  return KINDS.find(([, share, isKind]) => sample.filter(isKind).length >= share * sample.length)?.[0];
}

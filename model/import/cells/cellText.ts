// What a cell says, and whether it says anything.
import type { CellValue } from '#model/workbook.ts';
import { parseDateValue } from './dates.ts';

const HARD_SPACES = /[\u00a0\u202f]/g;

export const trimmed = (text: string): string => text.replace(HARD_SPACES, ' ').trim();

/** A day as "2024-03-05", a number without the dust of its arithmetic. */
export function cellText(cell: CellValue): string {
  if (typeof cell === 'string') return trimmed(cell);
  if (typeof cell === 'number') return numberText(cell);
  if (typeof cell === 'boolean') return cell ? 'TRUE' : 'FALSE';
  return parseDateValue(cell);
}

function numberText(value: number): string {
  if (!Number.isFinite(value)) return '';
  return String(Number.isInteger(value) ? value : Number(value.toPrecision(12)));
}

const ERRORS = new Set('#N/A #REF! #VALUE! #DIV/0! #NAME? #NUM! #NULL! #SPILL! #CALC! #GETTING_DATA'.split(' '));

/** "9,05321E+11" was a long number once: its last digits are lost. */
const CUT_NUMBER = /^\d[.,]\d+E\+\d+$/;

/** What a spreadsheet shows where it could not work out a formula, or has no room for a number. */
export const isExcelError = (cell: CellValue): cell is string =>
  typeof cell === 'string' &&
  (cell.includes('#') ? ERRORS.has(cell.trim().toUpperCase()) : CUT_NUMBER.test(cell.trim()));

const PLACEHOLDER = /^(?:[-–—_/.]+|n\/a|na|n\.a\.?|null|none)$/i;

/** What people write to say that there is nothing. */
export const isPlaceholder = (text: string): boolean => PLACEHOLDER.test(text.trim());

export function isEmptyCell(cell: CellValue): boolean {
  if (typeof cell === 'string') return cell.trim() === '';
  if (typeof cell === 'number') return !Number.isFinite(cell);
  return cell === null || cell === undefined || cellText(cell) === '';
}

export const isBlankValue = (cell: CellValue): boolean =>
  isEmptyCell(cell) || (typeof cell === 'string' && (isExcelError(cell) || isPlaceholder(cellText(cell))));

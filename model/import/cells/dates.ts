// The days of an imported table, however its program wrote them.
import { isRealDay } from '#model/days.ts';
import { dayWithMonthName } from '#model/typedDay.ts';
import type { CellValue } from '#model/workbook.ts';

/** Which of the first two numbers is the day, where the year comes last. With "ymd" it is the first. */
export type DateOrder = 'dmy' | 'mdy' | 'ymd';

/** Longer texts are none, and are not searched. */
const LONGEST = 60;
const TIME = /(?:\s+|T)\d{1,2}:\d\d(?::\d\d(?:[.,]\d+)?)?\s*(?:[AP]M)?\s*(?:Z|[+-]\d\d:?\d\d)?$/i;
const DAY_COUNT = /^\d{5}(?:\.\d+)?$/;
const YEAR_FIRST = /^(\d{4})[-./](\d{1,2})[-./](\d{1,2})$/;
const YEAR_LAST = /^(\d{1,2})[-./](\d{1,2})[-./](\d{4}|\d\d)$/;

/** "2024-03-05", or nothing. */
export function parseDateValue(cell: CellValue, order: DateOrder = 'dmy'): string {
  if (cell instanceof Date) return ymd(cell.getUTCFullYear(), cell.getUTCMonth() + 1, cell.getUTCDate());
  if (typeof cell === 'number') return excelSerialToYmd(cell);
  if (typeof cell !== 'string' || cell.length > LONGEST) return '';
  const text = cell.trim().replace(TIME, '');
  if (DAY_COUNT.test(text)) return excelSerialToYmd(Number(text));
  const [, first, month, last] = YEAR_FIRST.exec(text) ?? [];
  if (first) return ymd(Number(first), Number(month), Number(last));
  const [, one, two, year = ''] = YEAR_LAST.exec(text) ?? [];
  if (!one) return dayWithMonthName(text);
  const [day, monthOfYear] = order === 'mdy' ? [two, one] : [one, two];
  return ymd(fullYear(year), Number(monthOfYear), Number(day));
}

const fullYear = (year: string) => Number(year) + (year.length === 2 ? 2000 : 0);

/** Empty when the calendar has no such day, or it is centuries away. */
function ymd(year: number, month: number, day: number): string {
  if (!(year >= 1900 && year <= 2200)) return '';
  const text = `${year}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}`;
  return isRealDay(text) ? text : '';
}

/** Spreadsheets count days; a fraction is the time of day. Small numbers are no days, but numbers. */
function excelSerialToYmd(count: number): string {
  if (!(count >= 20_000 && count < 80_000)) return '';
  const day = new Date(Date.UTC(1899, 11, 30 + Math.floor(count)));
  return ymd(day.getUTCFullYear(), day.getUTCMonth() + 1, day.getUTCDate());
}

const TWO_NUMBERS = /^(\d{1,2})[-./](\d{1,2})[-./]\d\d(?:\d\d)?/;

/** What the days above 12 tell, when they don't contradict each other. */
export function guessDateOrder(cells: Iterable<CellValue>): 'dmy' | 'mdy' | null {
  const found = new Set<'dmy' | 'mdy'>();
  for (const cell of cells) {
    const [, one, two] = (typeof cell === 'string' && TWO_NUMBERS.exec(cell.trim())) || [];
    if (Number(one) > 12) found.add('dmy');
    else if (Number(two) > 12) found.add('mdy');
  }
  const [order, other] = found;
  return order && !other ? order : null;
}

/** 03/04/2024: either number can be the day. Dots and dashes are not written month first. */
export function isAmbiguousDate(cell: CellValue): boolean {
  const [, one, two] = (typeof cell === 'string' && /^(\d{1,2})\/(\d{1,2})\/\d\d/.exec(cell.trim())) || [];
  return one !== undefined && one !== two && Number(one) <= 12 && Number(two) <= 12;
}

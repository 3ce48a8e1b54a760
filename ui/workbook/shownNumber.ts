// Numbers that a spreadsheet shows as something else than they are.
import { formatValue } from 'hucre';

/** Colours, and spaces as wide as a sign. */
const LOOKS = /\[[^\]]*\]|[_*]./g;
/** What is in quotes or stands after a backslash is written as it is. */
const LITERAL = /"([^"]*)"|\\(.)/g;
const BEFORE_DIGITS = /^(?:"[^"]*"|\\.|[^0#?"\\])*/;

/**
 * 1 that is shown as 100%, 001 or W-1 is that text to whoever reads the sheet. A percentage keeps all its decimals; all
 * other numbers stay numbers.
 */
export function shownNumber(value: number, format: string): number | string {
  const [code = ''] = format.replace(LOOKS, '').split(';');
  const digits = code.replace(LITERAL, '');
  if (digits.includes('%')) return `${Number((value * 100).toPrecision(12))}%`;
  if (!Number.isInteger(value) || !/^[^.]*[0#?][^.]*$/.test(digits)) return value;
  const before = BEFORE_DIGITS.exec(code)?.[0].replace(LITERAL, '$1$2') ?? '';
  return /^\D*00/.test(digits) || /\p{L}/u.test(before) ? formatValue(value, format) : value;
}

// A cell read for one field of a record.
import type { Bilingual } from '#model/language.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText } from './cellText.ts';
import { type DateOrder, parseDateValue } from './dates.ts';
import { parseNumberValue } from './numbers.ts';

export interface ParseOptions {
  dateOrder: DateOrder;
  /** The header of the cell's column: it may name the unit. */
  header?: string;
}

export const DEFAULT_PARSE: ParseOptions = { dateOrder: 'dmy' };

/** `text` is what the value is as a key, and as people read it. A value with a warning is used. */
export type ParseResult<Value> =
  { ok: true; value: Value; text: string; warn?: Bilingual } | { ok: false; error: Bilingual };

const NO_NUMBER: Bilingual = { tr: 'sayı değil', en: 'not a number' };
const NO_DATE: Bilingual = { tr: 'geçerli bir tarih değil', en: 'not a valid date' };

export function parseByType(
  type: 'number' | 'date' | 'enum' | undefined,
  cell: CellValue,
  { dateOrder }: ParseOptions = DEFAULT_PARSE,
): ParseResult<string | number> {
  if (type === 'number') {
    const value = parseNumberValue(cell);
    return value === null ? { ok: false, error: NO_NUMBER } : { ok: true, value, text: String(value) };
  }
  const text = type === 'date' ? parseDateValue(cell, dateOrder) : cellText(cell);
  return type === 'date' && text === '' ? { ok: false, error: NO_DATE } : { ok: true, value: text, text };
}

// A cell read for one field of a record.
import type { Bilingual } from '#model/language.ts';
import type { Verdict } from '#model/weldlog/record/weld.ts';
import type { CellValue } from '#model/workbook.ts';
import { cellText } from './cellText.ts';
import { type DateOrder, parseDateValue } from './dates.ts';
import { parseNumberValue } from './numbers.ts';

/** What a column tells of each of its cells. */
export interface CellColumn {
  /** It may name the unit. */
  header: string;
  texts(): ReadonlySet<string>;
  /** The verdicts that the list itself explains, by their marks, folded. */
  legend: ReadonlyMap<string, Verdict | ''>;
}

export interface ParseOptions {
  dateOrder: DateOrder;
  column?: CellColumn;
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

import type { Language } from '#model/language.ts';
import type { SheetModel } from '#model/workbook.ts';
import { parseRange } from '#model/wps/typedNumbers.ts';
import { csvCell } from '#model/wps/wpsRowTable.ts';

type Row = Record<string, string>;

/** Here a point parts no decimals: "1.2" is a group of materials, "1.0" a revision. */
const NAMES = ['layer', 'process', 'filler', 'designation', 'group', 'pNo', 'number', 'revision', 'specimen', 'batch'];
/** Numbers among other words: "A=200.5 mm²". */
const READINGS = ['heat', 'a', 'b', 'c'];
/** Not in a day: 05.03.2024. */
const DECIMAL = /(?<![\d.,])(\d+)[.,](\d+)(?![.,]?\d)/g;

/**
 * All sheets in one file, each but the first under its name. Numbers stand in the record as they were typed, with a comma
 * or a point; here all have the sign of the language, with which its spreadsheet programs calculate.
 */
export function wpsDocumentCsv(sheets: readonly SheetModel<Row>[], lang: Language): string {
  const sign = { tr: ',', en: '.' }[lang];
  const cell = (row: Row, key: string): string => {
    const text = row[key] ?? '';
    const name = key === 'value' ? (row.field ?? '') : key;
    const isNumber = READINGS.includes(name) || (!NAMES.includes(name) && parseRange(text) !== null);
    return isNumber ? text.replace(DECIMAL, `$1${sign}$2`) : text;
  };
  const lines = sheets.flatMap(({ name, columns, rows }, place) => [
    ...(place > 0 ? [[], [name]] : []),
    columns.map(({ header }) => header),
    ...rows.map((row) => columns.map(({ key }) => cell(row, key))),
  ]);
  return lines.map((cells) => cells.map(csvCell).join(';')).join('\r\n');
}

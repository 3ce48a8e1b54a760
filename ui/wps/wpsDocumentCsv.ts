import type { SheetModel } from '../../model/workbook.ts';
import { csvCell } from '../../model/wps/wpsRowTable.ts';

/** All sheets in one file, each but the first under its name. Spreadsheet programs calculate with the heat input. */
export function wpsDocumentCsv(sheets: readonly SheetModel<Record<string, string>>[]): string {
  const lines = sheets.flatMap(({ name, columns, rows }, place) => [
    ...(place > 0 ? [[], [name]] : []),
    columns.map(({ header }) => header),
    ...rows.map((row) =>
      columns.map(({ key }) => (key === 'heat' ? (row[key] ?? '').replaceAll('.', ',') : (row[key] ?? ''))),
    ),
  ]);
  return lines.map((cells) => cells.map(csvCell).join(';')).join('\r\n');
}

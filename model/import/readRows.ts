// The rows of a table as values for the fields of a record.
import type { Bilingual } from '#model/language.ts';
import type { CellValue } from '#model/workbook.ts';
import { CLEAR, type ImportAdapter, type ImportKey, type RowValue } from './adapter.ts';
import { cellText, isExcelError, isPlaceholder } from './cells/cellText.ts';
import { DEFAULT_PARSE, type ParseOptions, type ParseResult, parseByType } from './cells/parse.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ImportIssue, ImportOptions } from './plan.ts';
import { keyPart, type RecordKey, recordKey } from './recordIndex.ts';
import type { ParsedRow, ParsedTable } from './table.ts';

const EXCEL_ERR: Bilingual = { tr: 'Excel hata değeri; boş sayıldı', en: 'Excel error value; treated as empty' };

export function parseCell<Item extends object, Context, Own = never>(
  adapter: Pick<ImportAdapter<Item, Context, Own>, 'parse'>,
  field: ImportField,
  cell: CellValue,
  context: Context,
  options: ParseOptions = DEFAULT_PARSE,
): ParseResult<RowValue<Own>> {
  return adapter.parse?.(field, cell, context, options) ?? parseByType(field.type, cell, options);
}

/** What holds for a whole plan. */
export interface Terms<Context> {
  key: ImportKey;
  options: ImportOptions;
  context: Context;
  mapped: readonly MappedField[];
}

export interface ReadRow<Own> {
  rowNo: number;
  values: Partial<Record<string, RowValue<Own>>>;
  /** What stands in its cells, as texts. */
  texts: Partial<Record<string, string>>;
  key: RecordKey | null;
  /** The key in people's writing. */
  keyText: string;
  issues: ImportIssue[];
}

/** A field with its column. */
export interface MappedField {
  field: ImportField;
  index: number;
  /** The column's name. */
  column: string;
  /** The header as it stands in the table. */
  header: string;
}

/** In the order of the fields. */
export function mappedFieldsOf(
  fields: readonly ImportField[],
  { columns }: ParsedTable,
  mapping: ColumnMapping,
): MappedField[] {
  const known = new Map(columns.map((column) => [column.index, column]));
  return fields.flatMap((field) => {
    const index = mapping[field.key];
    if (index === undefined) return [];
    const { name = String(index), raw: header = '' } = known.get(index) ?? {};
    return [{ field, index, column: name, header }];
  });
}

/** Reads one row after the other: a cell can hold what stands above it. */
export function rowReader<Item extends object, Context, Own>(
  adapter: ImportAdapter<Item, Context, Own>,
  { key, options, context, mapped }: Terms<Context>,
): (row: ParsedRow) => ReadRow<Own> {
  const above: Partial<Record<string, string>> = {};
  return ({ rowNo, cells }) => {
    const row: Pick<ReadRow<Own>, 'values' | 'texts' | 'issues'> = { values: {}, texts: {}, issues: [] };
    for (const { field, index, column, header } of mapped) {
      const id = field.key;
      const isKey = key.fields.includes(id);
      const cell = cells[index];
      const text = cellText(cell);
      const tell = (level: ImportIssue['level'], error: Bilingual, value = text) =>
        row.issues.push({ rowNo, field: id, column, value, error, level });
      const isError = isExcelError(cell);
      if (isError) tell('warning', EXCEL_ERR);
      if (isError || text === '' || isPlaceholder(text)) {
        const filled = isKey && options.fillDownKeys ? above[id] : undefined;
        if (filled !== undefined) row.values[id] = row.texts[id] = filled;
        else if (options.emptyClears && !isKey) row.values[id] = CLEAR;
        continue;
      }
      const read = parseCell(adapter, field, cell, context, { ...options.parse, header });
      if (!read.ok) {
        tell('error', read.error);
        continue;
      }
      if (read.warn) tell('warning', read.warn);
      const warning = adapter.warn?.(id, read.value, context);
      if (warning) tell('warning', warning, read.text);
      row.values[id] = read.value;
      row.texts[id] = read.text;
      if (isKey) above[id] = read.text;
    }
    const texts = key.fields.map((field) => row.texts[field] ?? '');
    const parts = texts.map((text) => keyPart(text, options));
    return { rowNo, ...row, key: recordKey(key, parts), keyText: texts.filter(Boolean).join(' / ') };
  };
}

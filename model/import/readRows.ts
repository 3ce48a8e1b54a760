// The rows of a table as values for the fields of a record.
import type { Bilingual } from '#model/language.ts';
import type { CellValue } from '#model/workbook.ts';
import { CLEAR, type ColumnDoubts, type ImportAdapter, type ImportKey, type RowValue } from './adapter.ts';
import { cellText, isExcelError, isPlaceholder } from './cells/cellText.ts';
import { DEFAULT_PARSE, type ParseOptions, type ParseResult, parseByType } from './cells/parse.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ImportIssue, ImportOptions } from './plan.ts';
import { keyPart, type RecordKey, recordKey } from './recordIndex.ts';
import { columnOf, type ParsedRow, type ParsedTable } from './table.ts';

const EXCEL_ERR: Bilingual = { tr: 'Excel hata değeri; boş sayıldı', en: 'Excel error value; treated as empty' };

const FROM_ABOVE: Bilingual = {
  tr: 'boş hücreler üstteki satırdan dolduruldu',
  en: 'empty cells were filled from the row above',
};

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
  aside?: ((cells: ParsedRow['cells']) => object) | undefined;
}

export interface ReadRow<Own> {
  rowNo: number;
  values: Partial<Record<string, RowValue<Own>>>;
  /** What is read in its cells, as texts. */
  texts: Partial<Record<string, string>>;
  /** What stands there. */
  written: Partial<Record<string, string>>;
  key: RecordKey | null;
  /** The key of the record that the row only adds to. */
  whole: RecordKey | null;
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
  /** By what its cells are read. */
  parse: ParseOptions;
  /** Why the column may be about something else. */
  doubt?: Bilingual | undefined;
}

/** In the order of the fields. */
export function mappedFieldsOf(
  fields: readonly ImportField[],
  table: ParsedTable,
  mapping: ColumnMapping,
  doubts: ColumnDoubts,
  parse: ParseOptions,
): MappedField[] {
  return fields.flatMap((field) => {
    const index = mapping[field.key];
    if (index === undefined) return [];
    const column = table.columns.find((one) => one.index === index)?.name ?? String(index);
    return [{ field, index, column, parse: { ...parse, column: columnOf(table, index) }, doubt: doubts[field.key] }];
  });
}

/** Reads one row after the other: a cell can hold what stands above it. */
export function rowReader<Item extends object, Context, Own>(
  adapter: ImportAdapter<Item, Context, Own>,
  { key, options, context, mapped, aside }: Terms<Context>,
): (row: ParsedRow) => ReadRow<Own> {
  const above: Partial<Record<string, string>> = {};
  const keyOf = (texts: Readonly<Partial<Record<string, string>>>) =>
    recordKey(
      key,
      key.fields.map((field) => keyPart(texts[field] ?? '', options)),
    );
  return ({ rowNo, cells }) => {
    const row: Pick<ReadRow<Own>, 'values' | 'texts' | 'written' | 'issues'> = {
      values: {},
      texts: {},
      written: {},
      issues: [],
    };
    for (const { field, index, column, parse, doubt } of mapped) {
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
        if (filled !== undefined) {
          row.values[id] = row.texts[id] = filled;
          row.issues.push({ rowNo, field: id, column, value: '', error: FROM_ABOVE, level: 'warning', asks: true });
        } else if (options.emptyClears && !isKey) row.values[id] = CLEAR;
        continue;
      }
      row.written[id] = text;
      const read = parseCell(adapter, field, cell, context, parse);
      if (!read.ok) {
        tell('error', read.error);
        continue;
      }
      if (read.warn) tell('warning', read.warn);
      const warning = adapter.warn?.(id, read.value, context);
      if (warning) tell('warning', warning, read.text);
      if (doubt) row.issues.push({ rowNo, field: id, column, value: '', error: doubt, level: 'warning', asks: true });
      const { joins } = field;
      if (joins) {
        row.values[joins] = row.texts[joins] = [row.texts[joins], read.text].filter(Boolean).join(' ');
        continue;
      }
      row.values[id] = read.value;
      row.texts[id] = read.text;
      if (isKey) above[id] = read.text;
    }
    Object.assign(row.values, aside?.(cells));
    const whole = adapter.whole?.(row.texts);
    const keyText = key.fields.flatMap((field) => row.texts[field] || []).join(' / ');
    return { rowNo, ...row, key: keyOf(row.texts), whole: whole ? keyOf(whole) : null, keyText };
  };
}

// The rows of a table as values for the fields of a record.
import type { Bilingual } from '#model/language.ts';
import type { CellValue } from '#model/workbook.ts';
import { CLEAR, type ImportAdapter, type ImportKey, type RowValue } from './adapter.ts';
import { cellText, isExcelError, isPlaceholder } from './cells/cellText.ts';
import { DEFAULT_PARSE, type ParseOptions, type ParseResult, parseByType } from './cells/parse.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ImportIssue, ImportOptions } from './plan.ts';
import { type RecordKey, recordKey } from './recordIndex.ts';
import { columnOf, type ParsedRow, type ParsedTable } from './table.ts';

const EXCEL_ERR: Bilingual = { tr: 'Excel hata değeri; boş sayıldı', en: 'Excel error value; treated as empty' };

export function parseCell<Item extends object, Context, Own = never>(
  adapter: Pick<ImportAdapter<Item, Context, Own>, 'parse'>,
  field: ImportField,
  cell: CellValue,
  context: Context,
  options: ParseOptions = DEFAULT_PARSE,
): ParseResult<RowValue<Own>> {
  // The adapter goes first; where it has no parser or returns nothing for this field, the type of
  // the field decides.
  return adapter.parse?.(field, cell, context, options) ?? parseByType(field.type, cell, options);
}

/** What holds for a whole plan. */
export interface Terms<Context> {
  key: ImportKey;
  options: ImportOptions;
  context: Context;
  mapped: readonly MappedField[];
}

export interface ReadRow<Own> extends ParsedRow {
  /**
   * A field that is absent here is left as it is, while one that holds CLEAR is to be emptied.
   */
  values: Partial<Record<string, RowValue<Own>>>;
  /** What is read in its cells, as texts. */
  texts: Partial<Record<string, string>>;
  /**
   * Null when a field of the key that is not relaxed is empty.
   */
  key: RecordKey | null;
  /** The key of the record that the row repairs. */
  repairOf: RecordKey | null;
  /** The key in people's writing. */
  keyText: string;
  issues: ImportIssue[];
}

/** A field with its column. */
export interface MappedField {
  field: ImportField;
  /**
   * Its place among the cells of a row.
   */
  index: number;
  /** The column's name. */
  column: string;
  /** By what its cells are read. */
  parse: ParseOptions;
}

/** In the order of the fields. */
export function mappedFieldsOf(
  fields: readonly ImportField[],
  table: ParsedTable,
  mapping: ColumnMapping,
  parse: ParseOptions,
): MappedField[] {
  return fields.flatMap((field) => {
    const index = mapping[field.key];
    // Compared with undefined because column 0 is a valid one. A field without a column is left
    // out altogether, so its values are never touched.
    if (index === undefined) return [];
    const column = table.columns.find((one) => one.index === index)?.name ?? String(index);
    // Each field gets parse options of its own, as they carry its column.
    const terms = { ...parse, column: columnOf(table, index) };
    return [{ field, index, column, parse: terms }];
  });
}

/** Reads one row after the other: a cell can hold what stands above it. */
export function rowReader<Item extends object, Context, Own>(
  adapter: ImportAdapter<Item, Context, Own>,
  { key, options, context, mapped }: Terms<Context>,
): (row: ParsedRow) => ReadRow<Own> {
  // Outlives the single row, so a reader belongs to one table and has to get its rows from top to
  // bottom. It holds the last text read for each field of the key.
  const above: Partial<Record<string, string>> = {};
  const keyOf = (texts: Readonly<Partial<Record<string, string>>>) =>
    recordKey(key, (field) => texts[field] ?? '', options);
  const isKey = new Set(key.fields);
  return ({ rowNo, cells }) => {
    const row: Pick<ReadRow<Own>, 'values' | 'texts' | 'issues'> = { values: {}, texts: {}, issues: [] };
    const tell = ({ field, column }: MappedField, level: ImportIssue['level'], error: Bilingual, value: string) =>
      row.issues.push({ rowNo, field: field.key, column, value, error, level });
    for (const one of mapped) {
      const { field, index, parse } = one;
      const id = field.key;
      const cell = cells[index];
      const text = cellText(cell);
      const isError = isExcelError(cell);
      if (isError) tell(one, 'warning', EXCEL_ERR, text);
      // Error values and placeholders count as empty. Filling down goes first: with it on, the
      // rows L1;5 and ;6 give L1/5 and L1/6. Otherwise the field may be cleared, but not one of
      // the key, since that would take away what identifies the record.
      if (isError || text === '' || isPlaceholder(text)) {
        // Other fields are never filled, as only those of the key are remembered in above.
        const filled = options.fillDownKeys ? above[id] : undefined;
        if (filled !== undefined) row.values[id] = row.texts[id] = filled;
        else if (options.emptyClears && !isKey.has(id)) row.values[id] = CLEAR;
        continue;
      }
      const read = parseCell(adapter, field, cell, context, parse);
      // Leaves neither a value nor a text, so a key field that can't be read counts as empty in
      // the key. The other cells of the row are still read.
      if (!read.ok) {
        tell(one, 'error', read.error, text);
        continue;
      }
      if (read.warn) tell(one, 'warning', read.warn, text);
      const warning = adapter.warn?.(id, read.value, context);
      if (warning) tell(one, 'warning', warning, read.text);
      const { joins } = field;
      // The text is added to that of another field, parted by a blank, and the field itself gets
      // no value. The parts follow the order of the adapter's fields, not that of the columns.
      if (joins) {
        row.values[joins] = row.texts[joins] = [row.texts[joins], read.text].filter(Boolean).join(' ');
        continue;
      }
      row.values[id] = read.value;
      row.texts[id] = read.text;
      if (isKey.has(id)) above[id] = read.text;
    }
    // Empty parts are left out: a row with line L1 and no number is told as "L1", a full one as
    // "L1 / 5".
    const keyText = key.fields.flatMap((field) => row.texts[field] || []).join(' / ');
    // Works on the texts of the whole row, so it has to wait until its cells are read, filled down
    // and joined. Its answer goes through keyOf like the row's own key, which makes the two
    // comparable.
    const repairOf = adapter.repairOf?.(row.texts);
    return {
      ...{ rowNo, cells, ...row, keyText },
      key: keyOf(row.texts),
      repairOf: repairOf ? keyOf(repairOf) : null,
    };
  };
}

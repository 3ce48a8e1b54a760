// What an import needs to know of a list of records. Weld log and welders tell it in folders of their own.
import type { Bilingual } from '#model/language.ts';
import type { CellValue, KnownColumn } from '#model/workbook.ts';
import type { ParseOptions, ParseResult } from './cells/parse.ts';
import type { ImportField } from './headers/importField.ts';
import type { ColumnMapping } from './mapping.ts';
import type { ParsedTable } from './table.ts';

/** In place of a value: the field is to be emptied. */
export const CLEAR = '';

/** `Own` is what an adapter reads beside texts and numbers. */
export type RowValue<Own = never> = string | number | Own;
/** The values by the keys of the fields; what the row doesn't say is absent. */
export type RowValues<Own = never> = Readonly<Partial<Record<string, RowValue<Own>>>>;

export interface ImportKey {
  id: string;
  label: Bilingual;
  /** The fields that together tell which record is meant. */
  fields: readonly string[];
  /** The key fields that may be empty on either side. */
  relaxed?: readonly string[];
  /** Where a list has a column for this field, records would be taken for others without it. */
  unless?: string;
}

/** No member may fail, or change what it is given. */
export interface ImportAdapter<Item extends object, Context, Own = never> {
  /** Mappings are kept under it. */
  id: string;
  title: Bilingual;
  noun: { one: Bilingual; many: Bilingual };
  /** A constant: what their names say is worked out once. */
  fields: readonly ImportField[];
  /** Columns of its own workbooks that are never read back. A column with such a header fills no field. */
  exportOnly?: readonly Pick<KnownColumn, 'label'>[];
  /** Has the last word on a proposed mapping, where other columns tell what one is. */
  settled?(mapping: ColumnMapping, table: ParsedTable): ColumnMapping;
  /** The first is proposed. */
  keys: readonly [ImportKey, ...ImportKey[]];
  recordId(record: Item): string;
  /** The value of a key field, as the record has it. */
  keyText(record: Item, field: string): string;
  /** Without an answer a cell is read by the type of its field. */
  parse?(
    field: ImportField,
    cell: CellValue,
    context: Context,
    options: ParseOptions,
  ): ParseResult<RowValue<Own>> | undefined;
  warn?(field: string, value: RowValue<Own>, context: Context): Bilingual | undefined;
  /** The texts of the record that the row repairs: "12 R1" is a repair of 12. */
  repairOf?(texts: Readonly<Partial<Record<string, string>>>): Readonly<Partial<Record<string, string>>> | undefined;
  /** Whether all rows of a record should agree on it. Where they don't, the preview tells. */
  isSingle?(field: string): boolean;
  /** The records that a row may mean, where those with its key are not all of them, or there is none. */
  meant?(texts: Readonly<Partial<Record<string, string>>>, found: readonly Item[]): readonly Item[];
  /** Made anew for each plan, with the records as they are before it. */
  guard?(records: readonly Item[]): RecordGuard<Item, Own>;
  /** Its values are never `CLEAR`. */
  create(values: RowValues<Own>, context: Context): Item;
  /** Answers the very record when nothing is different. It keeps its id. */
  update(record: Item, values: RowValues<Own>, context: Context, key: ImportKey): Item;
  /** Links values that depend on other rows, or name other records of the list. Asked for when all rows have theirs. */
  linker?(records: readonly Item[], context: Context, rows: readonly AppliedRow<Own>[]): RecordLinker<Item, Own>;
  /** The context in which the records are shown as they are after the import. */
  contextAfter?(records: readonly Item[], context: Context): Context;
  /** The value in people's writing, in the context's language. */
  show(record: Item, field: string, context: Context): string;
  describe(record: Item): string;
}

/** Looks at the values of a row beside those of other records and rows. */
export interface RecordGuard<Item, Own = never> {
  /** Why a row must not bring this value. `match` is the record that the row will change. */
  refusal(field: string, value: RowValue<Own>, match: Item | undefined): Bilingual | undefined;
  /** A row has made this record, or put it in the place of `before`. */
  took(record: Item, before: Item | undefined): void;
}

export interface AppliedRow<Own = never> {
  /** The place of its record in the list. */
  place: number;
  values: RowValues<Own>;
  /** The fields whose cells say something that nobody could read. */
  unread: readonly string[];
  /** Rows of this list have made the record. */
  isNew: boolean;
}

export interface Told {
  field: string;
  error: Bilingual;
}

/**
 * The record of a row with its links. A value that names none leaves its link as it was, and is told, and so is what a new
 * record says although its row doesn't.
 */
export type RecordLinker<Item, Own = never> = (
  record: Item,
  row: AppliedRow<Own>,
) => { record: Item; unknown?: readonly Told[]; assumed?: readonly Told[] };

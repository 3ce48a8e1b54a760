// A copy of a list of records, as the rows of a table change it one after the other.
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import { type AppliedRow, CLEAR, type ImportAdapter, type RecordGuard, type RowValues } from './adapter.ts';
import { cellText } from './cells/cellText.ts';
import type { FieldChange, ImportIssue, ImportItem, SkippedRow } from './plan.ts';
import type { ReadRow, Terms } from './readRows.ts';
import { RecordIndex, type RecordKey, recordKey } from './recordIndex.ts';

/** A record that rows have made or changed. */
interface Draft<Item> {
  rows: number[];
  before?: Item;
  after: Item;
}

const otherwise = (rowNo: number): Bilingual => ({
  tr: `aynı kayıt ${rowNo}. satırda başka değerle geçiyor; o alınır`,
  en: `row ${rowNo} of the same record has another value; that one is taken`,
});

interface Applied<Own> extends AppliedRow<Own> {
  row: ReadRow<Own>;
}

export class WorkingRecords<Item extends object, Context, Own> {
  readonly skipped: SkippedRow[] = [];
  readonly issues: ImportIssue[] = [];
  /** The drafts by their places in the list. */
  readonly drafts = new Map<number, Draft<Item>>();
  readonly applied: Applied<Own>[] = [];
  readonly #adapter: ImportAdapter<Item, Context, Own>;
  readonly #terms: Terms<Context>;
  readonly #records: Item[];
  readonly #index = new RecordIndex();
  readonly #guard: RecordGuard<Item, Own> | undefined;
  /** The rows of each record, by its place. */
  readonly #rows = new Map<number, ReadRow<Own>[]>();
  /** The places of the records by their ids. */
  readonly #places = new Map<string, number>();
  #after: Context | undefined;

  constructor(adapter: ImportAdapter<Item, Context, Own>, records: readonly Item[], terms: Terms<Context>) {
    this.#adapter = adapter;
    this.#terms = terms;
    this.#records = [...records];
    this.#guard = adapter.guard?.(records);
  }

  /** Lists a record under its key. */
  index(place: number): void {
    const { key, options } = this.#terms;
    const record = this.#records[place] as Item;
    this.#index.put(
      place,
      recordKey(key, (field) => this.#adapter.keyText(record, field), options),
    );
    this.#places.set(this.#adapter.recordId(record), place);
  }

  has(key: RecordKey): boolean {
    return this.#index.has(key);
  }

  /** The places of the records that the row may mean. */
  #find({ key, texts }: ReadRow<Own>): readonly number[] {
    const found = key ? this.#index.find(key) : [];
    if (!key || !this.#adapter.meant) return found;
    const meant = this.#adapter.meant(
      texts,
      found.map((place) => this.#records[place] as Item),
    );
    return meant.flatMap((record) => this.#places.get(this.#adapter.recordId(record)) ?? []);
  }

  take(row: ReadRow<Own>, isDropped: boolean, isRepair: boolean): void {
    const [place = this.#records.length, other] = this.#find(row);
    if (!row.key) {
      this.#skip(row, 'emptyKey');
      const { fields } = this.#terms.key;
      this.issues.push(...row.issues.filter(({ field, level }) => level === 'error' && fields.includes(field)));
    } else if (isDropped) this.#skip(row, 'duplicate');
    else if (other !== undefined) this.#skip(row, 'ambiguous');
    else if (place === this.#records.length && isRepair) this.#skip(row, 'repair');
    else {
      this.issues.push(...row.issues);
      this.#apply(row, place);
    }
  }

  #skip({ rowNo, keyText }: ReadRow<Own>, reason: SkippedRow['reason']): void {
    this.skipped.push({ rowNo, key: keyText, reason });
  }

  #apply(row: ReadRow<Own>, place: number): void {
    const { key, context, options } = this.#terms;
    const match = this.#records[place];
    const values = this.#allowed(row, match);
    const record = match
      ? this.#adapter.update(match, values, context, key)
      : this.#adapter.create(options.emptyClears ? withoutClear(values) : values, context);
    const draft = this.drafts.get(place) ?? { rows: [], ...(match && { before: match }), after: record };
    draft.rows.push(row.rowNo);
    this.drafts.set(place, draft);
    const unread = row.issues.filter(({ level }) => level === 'error').map(({ field }) => field);
    this.applied.push({ place, row, values, unread, isNew: !draft.before });
    this.#put(place, record);
    this.#compare(row, place, record);
  }

  /** Tells of what a later row of the same record has replaced. Films stay beside each other. */
  #compare(row: ReadRow<Own>, place: number, record: Item): void {
    const earlier = this.#rows.get(place);
    if (!earlier) {
      this.#rows.set(place, [row]);
      return;
    }
    for (const [field, text = ''] of Object.entries(row.texts)) {
      if (!this.#adapter.isSingle?.(field) || this.#terms.key.fields.includes(field)) continue;
      const before = earlier.findLast(({ texts }) => texts[field] !== undefined);
      const said = fold(before?.texts[field] ?? '');
      const left = this.#adapter.show(record, field, this.#terms.context).split(', ');
      if (before && said !== fold(text) && !left.some((one) => fold(one) === said))
        this.#tell(before, field, otherwise(row.rowNo), 'warning');
    }
    earlier.push(row);
  }

  #put(place: number, record: Item): void {
    const before = this.#records[place];
    if (record === before) return;
    this.#records[place] = record;
    const draft = this.drafts.get(place);
    if (draft) draft.after = record;
    this.#guard?.took(record, before);
    this.index(place);
  }

  /** What no other record forbids. */
  #allowed(row: ReadRow<Own>, match: Item | undefined): RowValues<Own> {
    if (!this.#guard) return row.values;
    const values = { ...row.values };
    for (const [field, value] of Object.entries(values)) {
      if (value === undefined || value === CLEAR) continue;
      const error = this.#guard.refusal(field, value, match);
      if (!error) continue;
      this.#tell(row, field, error, 'error');
      delete values[field];
    }
    return values;
  }

  #tell({ rowNo, cells }: ReadRow<Own>, field: string, error: Bilingual, level: ImportIssue['level']): void {
    const { column = '', index = -1 } = this.#terms.mapped.find((mapped) => mapped.field.key === field) ?? {};
    this.issues.push({ rowNo, field, column, value: cellText(cells[index]), error, level });
  }

  /** Links the record of a row to others, once all exist. */
  linker(): (applied: Applied<Own>) => void {
    const link = this.#adapter.linker?.(this.#records, this.#terms.context, this.applied);
    return (applied) => {
      const { place, row } = applied;
      const linked = link?.(this.#records[place] as Item, applied);
      if (!linked) return;
      this.#put(place, linked.record);
      for (const { field, error } of linked.unknown ?? []) this.#tell(row, field, error, 'error');
      const { rowNo } = row;
      for (const { field, error } of linked.assumed ?? [])
        this.issues.push({ rowNo, field, column: '', value: '', error, level: 'warning' });
    };
  }

  item(draft: Draft<Item>, shown: readonly ShownField[]): ImportItem<Item> {
    const { before, after, rows } = draft;
    const changes = before === after ? [] : this.#changes(draft, shown);
    const kind = !before ? 'add' : changes.length > 0 ? 'update' : 'same';
    const { recordId, describe } = this.#adapter;
    return { kind, id: recordId(after), rows, ...(before && { before }), after, changes, label: describe(after) };
  }

  #changes({ before, after }: Draft<Item>, shown: readonly ShownField[]): FieldChange[] {
    const { context } = this.#terms;
    this.#after ??= this.#adapter.contextAfter?.(this.#records, context) ?? context;
    const text = (record: Item | undefined, field: string, context: Context) =>
      record ? this.#adapter.show(record, field, context) : '';
    return shown.flatMap(({ id, label }) => {
      const was = text(before, id, context);
      const is = text(after, id, this.#after as Context);
      return was === is ? [] : { field: id, label, before: was, after: is };
    });
  }
}

interface ShownField {
  id: string;
  label: Bilingual;
}

const withoutClear = <Own>(values: RowValues<Own>): RowValues<Own> =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== CLEAR));

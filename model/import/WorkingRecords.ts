// A copy of a list of records, as the rows of a table change it one after the other.
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import { type AppliedRow, CLEAR, type ImportAdapter, type RecordGuard, type RowValues } from './adapter.ts';
import { cellText } from './cells/cellText.ts';
import type { FieldChange, ImportIssue, ImportItem, SkippedRow } from './plan.ts';
import type { ReadRow, Terms } from './readRows.ts';
import { keyPart, RecordIndex, type RecordKey, recordKey } from './recordIndex.ts';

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

const OF_REPAIR: Bilingual = {
  tr: 'tamir numarası: sonuç, kayıttaki kaynağa yazılır',
  en: 'the number of a repair: the result goes to the weld in the log',
};

const LEFT_OUT: Bilingual = {
  tr: 'boş olan satırlar alınmadı; üstteki kayda aitlerse “Boş anahtarı üstten doldur”u işaretleyin',
  en: 'rows without it are left out; if they belong to the record above, tick “Fill empty key from above”',
};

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
  /** The records of before the import, by their numbers without zeros and dashes. */
  readonly #plainIndex = new RecordIndex();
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

  /** Lists a record of before the import under its keys. */
  index(place: number): void {
    const { numberField } = this.#adapter;
    this.#list(place);
    if (numberField) this.#plainIndex.put(place, this.#keyAt(place, numberField));
  }

  #list(place: number): void {
    this.#index.put(place, this.#keyAt(place));
    this.#places.set(this.#adapter.recordId(this.#records[place] as Item), place);
  }

  #keyAt(place: number, plain?: string): RecordKey | null {
    const { key, options } = this.#terms;
    const record = this.#records[place] as Item;
    return recordKey(key, (field) => this.#adapter.keyText(record, field), options, plain);
  }

  /** The numbers of the records that a row may mean, where none has the number as the row writes it. */
  numbersLike(texts: ReadRow<Own>['texts']): readonly string[] {
    const { numberField, keyText } = this.#adapter;
    const { key, options } = this.#terms;
    const textOf = (field: string) => texts[field] ?? '';
    const exact = numberField && recordKey(key, textOf, options);
    if (!exact || this.#index.find(exact).length > 0) return [];
    const plain = recordKey(key, textOf, options, numberField);
    const numbers = (plain ? this.#plainIndex.find(plain) : []).map((place) =>
      keyText(this.#records[place] as Item, numberField),
    );
    return [...new Map(numbers.map((no) => [keyPart(no, options), no])).values()];
  }

  has(key: RecordKey): boolean {
    return this.#index.has(key);
  }

  /** The place of the record that has waited for what the row tells of its repair. */
  #repairedBy({ repairOf, texts }: ReadRow<Own>): number | undefined {
    const [place, other] = repairOf ? this.#index.find(repairOf) : [];
    const record =
      place !== undefined && other === undefined && (this.drafts.get(place)?.before ?? this.#records[place]);
    return record && this.#adapter.awaitsRepair?.(record, texts) ? place : undefined;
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

  /** Whether two rows with the same key hardly tell of the same record. */
  contradict(row: ReadRow<Own>, told: RowValues<Own>): boolean {
    const [place = -1] = this.#find(row);
    return this.#adapter.contradict?.(told, row.values, this.#records[place], this.#terms.context) ?? false;
  }

  /** `alike` are all rows with the key of this one. */
  take(row: ReadRow<Own>, isDropped: boolean, isRepair: boolean, alike: readonly ReadRow<Own>[] = []): void {
    const [found, other] = this.#find(row);
    const place = found === undefined && isRepair ? this.#repairedBy(row) : found;
    if (!row.key) {
      this.#skip(row, 'emptyKey');
      const { key, options } = this.#terms;
      const unread = row.issues.filter(({ field, level }) => level === 'error' && key.fields.includes(field));
      this.issues.push(...unread);
      // What a record may have several of, as films, often stands in rows that go on with the one above.
      const mayGoOn = Object.keys(row.values).some((field) => this.#adapter.isSingle?.(field) === false);
      const empty = key.fields.find((field) => !key.relaxed?.includes(field) && row.texts[field] === undefined);
      if (mayGoOn && empty && unread.length === 0 && !options.fillDownKeys)
        this.#tell(row, empty, LEFT_OUT, 'warning', true);
    } else if (isDropped)
      this.#skip(row, this.#terms.options.duplicates === 'agreeing' ? 'contradictory' : 'duplicate');
    else if (other !== undefined || row.isUnclear) this.#skip(row, 'ambiguous');
    else if (place === undefined && isRepair) this.#skip(row, 'repair');
    else {
      this.issues.push(...row.issues);
      if (place !== found) this.#tell(row, this.#adapter.numberField ?? '', OF_REPAIR, 'warning');
      const earlier = alike.length > 1 ? alike.slice(0, alike.indexOf(row)) : undefined;
      this.#apply(row, place ?? this.#records.length, earlier);
    }
  }

  #skip({ rowNo, keyText }: ReadRow<Own>, reason: SkippedRow['reason']): void {
    this.skipped.push({ rowNo, key: keyText, reason });
  }

  #apply(row: ReadRow<Own>, place: number, earlier: readonly ReadRow<Own>[] | undefined): void {
    const { key, context, options } = this.#terms;
    const match = this.#records[place];
    const values = this.#allowed(row, match);
    const record = match
      ? this.#adapter.update(match, values, context, key, earlier)
      : this.#adapter.create(options.emptyClears ? withoutClear(values) : values, context);
    const draft = this.drafts.get(place) ?? { rows: [], ...(match && { before: match }), after: record };
    draft.rows.push(row.rowNo);
    this.drafts.set(place, draft);
    const unread = row.issues.filter(({ level }) => level === 'error').map(({ field }) => field);
    this.applied.push({ place, row, values, unread, isNew: !draft.before });
    this.#put(place, record);
    this.#compare(row, place);
  }

  /** Tells of what a later row of the same record has replaced. */
  #compare(row: ReadRow<Own>, place: number): void {
    const earlier = this.#rows.get(place);
    if (!earlier) {
      this.#rows.set(place, [row]);
      return;
    }
    for (const [field, text = ''] of Object.entries(row.texts)) {
      if (!this.#adapter.isSingle?.(field) || this.#terms.key.fields.includes(field)) continue;
      const before = earlier.findLast(({ texts }) => texts[field] !== undefined);
      if (before && fold(before.texts[field] ?? '') !== fold(text))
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
    this.#list(place);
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

  #tell(
    { rowNo, cells }: ReadRow<Own>,
    field: string,
    error: Bilingual,
    level: ImportIssue['level'],
    asks = false,
  ): void {
    const { column = '', index = -1 } = this.#terms.mapped.find((mapped) => mapped.field.key === field) ?? {};
    this.issues.push({ rowNo, field, column, value: cellText(cells[index]), error, level, ...(asks && { asks }) });
  }

  /** Links the record of a row to others, once all exist. */
  linker(): (applied: Applied<Own>) => void {
    const link = this.#adapter.linker?.(this.#records, this.#terms.context, this.applied);
    return (applied) => {
      const { place, row } = applied;
      const linked = link?.(this.#records[place] as Item, applied);
      if (!linked) return;
      this.#put(place, linked.record);
      for (const { field, error, asks } of linked.unknown ?? []) this.#tell(row, field, error, 'error', asks);
      const { rowNo } = row;
      for (const { field, error } of linked.assumed ?? [])
        this.issues.push({ rowNo, field, column: '', value: '', error, level: 'warning', asks: true });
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

// Works out what an import does, on a copy of the list of records.
import type { ImportAdapter, ImportKey } from './adapter.ts';
import { cellText } from './cells/cellText.ts';
import { DEFAULT_PARSE } from './cells/parse.ts';
import { type ColumnMapping, isOwnList } from './mapping.ts';
import { DEFAULT_PLAN, type ImportOptions, type ImportPlan, type SkippedRow } from './plan.ts';
import { mappedFieldsOf, type ReadRow, rowReader } from './readRows.ts';
import type { ParsedRow, ParsedTable } from './table.ts';
import { WorkingRecords } from './WorkingRecords.ts';

export interface PlanInput<Item extends object, Context, Own = never> {
  adapter: ImportAdapter<Item, Context, Own>;
  records: readonly Item[];
  table: ParsedTable;
  mapping: ColumnMapping;
  /**
   * Has to be the id of one of the adapter's keys; planImport throws for any other.
   */
  keyId: string;
  context: Context;
  options?: Partial<ImportOptions>;
}

/** Pauses after every few rows, for `unhurried`; `atOnce` runs it without a pause. */
export function* planImport<Item extends object, Context, Own = never>(
  input: PlanInput<Item, Context, Own>,
): Generator<void, ImportPlan<Item>> {
  const { adapter, records, table, mapping, keyId, context } = input;
  // The parse options are merged on their own, because a spread is shallow: a caller who sets one
  // of them would otherwise lose the defaults of the rest.
  const options = { ...DEFAULT_PLAN, ...input.options, parse: { ...DEFAULT_PARSE, ...input.options?.parse } };
  const key = adapter.keys.find(({ id }) => id === keyId);
  // Thrown at the first call of next, not when planImport is called, as the body of a generator
  // doesn't run before that.
  if (!key) throw new Error(`unknown key ${keyId}`);

  const isOwn = isOwnList(table, adapter);
  const mapped = mappedFieldsOf(adapter.fields, table, mapping, options.parse);
  const terms = { key, options, context, mapped };
  const working = new WorkingRecords(adapter, records, terms);
  // The existing records are indexed before any row is taken, so that rows can be matched against
  // them.
  yield* eachOf(records, (_, place) => working.index(place));
  // The whole table is read before a row is applied: odd rows and duplicates can only be told with
  // all rows in view.
  const read = yield* eachOf(table.rows, rowReader(adapter, terms));
  const odd = new Set(oddAmong(read, key));
  const rows = read.filter((row) => !odd.has(row));
  yield;
  const groups = duplicatesIn(rows);
  yield;
  // Dropped rows are still handed to take below, with a flag.
  const dropped = new Set(groups.flatMap((group) => droppedOf(group, options.duplicates)));
  const known = new Set(rows.map((row) => row.key?.exact));
  // What the log itself has written has its welds as they are.
  const isRepair = ({ repairOf }: ReadRow<Own>) =>
    !isOwn && repairOf !== null && (known.has(repairOf.exact) || working.has(repairOf));
  yield* eachOf(rows, (row) => working.take(row, dropped.has(row), isRepair(row)));
  // Links come last, when the rows have been taken, so a row may refer to a record that another
  // row adds.
  yield* eachOf(working.applied, working.linker());

  const fields = mapped.map(({ field }) => field);
  // The fields of the key come first, then the mapped ones, each followed by those it fills; the
  // set keeps a field from being listed twice.
  const shown = [...new Set([...key.fields, ...fields.flatMap(({ key, fills = [] }) => [key, ...fills])])].map(
    (id) => ({ id, label: adapter.fields.find((field) => field.key === id)?.label ?? { tr: id, en: id } }),
  );
  const items = yield* eachOf([...working.drafts.values()], (draft) => working.item(draft, shown));
  const count = (kind: string) => items.filter((item) => item.kind === kind).length;
  // The records are passed on as the same array, not a copy, because applyPlan refuses any other.
  return {
    records,
    keyId,
    items,
    added: count('add'),
    updated: count('update'),
    unchanged: count('same'),
    skipped: [
      ...table.apart.map(noRecord),
      ...[...odd].map(({ rowNo, keyText }) => ({ rowNo, key: keyText, reason: 'noRecord' as const })),
      ...working.skipped,
    ].sort((a, b) => a.rowNo - b.rowNo),
    issues: working.issues.sort((a, b) => a.rowNo - b.rowNo),
    duplicates: groups.map((group) => ({ key: group[0]?.keyText ?? '', rows: group.map(({ rowNo }) => rowNo) })),
    fields: fields.map((field) => field.key),
    options,
  };
}

const MOST = 0.6;

/** "Coupon" among the numbers of welds is none of them. */
function oddAmong<Own>(rows: readonly ReadRow<Own>[], { fields, relaxed = [] }: ImportKey): ReadRow<Own>[] {
  // A field of the key counts as numbered when at least three of its texts, and at least 60
  // percent of them, have a digit. With W1, W2, W3 and Coupon that is 3 of 4, so Coupon stands
  // out; with only W1 and W2 beside it, nothing is judged. Relaxed fields are left out.
  const numbered = fields.filter((field) => {
    const texts = rows.flatMap(({ texts }) => texts[field] || []);
    const numbers = texts.filter((text) => /\d/.test(text)).length;
    return !relaxed.includes(field) && numbers > 2 && numbers >= MOST * texts.length;
  });
  // Takes four letters in a row and no digit, so short marks such as "A" or "W-B" pass as numbers.
  // An absent text is no word.
  const isWord = (text = '') => !/\d/.test(text) && /\p{L}{4}/u.test(text);
  return rows.filter(({ texts }) => numbered.some((field) => isWord(texts[field])));
}

const noRecord = ({ rowNo, cells }: ParsedRow): SkippedRow => ({
  rowNo,
  key: cells.map(cellText).find(Boolean) ?? '',
  reason: 'noRecord',
});

const STEP = 32; // rows or records

/**
 * Collects the answers in the order of the entries and pauses after each full 32, that is after
 * places 31, 63 and so on.
 */
function* eachOf<Entry, Answer>(
  entries: readonly Entry[],
  work: (entry: Entry, place: number) => Answer,
): Generator<void, Answer[]> {
  const answers: Answer[] = [];
  for (const [place, entry] of entries.entries()) {
    answers.push(work(entry, place));
    if (place % STEP === STEP - 1) yield;
  }
  return answers;
}

/** Rows of one file that mean the same record, as far as the file tells. */
function duplicatesIn<Own>(rows: readonly ReadRow<Own>[]): ReadRow<Own>[][] {
  const groups = Map.groupBy(rows, ({ key }) => key?.exact);
  // Rows without a key all fall under undefined; they are not duplicates of each other.
  groups.delete(undefined);
  return [...groups.values()].filter((group) => group.length > 1);
}

function droppedOf<Own>(
  group: readonly ReadRow<Own>[],
  duplicates: ImportOptions['duplicates'],
): readonly ReadRow<Own>[] {
  // Of rows 2, 3 and 4, "first" drops 3 and 4, "last" drops 2 and 3, "skip" drops all three, and
  // "merge" drops none.
  if (duplicates === 'first') return group.slice(1);
  if (duplicates === 'last') return group.slice(0, -1);
  return duplicates === 'skip' ? group : [];
}

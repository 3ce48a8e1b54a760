// What an import will do to each record, worked out before it does it.
import type { Bilingual } from '#model/language.ts';
import { DEFAULT_PARSE, type ParseOptions } from './cells/parse.ts';

export interface ImportOptions {
  /** What becomes of rows of one file that have the same key. */
  duplicates: 'merge' | 'first' | 'last' | 'skip';
  /** An empty cell empties its field, too. Never one of the key. */
  emptyClears: boolean;
  ignoreLeadingZeros: boolean;
  /** An empty cell of the key holds what stands above it. */
  fillDownKeys: boolean;
  parse: ParseOptions;
}

export const DEFAULT_PLAN: ImportOptions = {
  duplicates: 'merge',
  emptyClears: false,
  ignoreLeadingZeros: false,
  fillDownKeys: false,
  parse: DEFAULT_PARSE,
};

export interface FieldChange {
  field: string;
  label: Bilingual;
  before: string;
  after: string;
}

export interface ImportItem<Item> {
  kind: 'add' | 'update' | 'same';
  id: string;
  /** The numbers of the rows that went into it. */
  rows: readonly number[];
  /** Absent in one that is added. */
  before?: Item;
  after: Item;
  changes: readonly FieldChange[];
  label: string;
}

export interface SkippedRow {
  rowNo: number;
  /** The key in people's writing; of what is no record, its first text. */
  key: string;
  reason: 'noRecord' | 'emptyKey' | 'repair' | 'duplicate' | 'ambiguous';
}

export interface ImportIssue {
  rowNo: number;
  field: string;
  /** The column's name; empty where the list has none for the field. */
  column: string;
  /** Empty where it is about something that the list doesn’t say. */
  value: string;
  error: Bilingual;
  /** With an error the value is not used, and its field stays as it is. */
  level: 'error' | 'warning';
}

export interface DuplicateGroup {
  key: string;
  rows: readonly number[];
}

export interface ImportPlan<Item> {
  /** The records for which it was made; it is applied to no others. */
  records: readonly Item[];
  keyId: string;
  items: readonly ImportItem<Item>[];
  added: number;
  updated: number;
  unchanged: number;
  skipped: readonly SkippedRow[];
  issues: readonly ImportIssue[];
  duplicates: readonly DuplicateGroup[];
  /** The fields that have a column, in the adapter's order. */
  fields: readonly string[];
  options: ImportOptions;
}

/** The new list, or null when these are not the records for which the plan was made. */
export function applyPlan<Item>(records: readonly Item[], plan: ImportPlan<Item>): Item[] | null {
  if (records !== plan.records) return null;
  const changed = new Map<Item, Item>();
  const added: Item[] = [];
  for (const { kind, before, after } of plan.items) {
    if (kind === 'add') added.push(after);
    else if (kind === 'update' && before) changed.set(before, after);
  }
  return [...records.map((record) => changed.get(record) ?? record), ...added];
}

export interface ImportRemark extends Omit<ImportIssue, 'rowNo'> {
  rows: readonly number[];
}

/** What is said of several rows in the same words is said once. */
export function remarksIn({ issues }: Pick<ImportPlan<unknown>, 'issues'>): ImportRemark[] {
  const alike = Map.groupBy(issues, ({ level, column, value, error }) =>
    [level, column, value, error.tr].join('\u0001'),
  );
  return [...alike.values()].flatMap((same) => {
    const [first] = same;
    return first ? [{ ...first, rows: [...new Set(same.map(({ rowNo }) => rowNo))] }] : [];
  });
}

/** "2–40, 45" */
export function rowRanges(rows: readonly number[]): string[] {
  const ranges: [first: number, last: number][] = [];
  for (const row of rows) {
    const range = ranges.at(-1);
    if (range && row === range[1] + 1) range[1] = row;
    else ranges.push([row, row]);
  }
  return ranges.map(([first, last]) => (first === last ? `${first}` : `${first}–${last}`));
}

export const issueErrors = ({ issues }: ImportPlan<unknown>): number =>
  issues.filter(({ level }) => level === 'error').length;

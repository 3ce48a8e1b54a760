// What an import will do to each record, worked out before it does it.
import type { Bilingual } from '#model/language.ts';
import { DEFAULT_PARSE, type ParseOptions } from './cells/parse.ts';

export interface ImportOptions {
  /** What becomes of rows of one file that have the same key. Those that contradict each other may be different records. */
  duplicates: 'agreeing' | 'merge' | 'first' | 'last' | 'skip';
  /** An empty cell empties its field, too. Never one of the key. */
  emptyClears: boolean;
  ignoreLeadingZeros: boolean;
  /** An empty cell of the key holds what stands above it. */
  fillDownKeys: boolean;
  parse: ParseOptions;
}

export const DEFAULT_PLAN: ImportOptions = {
  duplicates: 'agreeing',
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
  /** The key in people's writing. */
  key: string;
  reason: 'emptyKey' | 'duplicate' | 'contradictory' | 'ambiguous';
}

export interface ImportIssue {
  rowNo: number;
  field: string;
  /** The column's name. */
  column: string;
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
  /** Rows that went into a record of an earlier row. */
  repeats: number;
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

export const issueErrors = ({ issues }: ImportPlan<unknown>): number =>
  issues.filter(({ level }) => level === 'error').length;

// What differs between two versions of a record file, as a text. Who has the one gets the other with it: of 20,000 welds
// only those travel that have changed.
import type { Stored } from '#model/read.ts';
import { assemble } from './assemble.ts';
import { changedKeys } from './change.ts';
import { editedText } from './documentText.ts';
import { isPlaceholder } from './placeholders.ts';
import { filterOf } from './rebase.ts';
import { collOf } from './recordKeys.ts';
import { CHILDREN, type SyncKind } from './schema.ts';
import { type RecordSet, split } from './split.ts';

/** The new record under each record key, null for one that has gone. */
export type ChangedRecords = ReadonlyMap<string, Stored | null>;

export function changedText(before: RecordSet, after: RecordSet): string {
  const members = changedKeys(before, after).map((rk) => {
    const record = after.get(rk);
    return `${JSON.stringify(rk)}:${record ? editedText(record, before.get(rk)) : 'null'}`;
  });
  return `{${members.join()}}`;
}

export const readChanged = (text: string): ChangedRecords => new Map(Object.entries(JSON.parse(text)));

/** Records that are new come first: as in any set, none follows the one in which it lies. */
export function withChanged(set: RecordSet, changed: ChangedRecords): RecordSet {
  const next: RecordSet = new Map();
  for (const [rk, record] of changed) if (record && !set.has(rk)) next.set(rk, record);
  for (const [rk, old] of set) {
    const record = changed.get(rk);
    if (record !== null) next.set(rk, record ?? old);
  }
  return next;
}

/** The other version of the whole document. What did not change in it is the very same. */
export function documentWithChanged(kind: SyncKind, document: object, changed: ChangedRecords): Stored | undefined {
  const touched = split(kind, document, filterOf([...changed.keys()]));
  // A record that lies in another field now, as an older version's only tank may, is not found in the document.
  const isMoved = [...changed].some(([rk, record]) => hasNewField(rk, touched.get(rk), record));
  const set = isMoved ? split(kind, document) : touched;
  return assemble(kind, withChanged(set, changed), undefined, [document as Stored]);
}

function hasNewField(rk: string, old: Stored | undefined, record: Stored | null): boolean {
  const formOf = (value: unknown) => isPlaceholder(value) && `${value.$sync} ${'ids' in value}`;
  const names = old && record ? Object.keys(CHILDREN.get(collOf(rk)) ?? {}) : [];
  return names.some((name) => formOf(record?.[name]) && formOf(record?.[name]) !== formOf(old?.[name]));
}

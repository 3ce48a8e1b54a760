// What the people of a test have typed, field by field, with what their screens showed there.
import { isRecord, type Stored } from '#model/read.ts';
import { idListOf } from '#model/sync/idList.ts';
import { isPlaceholder } from '#model/sync/placeholders.ts';
import type { RecordSet } from '#model/sync/split.ts';

export interface Note {
  who: string;
  rk: string;
  /** Empty for the record itself. */
  path: string;
  /** JSON; undefined for nothing. */
  shown: string | undefined;
  typed: string | undefined;
}

/** All that a value holds: JSON by its path in the record. Lists of records are none of it. */
export function leavesAt(value: unknown, path: string, leaves = new Map<string, string>()): Map<string, string> {
  if (value === undefined || isPlaceholder(value)) return leaves;
  const elements = idListOf(value);
  const members = elements
    ? [...elements].map(([id, one]) => [`[${id}]`, one] as const)
    : Object.entries(isRecord(value) ? value : {});
  const isEmpty = members.length === 0 && (elements !== undefined || isRecord(value));
  if (members.length === 0 && !isEmpty) leaves.set(path, JSON.stringify(value));
  for (const [name, member] of members) leavesAt(member, path ? `${path}.${name}` : name, leaves);
  return leaves;
}

function leavesOf(record: Stored | undefined): Map<string, string> {
  if (!record) return new Map();
  const { updatedAt: _, ...typed } = record; // it follows from other edits
  return leavesAt(typed, '').set('', 'there');
}

/** What differs, field by field. */
export function changesBetween(before: RecordSet, after: RecordSet): Omit<Note, 'who'>[] {
  const notes: Omit<Note, 'who'>[] = [];
  for (const rk of new Set([...before.keys(), ...after.keys()])) {
    if (before.get(rk) === after.get(rk)) continue;
    const [old, now] = [leavesOf(before.get(rk)), leavesOf(after.get(rk))];
    for (const path of new Set([...old.keys(), ...now.keys()])) {
      const [shown, typed] = [old.get(path), now.get(path)];
      if (shown !== typed) notes.push({ rk, path, shown, typed });
    }
  }
  return notes;
}

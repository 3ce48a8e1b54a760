import { type Change, changed } from '#model/change.ts';
import { isRecord, type Stored } from '#model/read.ts';

/** The stored entry, with members that only a newer version knows. */
export const storedEntry = (entries: Readonly<Stored>, key: string): Stored => {
  const stored = entries[key];
  return isRecord(stored) ? stored : {};
};

/** Changes many entries of one of the tank's maps, one after the other. The very same map when nothing is different. */
export function editEntries<Entry extends object>(
  entries: Readonly<Stored>,
  changes: Iterable<readonly [key: string, change: Change<Entry>]>,
): Readonly<Stored> {
  const next: Stored = {};
  for (const [key, change] of changes) {
    const entry = storedEntry(key in next ? next : entries, key);
    const edited = changed<Stored>(entry, change as Stored);
    if (edited !== entry) next[key] = edited;
  }
  return Object.keys(next).length > 0 ? { ...entries, ...next } : entries;
}

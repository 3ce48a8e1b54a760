import { useMemo, useState } from 'react';
import { deepEqual } from '#model/deepEqual.ts';

/** Keeps the objects of entries that are as they were, so that only the others are drawn anew. */
export function useKept<Entry extends { id: string }>(entries: readonly Entry[]): readonly Entry[] {
  const [known] = useState<{ last: readonly Entry[] }>(() => ({ last: [] }));
  return useMemo(() => {
    const { last } = known;
    let byId: Map<string, Entry> | undefined; // for those that have another place now: mostly there are none
    const before = (id: string) => {
      byId ??= new Map(last.map((entry) => [entry.id, entry]));
      return byId.get(id);
    };
    known.last = entries.map((entry, at) => {
      const old = last[at]?.id === entry.id ? last[at] : before(entry.id);
      return old && deepEqual(old, entry) ? old : entry;
    });
    return known.last;
  }, [known, entries]);
}

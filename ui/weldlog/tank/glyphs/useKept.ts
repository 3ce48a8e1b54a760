import { useMemo, useState } from 'react';
import { deepEqual } from '../../../../model/deepEqual.ts';

/** Those that are as they were stay the same objects, so that only the others are drawn anew. */
export function useKept<Entry extends { id: string }>(entries: readonly Entry[]): readonly Entry[] {
  const [known] = useState(() => ({ byId: new Map<string, Entry>() }));
  return useMemo(() => {
    const kept = entries.map((entry) => {
      const before = known.byId.get(entry.id);
      return before && deepEqual(before, entry) ? before : entry;
    });
    known.byId = new Map(kept.map((entry) => [entry.id, entry]));
    return kept;
  }, [known, entries]);
}

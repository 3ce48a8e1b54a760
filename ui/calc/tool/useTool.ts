import { useCallback } from 'react';
import { usePersist } from '#ui/page/usePersist.ts';
import type { TakeChange } from '#ui/records/fields/recordField.ts';

/** What stands in a calculator: kept under the key as it was typed. The defaults have a constant id. */
export function useTool<Entries extends { id: string }>(
  key: `vnl.tools.${string}`,
  defaults: Entries,
): [entries: Entries, change: TakeChange<Entries>, reset: () => void] {
  const [entries, update, reset] = usePersist(key, defaults);
  const change = useCallback<TakeChange<Entries>>(
    (patch) => {
      update(patch as Partial<Entries>);
      return true;
    },
    [update],
  );
  return [entries, change, reset];
}

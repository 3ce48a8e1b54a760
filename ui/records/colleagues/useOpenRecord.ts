import { useLayoutEffect, useRef } from 'react';
import { DELETED, isDeletedByColleague, useLan } from '../access/lanStore.ts';
import { fieldName } from './texts.ts';

/** What stands on a record that a colleague has deleted. */
export const GONE = fieldName(DELETED);

/**
 * The open record. When a colleague deletes it, it stays as it was until another one is opened: somebody may be typing.
 * `gone` says so.
 */
export function useOpenRecord<Item>(found: Item | undefined, rk: string): { open: Item | undefined; gone?: string } {
  const last = useRef<{ rk: string; item: Item }>(undefined);
  useLayoutEffect(() => {
    if (found !== undefined) last.current = { rk, item: found };
  });
  const isGone = useLan((state) => found === undefined && isDeletedByColleague(rk, state));
  if (found !== undefined || !isGone || last.current?.rk !== rk) return { open: found };
  return { open: last.current.item, gone: GONE };
}

import { useLayoutEffect, useRef } from 'react';
import { DELETED, isDeletedByColleague, useLan } from '../access/lanStore.ts';
import { fieldName } from './fieldName.ts';

/** What stands on a record that a colleague has deleted. */
export const goneText = (): string => fieldName(DELETED);

/**
 * The open record. When a colleague deletes it, it stays as it was until another one is opened: somebody may be typing.
 * `gone` says so. One that is brought back is announced before it is there, and stays meanwhile, too.
 */
export function useOpenRecord<Item>(found: Item | undefined, rk: string): { open: Item | undefined; gone?: string } {
  const last = useRef<{ rk: string; item: Item; wasGone: boolean }>(undefined);
  const isGone = useLan((state) => found === undefined && isDeletedByColleague(rk, state));
  useLayoutEffect(() => {
    if (found !== undefined) last.current = { rk, item: found, wasGone: false };
    else if (isGone && last.current?.rk === rk) last.current.wasGone = true;
  });
  const kept = last.current?.rk === rk ? last.current : undefined;
  if (found !== undefined || !kept || !(isGone || kept.wasGone)) return { open: found };
  return { open: kept.item, gone: goneText() };
}

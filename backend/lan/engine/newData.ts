// What a change makes of a record that others may have changed meanwhile.
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import { applyChange, mergeChange } from '#model/sync/change.ts';
import { type MergeConflict, memberOf, merge3 } from '#model/sync/merge.ts';
import { isFollowing } from '#model/sync/mergeRules.ts';
import { isPlaceholder } from '#model/sync/placeholders.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { isSplit } from '../accounts/requiredActions.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { StoredRecord } from './Records.ts';

export type NewData =
  /** `isMerged`: others have a part in it. */
  | { d: Stored; isMerged: boolean; overwritten: Overwritten[] }
  | { conflictKind: 'fields' | 'deleted'; conflicts?: MergeConflict[] };

/** What the server had where a user has decided a conflict for the own side. */
export interface Overwritten {
  path: string[];
  server: unknown;
}

type Put = Pick<SyncOp, 'rk' | 'baseRev' | 'set' | 'unset' | 'base' | 'force'>;

export function newData(op: Put, stored: StoredRecord | undefined): NewData {
  const { set = {}, base = {}, force = false } = op;
  if (!stored) return { d: applyChange(undefined, { set, unset: [] }), isMerged: false, overwritten: [] };
  const coll = collOf(op.rk);
  const isPresent = op.baseRev === stored.rev;
  if (stored.del && !isPresent && !force) return { conflictKind: 'deleted' };

  // The lists of split records always merge, and never go: a page has only those that its user may see.
  const isList = (name: string) => {
    const now = memberOf(stored.d, name);
    return isSplit(coll, name, memberOf(set, name)) && (now === undefined || isPlaceholder(now));
  };
  const unset = (op.unset ?? []).filter((name) => !isList(name));
  if (isPresent && !force) {
    const merged = Object.entries(set).map(([name, value]) => {
      const now = memberOf(stored.d, name);
      const isOther = now !== undefined && isList(name);
      return [name, isOther ? merge3(coll, [name], memberOf(base, name), value, now).value : value] as const;
    });
    const values = Object.fromEntries(merged);
    return { d: applyChange(stored.d, { set: values, unset }), isMerged: !deepEqual(values, set), overwritten: [] };
  }

  const { record, conflicts } = mergeChange(coll, stored.d, { set, unset, base }, { preferMine: force });
  // Nobody could decide between two links or two numbers that the pages have written along: the first stays.
  const typed = conflicts.filter(({ path }) => !isFollowing(coll, path) && (path.length > 1 || !isList(path[0] ?? '')));
  if (!force) return typed.length > 0 ? { conflictKind: 'fields', conflicts: typed } : merged(record, []);
  const names = [...Object.keys(set), ...unset].filter((name) => !isList(name));
  const lost = names.filter((name) => !deepEqual(memberOf(stored.d, name), memberOf(record, name)));
  return merged(
    record,
    lost.map((name) => ({ path: [name], server: memberOf(stored.d, name) ?? null })),
  );
}

const merged = (d: Stored, overwritten: Overwritten[]): NewData => ({ d, isMerged: true, overwritten });

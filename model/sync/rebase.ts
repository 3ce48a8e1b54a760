// Carries a change of the record file over onto other versions of it: what a colleague has changed onto the stored undo
// steps, and onto what the user has done meanwhile.
import { deepEqual } from '#model/deepEqual.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { assemble } from './assemble.ts';
import { changedKeys } from './change.ts';
import { localFieldsFor } from './localFields.ts';
import { type MergeOptions, merge3 } from './merge.ts';
import { collOf, lastSeg, parentKeyOf, parseRk, ROOT_KEY, rkOf } from './recordKeys.ts';
import { PARENT_COLL, type SyncKind } from './schema.ts';
import { type RecordFilter, type RecordSet, split, splitVersions } from './split.ts';

export interface RebaseOptions extends MergeOptions {
  /** Without colleagues a changed record does not come into a version from before it was made. */
  isOwn?: boolean;
}

/** Takes over what differs between `current` and `next`. Answers the number of conflicts too. */
export function rebaseSet(
  snapshot: RecordSet,
  current: RecordSet,
  next: RecordSet,
  changed: readonly string[] = changedKeys(current, next),
  options?: RebaseOptions,
): { set: RecordSet; conflicts: number } {
  if (changed.length === 0) return { set: snapshot, conflicts: 0 };
  const set = new Map(snapshot);
  let conflicts = 0;
  for (const rk of changed) {
    const [mine, base, theirs] = [snapshot.get(rk), current.get(rk), next.get(rk)];
    if (deepEqual(mine, base) || (!mine && theirs && !(base && options?.isOwn))) {
      if (theirs) set.set(rk, theirs);
      else set.delete(rk);
    } else if (mine && theirs) {
      const merged = merge3(collOf(rk), [], base, mine, theirs, options);
      conflicts += merged.conflicts.length;
      if (isRecord(merged.value)) set.set(rk, merged.value);
    }
  }
  return { set, conflicts };
}

/**
 * Undefined when no record differs. All that the change leaves alone stays the very same in the versions it is carried
 * onto. A project that only one side still has stays whole, not only with the welds that this side has touched.
 */
export function makeRebaser<File extends object>(kind: SyncKind, current: File, next: File, options?: RebaseOptions) {
  const [before, after] = splitVersions(kind, current, next);
  const changed = changedKeys(before, after);
  if (changed.length === 0) return undefined;
  const touched = filterOf(changed);
  return (version: File): File => {
    const snapshot = split(kind, version, touched);
    const { set } = rebaseSet(snapshot, before, after, changed, options);
    keepAbove(set, changed, [snapshot, after]);
    return (assemble(kind, set, undefined, [version, next] as Stored[]) ?? version) as File;
  };
}

/** One side removed a project and the other changed a weld in it: the weld stays, so the project does. */
function keepAbove(set: RecordSet, changed: readonly string[], sides: readonly RecordSet[]): void {
  for (const rk of changed)
    for (let below = rk; set.has(below); ) {
      const { coll, key } = parseRk(below);
      const above = rkOf(PARENT_COLL.get(coll) ?? '', parentKeyOf(key));
      const record = sides.find((side) => side.has(above))?.get(above);
      if (set.has(above) || !record) break;
      set.set(above, record);
      below = above;
    }
}

/** Whether both sides have changed the same since `base`, or one has deleted what the other has changed. */
export function isContested<File extends object>(kind: SyncKind, base: File, mine: File, theirs: File): boolean {
  const [from, own, other] = splitVersions(kind, base, mine, theirs);
  return changedKeys(from, own).some((rk) => {
    const [old, now, there] = [from.get(rk), own.get(rk), other.get(rk)];
    if (deepEqual(old, there)) return false;
    if (!now || !there) return now !== there;
    const local = localFieldsFor(kind, rk);
    return merge3(collOf(rk), [], old, now, there).conflicts.some(({ path: [name = ''] }) => !local.includes(name));
  });
}

/** The records with these keys, and those above them. */
export function filterOf(keys: readonly string[]): RecordFilter {
  const filter = new Map<string, Set<string>>();
  for (const rk of keys) {
    for (let { key } = parseRk(rk); key !== ROOT_KEY; key = parentKeyOf(key)) {
      const parent = parentKeyOf(key);
      const ids = filter.get(parent) ?? new Set();
      filter.set(parent, ids.add(lastSeg(key)));
    }
  }
  return filter;
}

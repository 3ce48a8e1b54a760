// Three-way merge of records: what two sides have made of a common ancestor.
import { deepEqual } from '#model/deepEqual.ts';
import { isFiniteNumber, isRecord, type Stored } from '#model/read.ts';
import { idListOf } from './idList.ts';
import { mergeIdOrder } from './idOrder.ts';
import { EDIT_TIME, isAtomicPath, isFollowing, isWrittenAlong, rulesOf } from './mergeRules.ts';
import { isPlaceholder, placeholderList } from './placeholders.ts';

export interface MergeConflict {
  /** From the record's top: the names of members, and "[id]" for the elements of a list. */
  path: string[];
  /** A side that has no value there is left out. */
  base?: unknown;
  mine?: unknown;
  theirs?: unknown;
}

export interface MergeResult {
  /** Undefined when nothing is there after the merge. */
  value: unknown;
  conflicts: MergeConflict[];
}

export interface MergeOptions {
  /** Conflicts are decided for mine instead of theirs: all of them, or those about what somebody has typed. */
  preferMine?: boolean | 'typed';
}

/** `mine` is the incoming side, `theirs` the present one. The path is that inside the record: empty for all of it. */
export function merge3(
  coll: string,
  path: readonly string[],
  base: unknown,
  mine: unknown,
  theirs: unknown,
  options: MergeOptions = {},
): MergeResult {
  if (deepEqual(mine, theirs) || deepEqual(base, theirs)) return agreed(mine);
  if (deepEqual(base, mine)) return agreed(theirs);
  if (!isAtomicPath(coll, path)) {
    const below: MergeBelow = (segment, ...sides) => merge3(coll, [...path, segment], ...sides, options);
    const [name = ''] = path;
    const counts = path.length === 1 && rulesOf(coll).maxMap?.includes(name);
    const merged =
      mergeLists(base, mine, theirs) ??
      (path.length === 1 && name === EDIT_TIME ? mergeTimes(mine, theirs) : undefined) ??
      (counts ? mergeCounters(mine, theirs) : undefined) ??
      mergeMembers(base, mine, theirs, below) ??
      mergeElements(base, mine, theirs, below) ??
      mergeNamed(base, mine, theirs, below);
    if (merged) return merged;
  }
  const sides = Object.entries({ base, mine, theirs }).filter(([, value]) => value !== undefined);
  const conflict = { path: [...path], ...Object.fromEntries(sides) };
  const { preferMine = false } = options;
  const isMine = preferMine === 'typed' ? !isFollowing(coll, path) : preferMine;
  return { value: isMine ? mine : theirs, conflicts: [conflict] };
}

const agreed = (value: unknown): MergeResult => ({ value, conflicts: [] });

/** Merges a member or an element of what is being merged. */
type MergeBelow = (segment: string, base: unknown, mine: unknown, theirs: unknown) => MergeResult;

/** The ids or keys of split children. */
function mergeLists(base: unknown, mine: unknown, theirs: unknown): MergeResult | undefined {
  const [from, to] = [placeholderList(mine), placeholderList(theirs)];
  if (!from || !to || !isPlaceholder(mine) || !isPlaceholder(theirs) || mine.$sync !== theirs.$sync) return undefined;
  return agreed({ $sync: mine.$sync, [mine.$sync]: mergeIdOrder(placeholderList(base) ?? [], from, to) });
}

/** Every edit writes its time beside it: the later one stands. */
function mergeTimes(mine: unknown, theirs: unknown): MergeResult | undefined {
  if (typeof mine !== 'string' || typeof theirs !== 'string') return undefined;
  return agreed(mine > theirs ? mine : theirs);
}

/** Numbers that only rise. */
function mergeCounters(mine: unknown, theirs: unknown): MergeResult | undefined {
  if (!isRecord(mine) || !isRecord(theirs)) return undefined;
  const higher = Object.entries(mine).filter(([name, value]) => {
    const other = memberOf(theirs, name);
    return other === undefined || (isFiniteNumber(value) && isFiniteNumber(other) && value > other);
  });
  return agreed({ ...theirs, ...Object.fromEntries(higher) });
}

function mergeMembers(base: unknown, mine: unknown, theirs: unknown, merge: MergeBelow): MergeResult | undefined {
  if (!isRecord(mine) || !isRecord(theirs) || isPlaceholder(mine) || isPlaceholder(theirs)) return undefined;
  if (base !== undefined && !isRecord(base)) return undefined;
  const names = [...new Set([...Object.keys(theirs), ...Object.keys(mine)])];
  const merged = names.map((name) => merge(name, memberOf(base, name), memberOf(mine, name), memberOf(theirs, name)));
  const members = names.map((name, place) => [name, merged[place]?.value]);
  return {
    value: Object.fromEntries(members.filter(([, value]) => value !== undefined)),
    conflicts: merged.flatMap(({ conflicts }) => conflicts),
  };
}

/** Lists whose elements have ids. */
function mergeElements(base: unknown, mine: unknown, theirs: unknown, merge: MergeBelow): MergeResult | undefined {
  const [from, to] = [idListOf(mine), idListOf(theirs)];
  const old = base === undefined ? new Map<string, Stored>() : idListOf(base);
  if (!from || !to || !old) return undefined;
  const merged = (id: string) => merge(`[${id}]`, old.get(id), from.get(id), to.get(id));
  const there = [...to.keys()];
  const order = mergeIdOrder([...old.keys()], [...from.keys()], there);
  // One side removed an element and the other changed it: a conflict, after which it may be there or not.
  const gone: MergeConflict[] = [];
  const held = new Set(order);
  /** Elements that stay although one side removed them, by the element before them in the other side's list. */
  const behind = new Map<string, string>();
  const first: string[] = [];
  const places = new Map(there.map((id, place) => [id, place]));
  for (const id of new Set([...there, ...from.keys()])) {
    if (held.has(id)) continue;
    const { value, conflicts } = merged(id);
    if (value === undefined) {
      gone.push(...conflicts);
      continue;
    }
    const before = there[(places.get(id) ?? 0) - 1];
    if (before !== undefined && held.has(before)) behind.set(before, id);
    else first.push(id);
    held.add(id);
  }
  const elements: MergeResult[] = [];
  for (const start of [...first.reverse(), ...order]) {
    for (let id: string | undefined = start; id !== undefined; id = behind.get(id)) elements.push(merged(id));
  }
  return {
    value: elements.map(({ value }) => value).filter((value) => value !== undefined),
    conflicts: [...elements.flatMap(({ conflicts }) => conflicts), ...gone],
  };
}

/**
 * Lists whose elements have no ids, but can be told apart all the same: two people share the checks of an inspection, ask for
 * films on one seam of a tank, or one takes the time of a test's passes while the other writes their values. A conflict inside is
 * one of the whole list.
 */
function mergeNamed(base: unknown, mine: unknown, theirs: unknown, merge: MergeBelow): MergeResult | undefined {
  const [old, from, to] = [base ?? [], mine, theirs].map(withIds);
  const merged = old && from && to && mergeElements(old, from, to, merge);
  if (!merged || merged.conflicts.length > 0) return undefined;
  return agreed((merged.value as Stored[]).map(({ id: _, ...element }) => element));
}

function withIds(list: unknown): Stored[] | undefined {
  if (!Array.isArray(list)) return undefined;
  const named = list.map((element) => {
    if (!isRecord(element) || 'id' in element) return {};
    const { checkId, key, number } = element;
    // Where a pass comes or goes, others get its number: then none is the same as before.
    return { ...element, id: checkId ?? key ?? (isFiniteNumber(number) ? `${number}/${list.length}` : undefined) };
  });
  return idListOf(named) && named;
}

/** Whether whatever differs between the two was written along with another change. */
export function follows(coll: string, path: string[], before: unknown, after: unknown): boolean {
  if (deepEqual(before, after) || (path.length > 0 && isFollowing(coll, path))) return true;
  const sides = [before, after].filter((side) => side !== undefined);
  if (!sides.every(isRecord)) return false;
  const names = new Set(sides.flatMap((side) => Object.keys(side as Stored)));
  return [...names].every((name) => follows(coll, [...path, name], memberOf(before, name), memberOf(after, name)));
}

/** The fields that differ, without those that were only written along with other changes. */
export const changedFields = (coll: string, before: Stored = {}, after: Stored = {}): string[] =>
  [...new Set([...Object.keys(before), ...Object.keys(after)])].filter(
    (name) => !isWrittenAlong(coll, name) && !follows(coll, [name], memberOf(before, name), memberOf(after, name)),
  );

/** Undefined also for what every object inherits. */
export const memberOf = (node: unknown, name: string): unknown =>
  isRecord(node) && Object.hasOwn(node, name) ? node[name] : undefined;

// Changes of records, as installations exchange them: what differs between two record sets, and how it is taken over.
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import { localFieldsFor } from './localFields.ts';
import { type MergeConflict, type MergeOptions, memberOf, merge3 } from './merge.ts';
import type { SyncKind } from './schema.ts';
import type { RecordSet } from './split.ts';

export interface RecordChange {
  rk: string;
  action: 'put' | 'delete';
  /** The record did not exist before. */
  create: boolean;
  set: Stored;
  /** Names of the members that have gone. */
  unset: string[];
  /** What the changed members were before. */
  base: Stored;
  /** Names of the changed members that did not exist before. */
  baseAbsent: string[];
}

/** Merges a change into the record as it is now. */
export function mergeChange(
  coll: string,
  theirs: Stored,
  { set, unset, base }: Pick<RecordChange, 'set' | 'unset' | 'base'>,
  options?: MergeOptions,
): { record: Stored; conflicts: MergeConflict[] } {
  const names = [...new Set([...Object.keys(set), ...unset])];
  const merged = names.map((name) => {
    const [from, mine, now] = [base, set, theirs].map((side) => memberOf(side, name));
    return merge3(coll, [name], from, mine, now, options);
  });
  const [values, gone] = valuesOf(Object.fromEntries(names.map((name, place) => [name, merged[place]?.value])), names);
  return {
    record: applyChange(theirs, { set: values, unset: gone }),
    conflicts: merged.flatMap(({ conflicts }) => conflicts),
  };
}

export function applyChange(record: Stored | undefined, { set, unset }: Pick<RecordChange, 'set' | 'unset'>): Stored {
  if (unset.length === 0) return { ...record, ...set };
  const gone = new Set(unset);
  const kept = Object.entries(record ?? {}).filter(([name]) => !gone.has(name));
  return { ...Object.fromEntries(kept), ...set };
}

/** Undefined when nothing differs. Without `mine` the record has gone. */
export function diffRecord(
  rk: string,
  base: Stored | undefined,
  mine: Stored | undefined,
  kind?: SyncKind,
): RecordChange | undefined {
  const change: RecordChange = { rk, action: 'put', create: !base, set: {}, unset: [], base: {}, baseAbsent: [] };
  if (!mine) return base && { ...change, action: 'delete' };
  const local = base ? localFieldsFor(kind, rk) : [];
  const names = new Set([...Object.keys(mine), ...Object.keys(base ?? {})]);
  const changed = [...names].filter(
    (name) => !local.includes(name) && !deepEqual(memberOf(mine, name), memberOf(base, name)),
  );
  if (base && changed.length === 0) return undefined;
  const [set, unset] = valuesOf(mine, changed);
  const [before, baseAbsent] = valuesOf(base, changed);
  return { ...change, set, unset, base: before, baseAbsent };
}

/** The members that have a value, and the names of those that have none. */
function valuesOf(record: Stored | undefined, names: string[]): [Stored, string[]] {
  const members = names.map((name) => [name, memberOf(record, name)] as const);
  return [
    Object.fromEntries(members.filter(([, value]) => value !== undefined)),
    members.filter(([, value]) => value === undefined).map(([name]) => name),
  ];
}

/** New records come before the parent whose list names them. */
export function diffSets(base: RecordSet, mine: RecordSet, kind?: SyncKind): RecordChange[] {
  const changed = [...mine].filter(([rk, record]) => base.get(rk) !== record);
  const gone = [...base].filter(([rk]) => !mine.has(rk));
  return [
    ...changed.map(([rk, record]) => diffRecord(rk, base.get(rk), record, kind)),
    ...gone.map(([rk, record]) => diffRecord(rk, record, undefined, kind)),
  ].filter((change) => change !== undefined);
}

/** Keys of the records that are new or other ones in b, then of those that have gone. */
export const changedKeys = (a: RecordSet, b: RecordSet): string[] => [
  ...[...b].filter(([rk, record]) => !deepEqual(a.get(rk), record)).map(([rk]) => rk),
  ...[...a.keys()].filter((rk) => !b.has(rk)),
];

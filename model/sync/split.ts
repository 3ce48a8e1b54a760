// A record file as many small records: every part that the schema names becomes a record under its own key, and its
// parent keeps a placeholder.
import { deepEqual } from '#model/deepEqual.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { uniqueIds } from './idList.ts';
import type { SyncPlaceholder } from './placeholders.ts';
import { childKey, ROOT_KEY, rkOf } from './recordKeys.ts';
import { type ChildSpec, type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';

/** The data of each record by its key, in the order in which they were added. */
export type RecordSet = Map<string, Stored>;

/** The id that an older version's only tank gets. */
export const LEGACY_TANK_ID = 'tank-1';

/** Chosen records: their ids by the key of their parent. */
export type RecordFilter = ReadonlyMap<string, ReadonlySet<string>>;

/** Children come before their parent, so the root is the last. With a filter, the chosen records and the root. */
export function split(kind: SyncKind, document: unknown, only?: RecordFilter): RecordSet {
  const set: RecordSet = new Map();
  if (isRecord(document)) splitNode(SCHEMA[kind], ROOT_KEY, document, set, only);
  return set;
}

export function splitNode(spec: CollectionSpec, key: string, node: Stored, out: RecordSet, only?: RecordFilter): void {
  let record = node; // the very same when nothing in it is split off
  const wanted = only?.get(key);
  for (const name of spec.children ? Object.keys(node) : []) {
    const child = spec.children && Object.hasOwn(spec.children, name) ? spec.children[name] : undefined;
    const split = child && partsOf(child, node[name], node);
    if (!split) continue;
    record = { ...record, [name]: split.placeholder };
    split.ids.forEach((id, place) => {
      const part = only && !wanted?.has(id) ? undefined : split.parts[place];
      if (part) splitNode(child.spec, child.mode === 'one' ? key : childKey(key, id), part, out, only);
    });
  }
  out.set(rkOf(spec.coll, key), record);
}

/**
 * Two versions of a document, without the records that are the very same object in both: of 20,000 welds nearly all are.
 * More versions are split as far as the first two differ.
 */
export function splitVersions<const Versions extends readonly object[]>(
  kind: SyncKind,
  ...versions: Versions
): { [Place in keyof Versions]: RecordSet } {
  const filter = new Map<string, Set<string>>();
  const [one, other] = versions as readonly Stored[];
  addDiffering(SCHEMA[kind], ROOT_KEY, [one, other], filter);
  return versions.map((version) => split(kind, version, filter)) as { [Place in keyof Versions]: RecordSet };
}

function addDiffering(
  { children = {} }: CollectionSpec,
  key: string,
  nodes: readonly (Stored | undefined)[],
  filter: Map<string, Set<string>>,
): void {
  const differing = filter.get(key) ?? new Set();
  filter.set(key, differing);
  for (const [name, child] of Object.entries(children)) {
    const sides = nodes.map((node) =>
      node && Object.hasOwn(node, name) ? partsOf(child, node[name], node) : undefined,
    );
    sides.forEach((side, place) => {
      const find = finderIn(sides[1 - place]);
      side?.ids.forEach((id, at) => {
        const pair = [side.parts[at], find(id, at)];
        if (pair[0] === pair[1] || (place === 1 && pair[1])) return; // the first side has found it
        differing.add(id);
        addDiffering(child.spec, child.mode === 'one' ? key : childKey(key, id), pair, filter);
      });
    });
  }
}

/** Nearly all are at the same place. */
function finderIn({ ids, parts }: Parts = { placeholder: { $sync: 'one' }, ids: [], parts: [] }) {
  let places: Map<string, number> | undefined;
  return (id: string, at: number): Stored | undefined => {
    if (ids[at] === id) return parts[at];
    places ??= new Map(ids.map((known, place) => [known, place]));
    return parts[places.get(id) ?? -1];
  };
}

interface Parts {
  placeholder: SyncPlaceholder;
  ids: readonly string[];
  parts: readonly Stored[];
}

/** Undefined when the value can't be split: then it stays in its parent. */
function partsOf({ mode, of = '' }: ChildSpec, value: unknown, siblings: Stored): Parts | undefined {
  if (mode === 'array') {
    const ids = uniqueIds(value);
    return ids && { placeholder: { $sync: 'ids', ids }, ids, parts: value as Stored[] };
  }
  if (!isRecord(value)) return undefined;
  if (mode === 'map') {
    const [keys, parts] = [Object.keys(value), Object.values(value)];
    return parts.every(isRecord) ? { placeholder: { $sync: 'keys', keys }, ids: keys, parts } : undefined;
  }
  if (mode === 'one') return { placeholder: { $sync: 'one' }, ids: [''], parts: [value] };
  const list = siblings[of];
  if (Array.isArray(list) && uniqueIds(list)) {
    return deepEqual(value, list[0]) ? { placeholder: { $sync: 'mirror' }, ids: [], parts: [] } : undefined;
  }
  const id = typeof value.id === 'string' && value.id !== '' ? value.id : LEGACY_TANK_ID;
  return { placeholder: { $sync: 'mirror', ids: [id] }, ids: [id], parts: [value] };
}

// The way back from records to the record file.
import { isRecord, type Stored } from '#model/read.ts';
import { rememberIds, uniqueIds } from './idList.ts';
import { pickLocal } from './localFields.ts';
import { memberOf } from './merge.ts';
import { isPlaceholder, placeholderList, type SyncPlaceholder } from './placeholders.ts';
import { lastSeg, parentKeyOf, parseRk, ROOT_KEY, rkOf } from './recordKeys.ts';
import { type ChildSpec, type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';
import type { RecordSet } from './split.ts';

/** The keys of the records of each collection under each parent, by "collection|parent's key". */
export type ChildIndex = ReadonlyMap<string, string[]>;

export function childIndex(set: RecordSet): ChildIndex {
  const index = new Map<string, string[]>();
  for (const rk of set.keys()) {
    const { coll, key } = parseRk(rk);
    if (key === ROOT_KEY) continue;
    const family = rkOf(coll, parentKeyOf(key));
    const list = index.get(family);
    if (list) list.push(rk);
    else index.set(family, [rk]);
  }
  return index;
}

/**
 * Undefined without a root record. `local` holds an installation's own values for the local fields of the root. What the
 * set leaves out is taken from the first of the `rest` that has it: other versions of the whole document.
 */
export const assemble = (
  kind: SyncKind,
  set: RecordSet,
  local?: Stored,
  rest?: readonly Stored[],
): Stored | undefined => assembleNode(SCHEMA[kind], ROOT_KEY, set, childIndex(set), local, rest);

export function assembleNode(
  spec: CollectionSpec,
  key: string,
  set: RecordSet,
  index: ChildIndex,
  local?: Stored,
  rest: readonly Stored[] = [],
): Stored | undefined {
  const record = set.get(rkOf(spec.coll, key));
  if (!record || !spec.children) return record;

  /** What a placeholder stands for: the parts that it lists, then those that it doesn't know of. */
  function restored(placeholder: SyncPlaceholder, name: string, { mode, spec }: ChildSpec): unknown {
    const { $sync } = placeholder;
    const listed = placeholderList(placeholder) ?? ($sync === 'mirror' ? placeholder.ids : undefined) ?? [];
    const family = index.get(rkOf(spec.coll, key)) ?? [];
    const keys = $sync === 'one' ? [key] : family.map((rk) => parseRk(rk).key);
    const own = new Map(keys.map((key) => [lastSeg(key), key]));
    const others = rest.map((node) => finder(mode, node[name]));
    const ids: string[] = [];
    const parts: Stored[] = [];
    function take(id: string) {
      const ownKey = own.get(id);
      own.delete(id); // it may be listed twice
      let part: unknown;
      if (ownKey === undefined) for (const find of others) part ??= find(id);
      else part = assembleNode(spec, ownKey, set, index, undefined, others.map((find) => find(id)).filter(isRecord));
      if (!isRecord(part)) return;
      ids.push(id);
      parts.push(part);
    }
    listed.forEach(take);
    for (const id of [...own.keys()].sort()) take(id); // everybody gets the same order

    if ($sync === 'keys') return Object.fromEntries(ids.map((id, place) => [id, parts[place]]));
    if ($sync !== 'ids') return parts[0];
    rememberIds(parts, ids);
    return parts;
  }

  const whole = new Map<string, unknown>(Object.entries(record));
  // The schema names a list before the field that mirrors it.
  for (const [name, child] of Object.entries(spec.children)) {
    const placeholder = record[name];
    if (!isPlaceholder(placeholder)) continue;
    const list = isPlaceholder(record[child.of ?? '']) ? whole.get(child.of ?? '') : undefined;
    whole.set(name, Array.isArray(list) ? list[0] : restored(placeholder, name, child));
  }
  return {
    ...Object.fromEntries([...whole].filter(([, value]) => value !== undefined)),
    ...(local && pickLocal(spec, local)),
  };
}

/** Finds the parts in a field of another version by their ids; quickest when it is asked in their own order. */
function finder(mode: ChildSpec['mode'], value: unknown): (id: string) => unknown {
  if (mode === 'map') return (key) => memberOf(value, key);
  if (mode !== 'array') return () => value;
  const parts = Array.isArray(value) ? value : [];
  const ids = uniqueIds(value) ?? [];
  let next = 0;
  let strays = 0;
  let places: Map<string, number> | undefined;
  function placeOf(id: string): number {
    if (ids[next] === id) return next;
    if (++strays <= FEW) return ids.indexOf(id);
    places ??= new Map(ids.map((known, place) => [known, place]));
    return places.get(id) ?? -1;
  }
  return (id) => {
    const place = placeOf(id);
    if (place >= 0) next = place + 1;
    return parts[place];
  };
}

/** So many searches through a list cost less than an index of it. */
const FEW = 20;

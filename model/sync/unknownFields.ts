// Fields that a newer version has written and this one doesn't know: they must survive a document that this one has
// normalised, while those that the user has removed stay removed.
import { isRecord, type Stored } from '#model/read.ts';
import { idListOf } from './idList.ts';
import { memberOf } from './merge.ts';
import { isPlaceholder } from './placeholders.ts';
import { collOf } from './recordKeys.ts';
import type { RecordSet } from './split.ts';

/** The names of members seen at each place: the collection, then ".name" for an object and ".name[]" for a list in it. */
export type KnownKeys = Map<string, Set<string>>;

/** Adds the names of all members of the records. */
export function knownKeys(set: RecordSet, known: KnownKeys = new Map()): KnownKeys {
  function learn(node: Stored, place: string) {
    const names = known.get(place) ?? new Set();
    known.set(place, names);
    for (const [name, value] of Object.entries(node)) {
      names.add(name);
      if (isRecord(value)) {
        if (!isPlaceholder(value)) learn(value, `${place}.${name}`);
      } else for (const element of idListOf(value)?.values() ?? []) learn(element, `${place}.${name}[]`);
    }
  }
  for (const [rk, record] of set) learn(record, collOf(rk));
  return known;
}

/** Copies back from the base what mine lacks and has never known. The very same set when that is nothing. */
export function graftUnknown(base: RecordSet, mine: RecordSet, known: KnownKeys = knownKeys(mine)): RecordSet {
  function graft(old: Stored, node: Stored, place: string): Stored {
    const lost = Object.entries(old).filter(([name]) => !Object.hasOwn(node, name) && !known.get(place)?.has(name));
    const changed = Object.entries(node).flatMap(([name, value]) => {
      const grafted = graftValue(memberOf(old, name), value, `${place}.${name}`);
      return grafted === value ? [] : [[name, grafted] as const];
    });
    return lost.length + changed.length === 0 ? node : { ...node, ...Object.fromEntries([...changed, ...lost]) };
  }

  function graftValue(old: unknown, value: unknown, place: string): unknown {
    if (isRecord(old) && isRecord(value))
      return isPlaceholder(old) || isPlaceholder(value) ? value : graft(old, value, place);
    const [before, now] = [idListOf(old), idListOf(value)];
    if (!before || !now) return value;
    const elements = [...now].map(([id, element]) => {
      const former = before.get(id);
      return former ? graft(former, element, `${place}[]`) : element;
    });
    return elements.every((element) => now.get(element.id as string) === element) ? value : elements;
  }

  const grafted = [...mine].map(([rk, record]) => {
    const old = base.get(rk);
    return [rk, old && old !== record ? graft(old, record, collOf(rk)) : record] as const;
  });
  return grafted.every(([rk, record]) => mine.get(rk) === record) ? mine : new Map(grafted);
}

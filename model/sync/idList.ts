// Lists whose elements have ids of their own, by which they are told apart and merged.
import { isRecord, type Stored } from '#model/read.ts';

/** Lists are replaced, never changed in place, and every undo step holds its own of perhaps 20,000 records. */
const known = new WeakMap<readonly unknown[], readonly string[] | null>();

/** The elements' ids in order. Undefined when one has none, or two have the same. */
export function uniqueIds(list: unknown): readonly string[] | undefined {
  if (!Array.isArray(list)) return undefined;
  let ids = known.get(list);
  if (ids === undefined) {
    const found = list.map((element) => (isRecord(element) && typeof element.id === 'string' ? element.id : ''));
    ids = new Set(found).size === found.length && !found.includes('') ? found : null;
    known.set(list, ids);
  }
  return ids ?? undefined;
}

/**
 * Remembers that this list, just made, has parts with these ids, each another one: they need not be looked through
 * again.
 */
export function rememberIds(list: readonly Stored[], ids: readonly string[]): void {
  if (list.every((element, place) => element.id === ids[place])) known.set(list, ids);
}

/** The elements by their ids, in order. Undefined as above. */
export function idListOf(value: unknown): Map<string, Stored> | undefined {
  return uniqueIds(value) && new Map((value as Stored[]).map((element) => [element.id as string, element]));
}

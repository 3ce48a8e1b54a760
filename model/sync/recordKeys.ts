// Record keys: the collection, "|", and the encoded ids on the way from the file's root to the record, joined with "/".
import { COLL_KIND, PARENT_COLL, type SyncKind } from './schema.ts';

/** The key of a file's root record. */
export const ROOT_KEY = '_';

export const rkOf = (coll: string, key: string): string => `${coll}|${key}`;

export function parseRk(rk: string): { coll: string; key: string } {
  const bar = rk.indexOf('|');
  return bar < 0 ? { coll: rk, key: '' } : { coll: rk.slice(0, bar), key: rk.slice(bar + 1) };
}

export const collOf = (rk: string): string => parseRk(rk).coll;

export const kindOfRk = (rk: string): SyncKind | 'ekler' | undefined => COLL_KIND.get(collOf(rk));

export function childKey(parentKey: string, id: string): string {
  const segment = encodeURIComponent(id.toWellFormed()); // half a character in a damaged id can't be encoded
  if (parentKey !== ROOT_KEY) return `${parentKey}/${segment}`;
  return segment === ROOT_KEY ? '%5F' : segment;
}

/** Whether a record of this collection can have the key: with any other it would be lost, or harm the whole file. */
export function isKeyOf(coll: string, key: string): boolean {
  const depth = depthOf(coll);
  if (depth === 0) return key === ROOT_KEY;
  const segments = key.split('/');
  return segments.length === depth && segments.map(lastSeg).reduce(childKey, ROOT_KEY) === key;
}

/** Number of ids in a key of the collection. */
function depthOf(coll: string): number {
  const parent = PARENT_COLL.get(coll);
  return parent ? depthOf(parent) + 1 : coll.endsWith('.root') ? 0 : 1;
}

export function parentKeyOf(key: string): string {
  const slash = key.lastIndexOf('/');
  return slash < 0 ? ROOT_KEY : key.slice(0, slash);
}

/** The record in which this one lies; undefined for those of the file itself. */
export function recordAbove(rk: string): string | undefined {
  const { coll, key } = parseRk(rk);
  const parent = PARENT_COLL.get(coll);
  return parent !== undefined && parentKeyOf(key) !== ROOT_KEY ? rkOf(parent, parentKeyOf(key)) : undefined;
}

/** The id at the end of a key. */
export function lastSeg(key: string): string {
  const segment = key.slice(key.lastIndexOf('/') + 1);
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment; // no key that we have made
  }
}

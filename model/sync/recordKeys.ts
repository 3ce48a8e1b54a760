// Record keys: the collection, "|", and the encoded ids on the way from the file's root to the record, joined with "/".
import { COLL_KIND, type SyncKind } from './schema.ts';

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
  return parentKey === ROOT_KEY ? segment : `${parentKey}/${segment}`;
}

export function parentKeyOf(key: string): string {
  const slash = key.lastIndexOf('/');
  return slash < 0 ? ROOT_KEY : key.slice(0, slash);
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

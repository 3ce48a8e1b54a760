import { isRecord } from './read.ts';

/**
 * Compares JSON values. The order of members doesn't matter, and one without a value counts as missing. Large files are
 * compared with every save: plain loops take a sixth of the time of the list methods.
 */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (Array.isArray(a)) {
    if (!Array.isArray(b) || a.length !== b.length) return false;
    for (let place = 0; place < a.length; place++) if (!deepEqual(a[place], b[place])) return false;
    return true;
  }
  if (!isRecord(a) || !isRecord(b)) return false;
  let more = 0;
  for (const name in a) {
    if (a[name] === undefined) continue;
    if (a[name] !== b[name] && !deepEqual(a[name], b[name])) return false;
    more++;
  }
  for (const name in b) if (b[name] !== undefined) more--;
  return more === 0;
}

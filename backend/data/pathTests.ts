// Where a path lies. Texts that merely begin alike prove nothing: "Trivane 2" is no part of "Trivane".
import path from 'node:path';

/** The full path of a relative one; null when it names the root itself, leads out of it or holds a colon. */
export function insideRoot(root: string, rel: string): string | null {
  const full = path.resolve(root, rel);
  const way = path.relative(root, full);
  return way === '' || way.startsWith('..') || way.includes(':') ? null : full;
}

/** Letters in any case; an empty path is none. */
export function samePath(a: string, b: string): boolean {
  return a !== '' && b !== '' && folded(a) === folded(b);
}

/** Whether the path is the folder itself or lies below it; letters in any case. */
export function isInside(folder: string, file: string): boolean {
  const way = path.relative(folded(folder), folded(file));
  return folder !== '' && way !== '..' && !way.startsWith(`..${path.sep}`) && !path.isAbsolute(way);
}

const folded = (file: string) => path.resolve(file).toLowerCase();

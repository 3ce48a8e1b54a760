// Where a path lies. Texts that merely begin alike prove nothing: "Trivane 2" is no part of "Trivane".
import { lstat, realpath } from 'node:fs/promises';
import path from 'node:path';
import { ifThere, isMissing } from './missingFile.ts';

/** The full path of a relative one; null when it names the root itself, leads out of it or holds a colon. */
export function insideRoot(root: string, rel: string): string | null {
  const full = path.resolve(root, rel);
  const way = path.relative(root, full);
  if (path.isAbsolute(way)) return null; // to another drive or server of Windows
  return way === '' || way.startsWith('..') || way.includes(':') ? null : full;
}

/** Letters in any case; an empty path is none. */
export function samePath(a: string, b: string): boolean {
  return a !== '' && b !== '' && folded(a) === folded(b);
}

/** Whether the path is the folder itself or lies below it; letters in any case. */
export function isInside(folder: string, file: string): boolean {
  return folder !== '' && isWithin(folded(folder), folded(file));
}

/** Whether it does so on the disk too, where links may lead elsewhere. The file need not exist. */
export async function leadsInside(folder: string, file: string): Promise<boolean> {
  return isInside(folder, file) && isWithin(await destination(folder), await destination(file));
}

const folded = (file: string) => path.resolve(file).toLowerCase();

function isWithin(folder: string, file: string): boolean {
  const way = path.relative(folder, file);
  return way !== '..' && !way.startsWith(`..${path.sep}`) && !path.isAbsolute(way);
}

/** The place itself, without links. Fails for a link to nothing: writing to it would create that. */
async function destination(file: string): Promise<string> {
  try {
    return await realpath(file);
  } catch (error) {
    const folder = path.dirname(file);
    if (!isMissing(error) || folder === file) throw error;
    // Anything else has been created by somebody a moment ago.
    if ((await ifThere(lstat(file)))?.isSymbolicLink()) throw error;
    return path.join(await destination(folder), path.basename(file));
  }
}

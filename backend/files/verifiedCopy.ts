// Copies that are compared with their source before they count.
import { chmod, copyFile, lstat, open, readdir, stat, utimes } from 'node:fs/promises';
import path from 'node:path';
import { toldError } from '#model/errText.ts';
import { replaceFile } from './fileWriter.ts';
import { ifThere, isMissing } from './missingFile.ts';

const CHUNK = 1024 * 1024;

/** Every regular file below the folder, depth first, its relative path joined with "/". Links are left out. */
export async function listFiles(dir: string, unreadable: (error: unknown) => void = () => {}): Promise<string[]> {
  const found: string[] = [];
  const visit = async (below: string) => {
    try {
      for (const entry of await readdir(path.join(dir, below), { withFileTypes: true })) {
        const rel = below === '' ? entry.name : `${below}/${entry.name}`;
        // In OneDrive everything passes for a link until it is asked itself.
        const itself = entry.isSymbolicLink() ? await ifThere(lstat(path.join(dir, rel))) : entry;
        if (itself?.isDirectory()) await visit(rel);
        else if (itself?.isFile()) found.push(rel);
      }
    } catch (error) {
      if (!isMissing(error)) unreadable(error);
    }
  };
  await visit('');
  return found;
}

/** False, and nothing copied, when the target exists and shall stay. The copy keeps the time of its source. */
export async function copyVerified(from: string, to: string, overwrite = false): Promise<boolean> {
  if (!overwrite && (await ifThere(stat(to)))) return false;
  await replaceFile(to, async (temporary) => {
    await copyFile(from, temporary);
    const { mode, atime, mtime } = await stat(from);
    // A disk without rights may refuse both, and the copy is good all the same.
    await chmod(temporary, mode | 0o200).catch(() => {}); // a write-protected one could not be flushed
    await utimes(temporary, atime, mtime).catch(() => {});
    if (!(await sameContent(from, temporary)))
      throw toldError(`Kopya doğrulanamadı: ${from}`, `The copy could not be verified: ${from}`);
  });
  return true;
}

/** Copies what the target doesn't have yet. "skipped" counts what it has, not what `skip` leaves out. */
export async function copyTreeVerified(
  src: string,
  dst: string,
  skip: (rel: string) => boolean,
): Promise<{ copied: number; skipped: number }> {
  const count = { copied: 0, skipped: 0 };
  for (const rel of await listFiles(src)) {
    if (skip(rel)) continue;
    const copied = await copyVerified(path.join(src, rel), path.join(dst, rel));
    count[copied ? 'copied' : 'skipped']++;
  }
  return count;
}

/** False also when one of them can't be read. */
export async function sameContent(a: string, b: string): Promise<boolean> {
  try {
    await using one = await open(a);
    await using other = await open(b);
    if ((await one.stat()).size !== (await other.stat()).size) return false;
    const [left, right] = [Buffer.allocUnsafe(CHUNK), Buffer.allocUnsafe(CHUNK)];
    for (let at = 0; ; ) {
      const reads = await Promise.all([one.read(left, 0, CHUNK, at), other.read(right, 0, CHUNK, at)]);
      const length = Math.min(...reads.map(({ bytesRead }) => bytesRead));
      if (length === 0) return true;
      if (!left.subarray(0, length).equals(right.subarray(0, length))) return false;
      at += length;
    }
  } catch {
    return false;
  }
}

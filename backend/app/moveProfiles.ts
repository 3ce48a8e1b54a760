// Older versions kept the browser's profiles beside the settings. The user's choices are stored in them, so they are
// moved, not made anew.
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { onceFree } from '#backend/files/fileWriter.ts';
import { exists } from '#backend/files/missingFile.ts';
import { copyVerified, listFiles } from '#backend/files/verifiedCopy.ts';

/** A file that lies among copied profiles until the old ones are removed. */
const COPIED = 'copied.trivane';

/** Answers where the profiles are. When they can't be moved now they are used where they are, and the next start tries again. */
export async function moveProfiles(from: string, to: string): Promise<string> {
  try {
    if (!(await exists(to))) {
      if (!(await exists(from))) return to;
      await move(from, to);
    }
  } catch (error) {
    console.error('[main] profile not moved:', error);
    return from;
  }
  const note = path.join(to, COPIED);
  if (await exists(note)) {
    const removed = rm(from, { recursive: true, force: true, maxRetries: 3 }).then(() => rm(note));
    await removed.catch((error) => console.error('[main] old profile not removed:', error));
  }
  return to;
}

async function move(from: string, to: string): Promise<void> {
  await mkdir(path.dirname(to), { recursive: true });
  try {
    await onceFree(() => rename(from, to));
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EXDEV') throw error;
    await copy(from, to); // to another disk, or from a server
  }
}

async function copy(from: string, to: string): Promise<void> {
  const unfinished = `${to}.tmp`;
  const fail = (error: unknown) => {
    throw error;
  };
  await rm(unfinished, { recursive: true, force: true });
  for (const rel of await listFiles(from, fail)) {
    if (/cache\//i.test(rel)) continue; // the browser fills them again
    await copyVerified(path.join(from, rel), path.join(unfinished, rel));
  }
  await writeFile(path.join(unfinished, COPIED), '', { flush: true });
  await onceFree(() => rename(unfinished, to));
}

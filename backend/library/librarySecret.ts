// The library's login, which only the operating system's encryption may keep.
import { readFile, rm } from 'node:fs/promises';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { Turns } from '#backend/files/turns.ts';
import { available, decrypt, encrypt } from '#backend/platform/secrets.ts';

/** A login that is still being encrypted must not come back after a logout. */
const changes = new Turns<never, never>();

/** Null also for one that can't be read any more: the user logs in again. */
export async function readSecret(file: string): Promise<string | null> {
  try {
    return await decrypt(await readFile(file));
  } catch {
    return null;
  }
}

/** False when nothing can encrypt it, and nothing was stored. */
export function storeSecret(file: string, secret: string): Promise<boolean> {
  return changes.take(file, async () => {
    if (!(await available())) return false;
    await writeAtomic(file, await encrypt(secret));
    return true;
  });
}

export function clearSecret(file: string): Promise<void> {
  return changes.take(file, () => rm(file, { force: true }));
}

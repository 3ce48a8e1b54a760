// The word by which the server knows this installation again, so that no other can change its record.
import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { available, decrypt, encrypt } from '#backend/platform/secrets.ts';

export interface InstallSecret {
  value: string;
  /** The server has not heard it yet. */
  isNew: boolean;
}

/** Null while the operating system keeps its key back, as a locked keyring does. Fails when it can't be stored. */
export async function installSecret(file: string): Promise<InstallSecret | null> {
  const stored = await ifThere(readFile(file));
  if (stored) {
    const text = stored.toString('latin1');
    if (/^[0-9a-f]{48}$/.test(text)) return { value: text, isNew: false };
    if (!(await available())) return null;
    const value = await decrypt(stored).catch(() => null); // of another computer: nobody can read it any more
    if (value !== null) return { value, isNew: false };
  }
  const value = randomBytes(24).toString('hex');
  await storeInstallSecret(file, value);
  return { value, isNew: true };
}

/**
 * Where the operating system encrypts nothing, the word lies in the application's own folder, which is closed to others. It
 * opens only what this installation says of itself.
 */
export async function storeInstallSecret(file: string, value: string): Promise<void> {
  await writeAtomic(file, (await available()) ? await encrypt(value) : value);
}

import { randomUUID } from 'node:crypto';
import path from 'node:path';
import { writeSettings } from '#backend/files/settingsFile.ts';
import { timeStamp } from '#backend/files/timeStamp.ts';

/** Refused, given up for the server's, written over the server's, or never sent. */
export type ConflictFile = 'reddedilen' | 'atilan' | 'uzerine-yazilan' | 'gonderilmeyen';

/** Nothing that a user has typed is dropped without such a file. */
export async function writeConflictFile(
  folder: string,
  prefix: ConflictFile,
  content: { serverId: string | null } & object,
  now: number,
): Promise<void> {
  const at = new Date(now);
  const name = `${prefix}-${timeStamp(at)}-${randomUUID().slice(0, 8)}.json`;
  await writeSettings(path.join(folder, name), { at: at.toISOString(), ...content }, 1);
}

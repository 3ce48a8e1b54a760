// Copies of the server's own state, one set for each day: from them damaged files are repaired.
import { mkdir, readdir, rm } from 'node:fs/promises';
import path from 'node:path';
import { LAN_ACCOUNTS } from '#backend/data/rootNames.ts';
import { moveOver, removeLeftovers, temporaryName, writeInTurn } from '#backend/files/fileWriter.ts';
import { exists, ifThere } from '#backend/files/missingFile.ts';
import { readSettings } from '#backend/files/settingsFile.ts';
import { readText } from '#backend/files/textFile.ts';
import { copyVerified } from '#backend/files/verifiedCopy.ts';
import { dayStamp, isDay } from '#model/days.ts';
import { isRecord, type Stored } from '#model/read.ts';
import type { DayCopy } from '../accounts/Accounts.ts';

export const RECORDS_FILE = 'kayitlar.json';
export const META_FILE = 'sunucu.json';
const COPIED = [RECORDS_FILE, META_FILE, LAN_ACCOUNTS];
const DAYS = 30;

export class DayCopies {
  readonly #folder: string;
  readonly #dir: string;
  readonly #now: () => number;
  #doneOn = '';

  constructor(folder: string, now: () => number) {
    this.#folder = folder;
    this.#dir = path.join(folder, 'yedek');
    this.#now = now;
  }

  /** The first of each day. */
  async make(): Promise<void> {
    const today = dayStamp(new Date(this.#now()));
    if (this.#doneOn === today) return;
    const target = path.join(this.#dir, today);
    if (!(await exists(target))) {
      const prepared = temporaryName(target);
      await mkdir(prepared, { recursive: true });
      for (const name of COPIED) {
        const file = path.join(this.#folder, name);
        await ifThere(writeInTurn(file, () => copyVerified(file, path.join(prepared, name)))); // not while it is replaced
      }
      await moveOver(prepared, target);
    }
    this.#doneOn = today;
    await removeLeftovers(this.#dir);
    const old = (await this.#days()).slice(DAYS);
    for (const day of old) await rm(path.join(this.#dir, day), { recursive: true, force: true });
  }

  /** The state in the file; that of the newest sound copy when the file has gone or is damaged. Empty without any. */
  async read(name: string): Promise<Stored> {
    const file = path.join(this.#folder, name);
    const isThere = await exists(file);
    const { values, damaged } = await readSettings(file);
    if (isThere && !damaged) return values;
    if (damaged) console.error(`[lan] ${name} bozuk; saklandı:`, damaged.copy);
    return (await this.newest(name))?.values ?? {};
  }

  /** The newest sound copy. */
  async newest(name: string): Promise<DayCopy | undefined> {
    for (const day of await this.#days()) {
      const values = await readCopy(path.join(this.#dir, day, name));
      if (values) return { day, values };
    }
    return undefined;
  }

  /** The newest first. */
  async #days(): Promise<string[]> {
    return ((await ifThere(readdir(this.#dir))) ?? []).filter(isDay).sort().reverse();
  }
}

async function readCopy(file: string): Promise<Stored | undefined> {
  try {
    const values: unknown = JSON.parse(await readText(file));
    return isRecord(values) ? values : undefined;
  } catch {
    return undefined; // an older one may be sound
  }
}

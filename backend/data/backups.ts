// The backup folder: one folder for each day, in it byte-exact copies of the record files.
import { readdir, rm, rmdir, stat } from 'node:fs/promises';
import path from 'node:path';
import { removeLeftovers } from '#backend/files/fileWriter.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { timeStamp } from '#backend/files/timeStamp.ts';
import { copyVerified, sameContent } from '#backend/files/verifiedCopy.ts';
import type { BackupSet } from '#bridge/data.ts';
import type { DataKind } from '#bridge/records.ts';
import { dayStamp, isDay } from '#model/days.ts';
import { backupFileName, backupsToPrune, parseBackupName, takenAt } from './retention.ts';

export interface Backup {
  path: string;
  stamp: string;
  /** In ms: nothing in it is newer. 0 for a date to come. */
  takenAt: number;
}

export class Backups {
  readonly dir: string;
  readonly #now: () => Date;

  constructor(dir: string, now: () => Date) {
    this.dir = dir;
    this.#now = now;
  }

  /** A second without a backup: what is added then, one file after the other, is a set of its own. */
  async freeSecond(): Promise<Date> {
    let at = this.#now();
    while ((await this.#files(dayStamp(at))).some((name) => name.startsWith(timeStamp(at)))) at = secondAfter(at);
    return at;
  }

  /**
   * Copies the files as one set, and answers where the copies are. The set takes the next free second when backups of
   * this one hold something else.
   */
  async add(files: { kind: DataKind; file: string }[], at = this.#now()): Promise<string[]> {
    const copies = (at: Date) =>
      files.map(({ kind, file }) => ({ file, copy: path.join(this.dir, dayStamp(at), backupFileName(at, kind)) }));
    while (await anyDiffers(copies(at))) at = secondAfter(at);
    for (const { file, copy } of copies(at)) await copyVerified(file, copy);
    return copies(at).map(({ copy }) => copy);
  }

  async hasBackupOn(kind: DataKind, day: string): Promise<boolean> {
    return (await this.#files(day)).some((file) => counts(day, file) && parseBackupName(file)?.kind === kind);
  }

  /** Null also when there are only some with a date to come. */
  async latestBackup(kind: DataKind): Promise<Backup | null> {
    for await (const backup of this.newestFirst(kind)) return backup.takenAt > 0 ? backup : null;
    return null;
  }

  async *newestFirst(kind: DataKind): AsyncGenerator<Backup> {
    const last: Backup[] = [];
    for (const day of (await this.#days()).filter(isDay).reverse())
      for (const file of (await this.#files(day)).reverse()) {
        const name = parseBackupName(file);
        if (name?.kind !== kind) continue;
        const { stamp } = name;
        const backup = { path: path.join(this.dir, day, file), stamp, takenAt: takenAt(stamp, this.#now()) };
        if (backup.takenAt > 0) yield backup;
        else last.push(backup);
      }
    yield* last;
  }

  /** Newest first. */
  async listBackups(): Promise<BackupSet[]> {
    const sets = await this.listNames();
    const sized = ({ day, files }: BackupSet) =>
      files.map(async (file) => {
        const { size } = await stat(path.join(this.dir, day, file.name)).catch(() => ({ size: 0 }));
        return { ...file, size };
      });
    return Promise.all(sets.map(async (set) => ({ ...set, files: await Promise.all(sized(set)) })));
  }

  /** The same sets with sizes of 0: no file is touched. */
  async listNames(): Promise<BackupSet[]> {
    const sets = new Map<string, BackupSet>();
    for (const { day, file } of await this.#entries()) {
      const name = parseBackupName(file);
      if (!name || !counts(day, file)) continue;
      const set = sets.get(name.stamp) ?? { stamp: name.stamp, day, files: [] };
      sets.set(name.stamp, set);
      set.files.push({ kind: name.kind, name: file, size: 0 });
    }
    const at = ({ stamp }: BackupSet) => takenAt(stamp, this.#now());
    return [...sets.values()].sort((a, b) => at(b) - at(a) || (a.stamp < b.stamp ? 1 : -1));
  }

  /** Removes what has had its day; answers "day/file" of each. What killed copies have left goes too. */
  async prune(): Promise<string[]> {
    const entries = await this.#entries();
    const old = backupsToPrune(entries, dayStamp(this.#now()));
    for (const { day, file } of old) await rm(path.join(this.dir, day, file), { force: true }).catch(() => {}); // next time
    const left = entries.filter(({ file }) => file.endsWith('.tmp'));
    for (const day of new Set([...old, ...left].map(({ day }) => day))) {
      await removeLeftovers(path.join(this.dir, day)).catch(() => {}); // the next pruning removes them
      await rmdir(path.join(this.dir, day)).catch(() => {}); // not empty
    }
    return old.map(({ day, file }) => `${day}/${file}`);
  }

  async #entries(): Promise<{ day: string; file: string }[]> {
    const days = await this.#days();
    return (await Promise.all(days.map(async (day) => (await this.#files(day)).map((file) => ({ day, file }))))).flat();
  }

  readonly #days = () => namesIn(this.dir);
  readonly #files = (day: string) => namesIn(path.join(this.dir, day));
}

const secondAfter = (at: Date) => new Date(at.getTime() + 1000);

/** A backup file counts only in the folder of its own day. */
const counts = (day: string, file: string) => parseBackupName(file)?.day === day;

/** In order; none for a folder that can't be read. */
const namesIn = async (dir: string) => (await readdir(dir).catch((): string[] => [])).sort();

async function anyDiffers(copies: { file: string; copy: string }[]): Promise<boolean> {
  for (const { file, copy } of copies) if ((await ifThere(stat(copy))) && !(await sameContent(file, copy))) return true;
  return false;
}

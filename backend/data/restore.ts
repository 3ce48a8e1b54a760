// Backups take the place of the records, all or none. Before the first record is replaced, the old and the new ones lie
// together in a folder beside them. Whoever finds that folder ends what a killed process has begun.
import { mkdir, readFile, rm } from 'node:fs/promises';
import path from 'node:path';
import { withLock } from '#backend/files/fileLock.ts';
import { moveOver, temporaryName, writeAtomic } from '#backend/files/fileWriter.ts';
import { keepBytes } from '#backend/files/keptBytes.ts';
import { exists, ifThere } from '#backend/files/missingFile.ts';
import type { DataNotice } from '#bridge/data.ts';
import type { NoticeKey } from '#bridge/noticeTexts.ts';
import { DATA_KINDS, type DataKind } from '#bridge/records.ts';
import { because, notice } from './notices.ts';
import { readJsonFile } from './recordText.ts';

export interface KindFile {
  kind: DataKind;
  file: string;
}

interface Records {
  dataDir: string;
  file(kind: DataKind): string;
  /** From then on what others save is kept when it is replaced. */
  look(kind: DataKind): Promise<unknown>;
  /** The record gets the bytes of this file. */
  replace(kind: DataKind, from: string): Promise<void>;
  tell(notice: DataNotice): void;
}

/** Both endings keep them out of copies and zips. */
const oldIn = (folder: string, kind: DataKind) => path.join(folder, `${kind}.eski.tmp`);
const newIn = (folder: string, kind: DataKind) => path.join(folder, `${kind}.yeni.tmp`);

export class Restore {
  readonly #records: Records;
  readonly #folder: string;

  constructor(records: Records) {
    this.#records = records;
    this.#folder = path.join(records.dataDir, 'geri-yukle.tmp');
  }

  /** `keep` backs up what is there. Damaged backups are left out. */
  async make(backups: KindFile[], keep: (records: KindFile[]) => Promise<unknown>) {
    return withLock(this.#folder, async () => {
      await this.#finish();
      const restored: DataKind[] = [];
      const prepared = temporaryName(this.#folder);
      try {
        await mkdir(prepared);
        const old: KindFile[] = [];
        for (const kind of DATA_KINDS) {
          await this.#records.look(kind);
          const live = this.#records.file(kind);
          if (!(await exists(live))) continue;
          await keepBytes(live, oldIn(prepared, kind));
          old.push({ kind, file: oldIn(prepared, kind) });
        }
        await keep(old);
        for (const { kind, file } of backups) {
          const text = await readJsonFile(file);
          if (text === null) continue;
          await writeAtomic(newIn(prepared, kind), text);
          restored.push(kind);
        }
        await moveOver(prepared, this.#folder); // from here on nothing can run out of space, and the next start goes on
      } catch (error) {
        await remove(prepared);
        throw error;
      }
      await this.#replaceAll(false);
      return { restored, damaged: backups.map(({ kind }) => kind).filter((kind) => !restored.includes(kind)) };
    });
  }

  /** Ends a restore that was killed, and tells. One that another instance is just making is waited for. */
  async finish(): Promise<void> {
    if (!(await exists(this.#folder))) return;
    // The killed process may have left two locks. Each is waited for, so that is done at the same time.
    const files = [this.#folder, ...DATA_KINDS.map((kind) => this.#records.file(kind))];
    await Promise.all(files.map((file) => withLock(file, async () => {})));
    await withLock(this.#folder, () => this.#finish());
  }

  async #finish(): Promise<void> {
    if (!(await exists(this.#folder))) return;
    const { file, tell } = this.#records;
    const kept = await this.#replaceAll(true).catch(() => null); // it has told why
    if (kept) tell(notice('restoreFinished'));
    for (const kind of kept ?? []) tell(notice('restoreKept', { file: path.basename(file(kind)) }));
  }

  /** Answers what stays because somebody has saved it `since`. When one can't be replaced, the others are taken back. */
  async #replaceAll(since: boolean): Promise<DataKind[]> {
    const { file, replace, tell } = this.#records;
    const all = DATA_KINDS.map((kind) => ({
      kind,
      live: file(kind),
      old: oldIn(this.#folder, kind),
      next: newIn(this.#folder, kind),
    }));
    const kept: DataKind[] = [];
    try {
      for (const { kind, live, old, next } of all) {
        if (!(await exists(next)) || (await same(live, next))) continue;
        if (since && (await exists(live)) && !(await same(live, old))) kept.push(kind);
        else await replace(kind, next);
      }
      return kept;
    } catch (error) {
      let key: NoticeKey = 'restoreTakenBack';
      for (const { kind, live, old, next } of all)
        try {
          if ((await exists(old)) && (await same(live, next)) && !(await same(live, old))) await replace(kind, old);
        } catch {
          key = 'restoreHalf';
        }
      tell(notice(key, because(error)));
      throw error;
    } finally {
      const done = temporaryName(this.#folder);
      await remove(
        await moveOver(this.#folder, done).then(
          () => done,
          () => this.#folder,
        ),
      );
    }
  }
}

const remove = (folder: string) => rm(folder, { recursive: true, force: true }).catch(() => {}); // it only takes space

/** Also when neither is there. */
async function same(a: string, b: string): Promise<boolean> {
  const [left, right] = await Promise.all([a, b].map((file) => ifThere(readFile(file))));
  return left && right ? left.equals(right) : left === right;
}

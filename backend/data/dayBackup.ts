// The first backup of each day and kind. It keeps no save from being made, neither by a failure nor by the space it takes.
import { rm } from 'node:fs/promises';
import { exists } from '#backend/files/missingFile.ts';
import { sameContent } from '#backend/files/verifiedCopy.ts';
import type { DataNotice } from '#bridge/data.ts';
import type { DataKind } from '#bridge/records.ts';
import { dayStamp } from '#model/days.ts';
import type { Backups } from './backups.ts';
import { because, notice } from './notices.ts';

export class DayBackup {
  readonly #backups: Backups;
  readonly #now: () => Date;
  readonly #copy: (kind: DataKind) => Promise<string | null>;
  readonly #tell: (notice: DataNotice) => void;
  /** The day for which the first backup of a kind is settled. */
  readonly #settled = new Map<DataKind, string>();
  /** The backups of this run. */
  readonly #made: { file: string; backup: string }[] = [];
  #toldOn = '';

  /** `copy` backs a kind up and answers the path of the backup; null when there was no need. */
  constructor(
    backups: Backups,
    now: () => Date,
    copy: (kind: DataKind) => Promise<string | null>,
    tell: (notice: DataNotice) => void,
  ) {
    this.#backups = backups;
    this.#now = now;
    this.#copy = copy;
    this.#tell = tell;
  }

  /** Makes the save. When it is the day's first to replace the file, that is backed up before. */
  async before<T>(kind: DataKind, file: string, save: () => Promise<T>): Promise<T> {
    const today = dayStamp(this.#now());
    const first = this.#settled.get(kind) !== today && (await exists(file));
    if (first) {
      this.#settled.set(kind, today);
      try {
        const backup = (await this.#backups.hasBackupOn(kind, today)) ? null : await this.#copy(kind);
        if (backup !== null) this.#made.push({ file, backup });
      } catch (error) {
        this.#failed(error);
      }
    }
    return save().catch(async (error) => {
      if (!isFull(error) || !(await this.#giveWay())) throw error;
      this.#failed(error);
      return save();
    });
  }

  /** A backup can go as long as the record or its ".bak" copy holds the same. False when there is none. */
  async #giveWay(): Promise<boolean> {
    let gone = false;
    for (const { file, backup } of this.#made.splice(0)) {
      if (!(await sameContent(file, backup)) && !(await sameContent(`${file}.bak`, backup))) continue;
      await rm(backup);
      gone = true;
    }
    return gone;
  }

  /** Told once a day, whatever number of kinds there is. */
  #failed(error: unknown): void {
    const today = dayStamp(this.#now());
    if (this.#toldOn !== today) this.#tell(notice('backupFailed', because(error)));
    this.#toldOn = today;
  }
}

const isFull = (error: unknown) => ['ENOSPC', 'EDQUOT'].includes((error as NodeJS.ErrnoException)?.code ?? '');

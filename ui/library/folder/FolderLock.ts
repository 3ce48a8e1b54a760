// Writers on several computers take turns by one file of the shared folder.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { LibraryError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import { jsonOf } from '../provider/jsonOf.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryFs } from './libraryFs.ts';

const LOOK = 100; // ms

export interface LockTimes {
  now(): number;
  sleep(ms: number): Promise<unknown>;
  /** From this age on a lock counts as abandoned, in ms. */
  lockStaleMs: number;
  lockWaitMs: number;
}

export class FolderLock {
  readonly #file: string;
  readonly #fs: LibraryFs;
  readonly #times: LockTimes;

  constructor(file: string, fs: LibraryFs, times: LockTimes) {
    this.#file = file;
    this.#fs = fs;
    this.#times = times;
  }

  /** Answers what the lock file holds for as long as the lock is this writer's. */
  async take(owner: string): Promise<string> {
    const { now, sleep, lockStaleMs, lockWaitMs } = this.#times;
    const begin = now();
    let seen = { text: '', since: begin };
    for (;;) {
      const own = JSON.stringify({ owner, at: now() });
      if (await this.#create(own)) return own;
      const text = await this.#read();
      if (text !== null) {
        // Another computer's clock may be ahead, and a file that is just being written has no time yet.
        if (text !== seen.text) seen = { text, since: now() };
        const isAbandoned = now() - Math.min(timeOf(text), seen.since) > lockStaleMs;
        if (isAbandoned && (await this.release(text))) continue;
      }
      if (now() - begin > lockWaitMs) throw new LibraryError(libText('folderLocked'));
      await sleep(LOOK);
    }
  }

  async isHeld(own: string): Promise<boolean> {
    return (await this.#read()) === own;
  }

  /**
   * Removes this very lock, and answers whether it could. When several computers do so at once, a rename lets only one
   * through; one that has moved a newer lock puts it back.
   */
  async release(lock: string): Promise<boolean> {
    const aside = `${this.#file}.${newDrawingId()}.tmp`;
    try {
      await this.#fs.rename(this.#file, aside);
      const moved = await this.#read(aside);
      if (moved !== null && moved !== lock) await this.#create(moved);
      await this.#fs.remove(aside);
      return true;
    } catch {
      return false; // it is gone, or becomes too old
    }
  }

  async #create(text: string): Promise<boolean> {
    try {
      await this.#fs.writeFile(this.#file, text, { exclusive: true });
      return true;
    } catch (error) {
      if ((error as { code?: string }).code === 'EEXIST') return false;
      throw error;
    }
  }

  async #read(file = this.#file): Promise<string | null> {
    const bytes = await this.#fs.readFile(file).catch(() => null);
    return bytes && new TextDecoder().decode(bytes);
  }
}

/** When the lock was taken, in ms. */
function timeOf(lock: string): number {
  const read = jsonOf(lock);
  if (!isRecord(read)) return Number.POSITIVE_INFINITY;
  return isFiniteNumber(read.at) ? read.at : 0;
}

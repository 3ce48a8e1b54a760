// Where batches become durable. Batches that wait while the disk is busy share its next write.
import { setImmediate } from 'node:timers/promises';
import type { Author } from './Changes.ts';
import { Changes } from './Changes.ts';
import type { Journal } from './Journal.ts';
import type { Records } from './Records.ts';

/** Changes in one write, so that others get their turn. One batch may have more. */
const MOST = 2000;

interface Waiting {
  by: Author;
  /** Changes the records in memory. */
  work(changes: Changes): unknown;
  done(answer: unknown, changes: Changes): void;
  failed(error: unknown): void;
}

export class Commits {
  readonly #records: Records;
  readonly #journal: Journal;
  readonly #now: () => number;
  #waiting: Waiting[] = [];
  #reading: (() => void)[] = [];
  #isWriting = false;
  /** The number before the first of the changes that are being written. */
  #before = 0;

  constructor(records: Records, journal: Journal, now: () => number) {
    this.#records = records;
    this.#journal = journal;
    this.#now = now;
  }

  /**
   * All that the work changes is on the disk when this answers; `written` hears of it just before. When either fails,
   * nothing has changed.
   */
  write<T>(by: Author, work: (changes: Changes) => T, written: (changes: Changes, answer: T) => void): Promise<T> {
    const { promise, resolve, reject } = Promise.withResolvers<T>();
    const done = (answer: unknown, changes: Changes) => {
      written(changes, answer as T);
      resolve(answer as T);
    };
    this.#waiting.push({ by, work, done, failed: reject });
    if (!this.#isWriting) void this.#run();
    return promise;
  }

  /** The number of the last change that is on the disk. */
  get seq(): number {
    return this.#isWriting ? this.#before : this.#records.seq;
  }

  /** Sees only what is on the disk. */
  read<T>(work: () => T): Promise<T> {
    const { promise, resolve, reject } = Promise.withResolvers<T>();
    this.#reading.push(() => {
      try {
        resolve(work());
      } catch (error) {
        reject(error);
      }
    });
    if (!this.#isWriting) void this.#run();
    return promise;
  }

  async #run(): Promise<void> {
    this.#isWriting = true;
    while (this.#reading.length + this.#waiting.length > 0) {
      for (const read of this.#reading.splice(0)) read();
      const written = await this.#writeNext();
      // The answers go out first: their clients work on while the next changes are taken.
      if (this.#reading.length + this.#waiting.length > 0) await setImmediate();
      // As many again share the next write, if they come at once: each write takes its time, however small it is.
      for (let last = 0; this.#waiting.length > last && this.#waiting.length < written; ) {
        last = this.#waiting.length;
        await setImmediate();
      }
    }
    this.#isWriting = false;
  }

  /** Answers how many have their answer. */
  async #writeNext(): Promise<number> {
    this.#before = this.#records.seq;
    const made: { of: Waiting; changes: Changes; answer: unknown }[] = [];
    const at = new Date(this.#now()).toISOString();
    for (let count = 0; count < MOST && this.#waiting.length > 0; ) {
      const of = this.#waiting.shift() as Waiting;
      const changes = new Changes(this.#records, this.#journal.opIndex, at, of.by);
      try {
        made.push({ of, changes, answer: of.work(changes) });
        count += changes.entries.length;
      } catch (error) {
        changes.takeBack();
        of.failed(error);
      }
    }
    try {
      await this.#journal.append(made.flatMap(({ changes }) => changes.entries));
    } catch (error) {
      for (const { changes, of } of made.toReversed()) {
        changes.takeBack();
        of.failed(error);
      }
      return 0;
    }
    this.#before = this.#records.seq;
    for (const { of, answer, changes } of made) of.done(answer, changes);
    return made.length;
  }
}

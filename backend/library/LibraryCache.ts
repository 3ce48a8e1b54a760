// What the page keeps for the library between runs: lists and drawings to work offline with, and the queue of saves that
// wait for the server. All of it is one file.
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { readSettings } from '#backend/files/settingsFile.ts';

/** Waits for further changes, in ms. */
const PAUSE = 400;
/**
 * Bytes of the file. Every change of the queue writes all of it, and holds up whatever else the back end does. Beyond them
 * the oldest lists and drawings go, never a save that waits.
 */
const MOST = 16_000_000;

export const isQueueKey = (key: string) => key.startsWith('vnl:queue');

/** The page's values are all texts. One of another type may hold unsent saves too, so it is kept as a text. */
const textOf = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));

/** A key with its text, as the file has them. Made once, because all are written again and again. */
const entryOf = (key: string, text: string): Buffer => Buffer.from(`${JSON.stringify(key)}:${JSON.stringify(text)}`);

export class LibraryCache {
  readonly #file: string;
  readonly #damaged: (copy: string) => void;
  /** The newest stands last. */
  #entries: Promise<Map<string, Buffer>> | null = null;
  #timer: NodeJS.Timeout | undefined;
  /** Something has changed since the last write began, or that write failed. */
  #unsaved = false;

  /** `damaged` hears of a file that could not be understood, and where its bytes lie now. */
  constructor(file: string, damaged: (copy: string) => void) {
    this.#file = file;
    this.#damaged = damaged;
  }

  async get(key: string): Promise<string | null> {
    const entry = (await this.#load()).get(key);
    return entry ? JSON.parse(`{${entry}}`)[key] : null;
  }

  /**
   * A save that waits for the server exists nowhere else, so its queue is on the disk when this answers, and a failure
   * is the caller's. Everything else follows soon.
   */
  async set(key: string, value: string | null): Promise<void> {
    const entries = await this.#load();
    entries.delete(key);
    if (typeof value === 'string') entries.set(key, entryOf(key, value));
    this.#unsaved = true;
    if (isQueueKey(key)) await this.#writeKvNow(entries);
    else this.#writeSoon();
  }

  /** Leaves only what waits: the page works with another server from now on. */
  async forgetAnswers(): Promise<void> {
    const entries = await this.#load();
    for (const key of entries.keys()) if (!isQueueKey(key)) entries.delete(key);
    this.#unsaved = true;
    this.#writeSoon();
  }

  #writeSoon(): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => void this.flush(), PAUSE);
  }

  /** Begins to write what is not on the disk yet. */
  async flush(): Promise<void> {
    clearTimeout(this.#timer);
    if (this.#entries && this.#unsaved)
      await this.#writeKvNow(await this.#entries).catch((error) =>
        console.error('[library] önbellek yazılamadı', error),
      );
  }

  /** Fails while the file can't be read; the next call tries again. */
  #load(): Promise<Map<string, Buffer>> {
    this.#entries ??= readSettings(this.#file).then(
      ({ values, damaged }) => {
        if (damaged) this.#damaged(damaged.copy);
        return new Map(Object.entries(values).map(([key, value]) => [key, entryOf(key, textOf(value))]));
      },
      (error) => {
        this.#entries = null;
        throw error;
      },
    );
    return this.#entries;
  }

  async #writeKvNow(entries: Map<string, Buffer>): Promise<void> {
    clearTimeout(this.#timer);
    makeRoom(entries);
    this.#unsaved = false;
    try {
      const pieces = [...entries.values()].flatMap((entry, place) => [Buffer.from(place === 0 ? '{' : ','), entry]);
      await writeAtomic(this.#file, pieces.length > 0 ? Buffer.concat([...pieces, Buffer.from('}')]) : '{}');
    } catch (error) {
      this.#unsaved = true;
      throw error;
    }
  }
}

function makeRoom(entries: Map<string, Buffer>): void {
  const answers = [...entries].filter(([key]) => !isQueueKey(key)).reverse();
  let size = 1; // its last brace
  for (const [key, { length }] of entries) if (isQueueKey(key)) size += length + 1;
  for (const [key, { length }] of answers) {
    if (size + length + 1 > MOST) entries.delete(key);
    else size += length + 1;
  }
}

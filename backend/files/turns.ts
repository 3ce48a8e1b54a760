// A mutex for each file: work on it takes turns, in the order in which it was asked for.

interface Waiting<Content, Result> {
  content: Content;
  written: Promise<Result>;
}

export class Turns<Content, Result> {
  readonly #last = new Map<string, Promise<unknown>>();
  /** The write that was asked for last and has not begun yet. */
  readonly #waiting = new Map<string, Waiting<Content, Result>>();

  take<T>(key: string, work: () => Promise<T>): Promise<T> {
    this.#waiting.delete(key); // what is written from here on belongs after this
    const before = this.#last.get(key);
    const done = (async () => {
      await before;
      return work();
    })();
    const settled = done
      .catch(() => {}) // the caller has the failure
      .then(() => {
        if (this.#last.get(key) === settled) this.#last.delete(key);
      });
    this.#last.set(key, settled);
    return done;
  }

  /** Makes only the newest of the writes that wait one after the other: all their callers get its result. */
  write(key: string, content: Content, write: (content: Content) => Promise<Result>): Promise<Result> {
    const waiting = this.#waiting.get(key);
    if (waiting) {
      waiting.content = content;
      return waiting.written;
    }
    const written = this.take(key, () => {
      if (this.#waiting.get(key) === entry) this.#waiting.delete(key);
      return write(entry.content);
    });
    const entry: Waiting<Content, Result> = { content, written };
    this.#waiting.set(key, entry);
    return written;
  }

  async settled(): Promise<void> {
    while (this.#last.size > 0) await Promise.all(this.#last.values());
  }
}

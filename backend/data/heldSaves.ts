import type { DataKind, SaveNumber, SaveRefusal } from '#bridge/records.ts';

export type SaveRecord = (kind: DataKind, text: string, mark?: string) => Promise<SaveRefusal>;

interface Held {
  text: string;
  mark: string | undefined;
  answer: PromiseWithResolvers<SaveRefusal>;
}

/** What the page saves while its data is being switched: the newest text of each kind. */
export class HeldSaves {
  /** Null while saves go through. */
  #held: Map<DataKind, Held> | null = null;
  #opened = Promise.withResolvers<void>();
  #written: Promise<unknown> = Promise.resolve();

  constructor() {
    this.#opened.resolve();
  }

  /** Waits until an earlier switch is over. */
  async close(): Promise<void> {
    do await this.caughtUp();
    while (this.#held);
    this.#held = new Map();
    this.#opened = Promise.withResolvers();
  }

  /** Undefined when the save need not wait; else its answer comes when it is written or dropped. */
  hold(kind: DataKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveRefusal> | undefined {
    if (!this.#held) return undefined;
    if (save?.since !== undefined) return Promise.resolve('part'); // a later one would take its place
    const answer = this.#held.get(kind)?.answer ?? Promise.withResolvers<SaveRefusal>();
    this.#held.set(kind, { text, mark, answer });
    return answer.promise;
  }

  /** `end` runs when they are written, and before anything is loaded. It must not fail. */
  open(save: SaveRecord = async () => undefined, end = async () => {}): void {
    const held = [...(this.#held ?? [])];
    this.#held = null;
    this.#written = Promise.all(
      held.map(([kind, { text, mark, answer }]) => save(kind, text, mark).then(answer.resolve, answer.reject)),
    ).then(end);
    this.#opened.resolve();
  }

  /** A load waits for this, else it would miss what was held back. */
  async caughtUp(): Promise<void> {
    await this.#opened.promise;
    await this.#written;
  }
}

import type { DataKind } from '../../bridge/records.ts';

export type SaveRecord = (kind: DataKind, text: string) => Promise<void>;

interface Held {
  text: string;
  answer: PromiseWithResolvers<void>;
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
  hold(kind: DataKind, text: string): Promise<void> | undefined {
    if (!this.#held) return undefined;
    const answer = this.#held.get(kind)?.answer ?? Promise.withResolvers<void>();
    this.#held.set(kind, { text, answer });
    return answer.promise;
  }

  /** `end` runs when they are written, and before anything is loaded. It must not fail. */
  open(save: SaveRecord = async () => {}, end = async () => {}): void {
    const held = [...(this.#held ?? [])];
    this.#held = null;
    this.#written = Promise.all(
      held.map(([kind, { text, answer }]) => save(kind, text).then(answer.resolve, answer.reject)),
    ).then(end);
    this.#opened.resolve();
  }

  /** A load waits for this, else it would miss what was held back. */
  async caughtUp(): Promise<void> {
    await this.#opened.promise;
    await this.#written;
  }
}

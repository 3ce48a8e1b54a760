// Copying or packing thousands of files: the page hears how far it is, and the user can end it.
import type { AppWindow } from '#backend/platform/window.ts';

/** Nobody needs to hear of what takes less. */
const QUICK = 500; // ms
const PAUSE = 100; // ms

class Ended extends Error {}

export class FileWork {
  readonly #window: AppWindow | null;
  #isEnded = false;
  #toldAt: number | undefined;

  constructor(window: AppWindow | null) {
    this.#window = window;
  }

  end(): void {
    this.#isEnded = true;
  }

  /** Before each file. When the user has ended the work, it goes no further. */
  next(done: number, count: number): void {
    if (this.#isEnded) throw new Ended();
    const now = performance.now();
    this.#toldAt ??= now + QUICK - PAUSE; // not before: the user may still have been choosing a place
    if (now - this.#toldAt < PAUSE) return;
    this.#toldAt = now;
    void this.#window?.notify('data:files', { done, count });
  }

  /** Null when the user has ended it. */
  async run<Answer>(job: () => Promise<Answer>): Promise<Answer | null> {
    try {
      return await job();
    } catch (error) {
      if (error instanceof Ended) return null;
      throw error;
    }
  }
}

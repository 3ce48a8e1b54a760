/** A work that took long waits so many times longer until it is done again: at most a twentieth of the time goes there. */
const REST = 20;

/** A throttle for work that follows changes: it is done some time after the first one, one work after the other. */
export class Pauses<Name extends string> {
  readonly #delay: number;
  readonly #work: (name: Name) => Promise<void>;
  readonly #timers = new Map<Name, NodeJS.Timeout>();
  readonly #took = new Map<Name, number>();
  /** What was asked for while nothing may run. */
  readonly #held = new Set<Name>();
  #holders = 0;
  #last: Promise<void> = Promise.resolve();

  /** The work deals with its own failures. */
  constructor(delay: number, work: (name: Name) => Promise<void>) {
    this.#delay = delay;
    this.#work = work;
  }

  soon(name: Name): void {
    if (this.#holders > 0) this.#held.add(name);
    else if (!this.#timers.has(name)) {
      const pause = Math.max(this.#delay, REST * (this.#took.get(name) ?? 0));
      this.#timers.set(
        name,
        setTimeout(() => this.#begin(name), pause),
      );
    }
  }

  /** Does at once what waits. */
  async flush(): Promise<void> {
    for (const name of [...this.#timers.keys()]) this.#begin(name);
    await this.#last;
  }

  /** Ends all that waits. From then on nothing runs, until the answered function is called. */
  async hold(): Promise<() => void> {
    this.#holders++;
    await this.flush();
    let isHeld = true;
    return () => {
      if (isHeld) this.#holders--;
      isHeld = false;
      if (this.#holders > 0) return;
      for (const name of this.#held) this.soon(name);
      this.#held.clear();
    };
  }

  #begin(name: Name): void {
    clearTimeout(this.#timers.get(name));
    this.#timers.delete(name);
    this.#last = this.#last.then(async () => {
      const begin = performance.now();
      await this.#work(name);
      this.#took.set(name, performance.now() - begin);
    });
  }
}

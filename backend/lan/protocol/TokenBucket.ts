const MANY = 5000; // keys
const IDLE = 600_000; // ms

/** Limits how often something may happen for each key, such as a request from one address. */
export class TokenBucket {
  readonly #rate: number;
  readonly #burst: number;
  readonly #now: () => number;
  readonly #keys = new Map<string, { tokens: number; at: number }>();

  /** `rate` is what each key gains in a second, `burst` the most that it can hold; the clock gives ms. */
  constructor(rate: number, burst: number, now: () => number = Date.now) {
    this.#rate = rate;
    this.#burst = burst;
    this.#now = now;
  }

  /** False when the key has not enough left. */
  take(key: string, cost = 1): boolean {
    const at = this.#now();
    const last = this.#keys.get(key) ?? { tokens: this.#burst, at };
    const tokens = Math.min(this.#burst, last.tokens + (Math.max(0, at - last.at) / 1000) * this.#rate);
    const granted = tokens >= cost;
    this.#keys.set(key, { tokens: granted ? tokens - cost : tokens, at });
    if (granted && this.#keys.size > MANY) this.#forgetIdle(at);
    return granted;
  }

  #forgetIdle(now: number): void {
    for (const [key, { at }] of this.#keys) if (now - at > IDLE) this.#keys.delete(key);
  }
}

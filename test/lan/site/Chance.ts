/*
 * Turns a seed into a repeatable row of numbers. The other methods all draw through `next`, so one
 * draw more or less shifts everything that follows.
 */
import type { UUID } from 'node:crypto';

/** Chance that can be repeated. */
export class Chance {
  #state: number;

  constructor(seed: number) {
    this.#state = Math.imul(seed + 1, 0x9e3779b1) >>> 0;
  }

  /** From 0 up to 1. */
  next(): number {
    this.#state = (this.#state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(this.#state ^ (this.#state >>> 15), this.#state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  below(count: number): number {
    return Math.floor(this.next() * count);
  }

  is(likely: number): boolean {
    return this.next() < likely;
  }

  uuid(): UUID {
    const part = (digits: number) =>
      Math.floor(this.next() * 16 ** digits)
        .toString(16)
        .padStart(digits, '0');
    // The fixed 4 and a mark a version 4 UUID of the standard variant.
    return `${part(8)}-${part(4)}-4${part(3)}-a${part(3)}-${part(12)}`;
  }

  pick<Value>(list: readonly Value[]): Value | undefined {
    // An empty list still uses up one draw, then gives undefined.
    return list[this.below(list.length)];
  }
}

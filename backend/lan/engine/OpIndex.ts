/** So many are known, and twice as many before the older half is forgotten. */
export const KNOWN_IDS = 100_000;

/** The ids of the changes that were taken, with the keys of their records: one that is sent again is not taken again. */
export class OpIndex {
  #keys = new Map<string, string>();

  get size(): number {
    return this.#keys.size;
  }

  keyOf(opId: string): string | undefined {
    return this.#keys.get(opId);
  }

  add(opId: string, rk: string): void {
    this.#keys.set(opId, rk);
    if (this.#keys.size > 2 * KNOWN_IDS) this.#keys = new Map([...this.#keys].slice(-KNOWN_IDS));
  }

  addOlder(ids: Iterable<[string, string]>): void {
    this.#keys = new Map([...ids, ...this.#keys]);
  }

  remove(opId: string): void {
    this.#keys.delete(opId);
  }
}

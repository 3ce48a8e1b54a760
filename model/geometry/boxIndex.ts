import type { BBox } from './geometry.ts';

/** What takes more cells than this is near everything: a damaged file may hold lines of any length. */
const MOST_CELLS = 500;

/** Things by the places of their boxes. Those near a box are found without a look at all the others. */
export class BoxIndex<Item> {
  readonly #size: number;
  readonly #cells = new Map<number, Item[]>();
  readonly #everywhere: Item[] = [];

  /** The size of a cell, best about that of the boxes. */
  constructor(size: number) {
    this.#size = size;
  }

  add(box: BBox, item: Item): void {
    const keys = this.#keysOf(box);
    if (!keys) this.#everywhere.push(item);
    for (const key of keys ?? []) {
      const there = this.#cells.get(key);
      if (there) there.push(item);
      else this.#cells.set(key, [item]);
    }
  }

  /** The things near the box, and perhaps some that are further away. */
  near(box: BBox): Set<Item> {
    const found = new Set(this.#everywhere);
    for (const key of this.#keysOf(box) ?? this.#cells.keys())
      for (const item of this.#cells.get(key) ?? []) found.add(item);
    return found;
  }

  /** Whether the test is true for one of the things near the box. It may be asked twice for the same. */
  someNear(box: BBox, test: (item: Item) => boolean): boolean {
    if (this.#everywhere.some(test)) return true;
    const keys = this.#keysOf(box) ?? this.#cells.keys();
    for (const key of keys) if (this.#cells.get(key)?.some(test)) return true;
    return false;
  }

  #keysOf(box: BBox): number[] | undefined {
    const cell = (at: number) => Math.floor(at / this.#size);
    const [left, top, right, bottom] = [cell(box.minX), cell(box.minY), cell(box.maxX), cell(box.maxY)];
    if (!((right - left + 1) * (bottom - top + 1) <= MOST_CELLS)) return undefined;
    const keys: number[] = [];
    // Two cells with one key do no harm.
    for (let x = left; x <= right; x += 1) for (let y = top; y <= bottom; y += 1) keys.push(x * 1e6 + y);
    return keys;
  }
}

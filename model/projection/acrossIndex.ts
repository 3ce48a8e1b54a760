import { EPS, type Interval } from './intervals.ts';

/**
 * Finds what touches a run across the view. To compare all with all would take seconds in a large drawing. What comes
 * first in the list is found first, place by place.
 */
export function indexAcross<Item>(items: readonly Item[], runOf: (item: Item) => Interval): (run: Interval) => Item[] {
  const width = items.reduce((sum, item) => sum + runOf(item)[1] - runOf(item)[0], 0) / items.length;
  const cellOf = (u: number) => Math.floor(u / Math.max(1, width));
  const cells = new Map<number, Item[]>();
  for (const item of items) {
    const [lo, hi] = runOf(item);
    for (let cell = cellOf(lo); cell <= cellOf(hi); cell += 1) {
      const there = cells.get(cell);
      if (there) there.push(item);
      else cells.set(cell, [item]);
    }
  }
  return ([lo, hi]) => {
    const found: Item[] = [];
    const first = cellOf(lo - EPS);
    for (let cell = first; cell <= cellOf(hi + EPS); cell += 1) {
      for (const item of cells.get(cell) ?? []) {
        const [from, to] = runOf(item);
        const isNew = cell === Math.max(first, cellOf(from)); // however wide it is
        if (isNew && from <= hi + EPS && to >= lo - EPS) found.push(item);
      }
    }
    return found;
  };
}

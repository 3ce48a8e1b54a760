import { EPS, type Interval } from './intervals.ts';

/**
 * Finds what touches a run across the view. To compare all with all would take seconds in a large drawing. What comes
 * first in the list is found first, place by place.
 */
export function indexAcross<Item>(
  items: readonly Item[],
  runOf: (item: Item) => Interval,
): (run: Interval) => Generator<Item, void> {
  const entries = items.map((item) => {
    const [lo, hi] = runOf(item);
    return { item, lo, hi };
  });
  const width = entries.reduce((sum, { lo, hi }) => sum + hi - lo, 0) / entries.length;
  const cellOf = (u: number) => Math.floor(u / Math.max(1, width));
  const cells = new Map<number, typeof entries>();
  for (const entry of entries) {
    for (let cell = cellOf(entry.lo); cell <= cellOf(entry.hi); cell += 1) {
      const there = cells.get(cell);
      if (there) there.push(entry);
      else cells.set(cell, [entry]);
    }
  }
  return function* find([lo, hi]) {
    const first = cellOf(lo - EPS);
    for (let cell = first; cell <= cellOf(hi + EPS); cell += 1) {
      for (const entry of cells.get(cell) ?? []) {
        const isNew = cell === first || cell === cellOf(entry.lo); // it may lie in many cells
        if (isNew && entry.lo <= hi + EPS && entry.hi >= lo - EPS) yield entry.item;
      }
    }
  };
}

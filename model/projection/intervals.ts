// Stretches of a line, in mm.

/** How far (mm) two places may lie apart and still be one. */
export const EPS = 1e-4;

export type Interval = readonly [lo: number, hi: number];

/** In ascending order; those that overlap or touch become one. */
export function mergeIntervals(intervals: readonly Interval[]): readonly Interval[] {
  if (intervals.length < 2) return intervals;
  const merged: Interval[] = [];
  for (const [lo, hi] of intervals.toSorted((a, b) => a[0] - b[0])) {
    const last = merged.at(-1);
    if (last && lo <= last[1] + EPS) merged[merged.length - 1] = [last[0], Math.max(last[1], hi)];
    else merged.push([lo, hi]);
  }
  return merged;
}

/** What is left of the first list. */
export function subtract(a: readonly Interval[], b: readonly Interval[]): readonly Interval[] {
  if (b.length === 0) return mergeIntervals(a);
  const cuts = mergeIntervals(b);
  return mergeIntervals(a).flatMap(([lo, hi]) => {
    const left: Interval[] = [];
    let from = lo;
    for (const [start, end] of cuts) {
      if (Math.min(hi, end) - Math.max(from, start) <= EPS) continue; // only touches
      if (start - from > EPS) left.push([from, start]);
      from = end;
    }
    if (from === lo || hi - from > EPS) left.push([from, hi]);
    return left;
  });
}

/** Cuts the interval at each of the places inside it. */
export function piecesOf([lo, hi]: Interval, places: readonly number[]): Interval[] {
  const inside = places.filter((place) => place > lo + EPS && place < hi - EPS).sort((a, b) => a - b);
  const pieces: Interval[] = [];
  let from = lo;
  for (const place of [...inside, hi]) {
    if (place - from <= EPS) continue;
    pieces.push([from, place]);
    from = place;
  }
  return pieces;
}

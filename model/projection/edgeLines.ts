// The lines that the edges of parts make in a projection.
import { roundTo } from '#model/rounding.ts';
import { hiddenOf, isHigher } from './above.ts';
import { EPS, type Interval, mergeIntervals, piecesOf, subtract } from './intervals.ts';
import { type Prism, topH } from './prism.ts';

/** A line at c with the run r: along the depth c is a place across the view, and the other way round. */
export interface AxisSegment {
  c: number;
  r: Interval;
  hidden: boolean;
}

/** Segments along and across an axis. */
export type AxisSegments = Record<'along' | 'across', AxisSegment[]>;

/** Joins the segments of each line. What is visible of it anywhere is not hidden as well. */
export function consolidate(segments: readonly AxisSegment[]): AxisSegment[] {
  const lines = new Map<number, { c: number; visible: Interval[]; hidden: Interval[] }>();
  for (const { c, r, hidden } of segments) {
    const place = roundTo(c, 3);
    const line = lines.get(place) ?? { c, visible: [], hidden: [] };
    lines.set(place, line);
    line[hidden ? 'hidden' : 'visible'].push(r);
  }
  return [...lines.values()].flatMap(({ c, visible, hidden }) => [
    ...mergeIntervals(visible).map((r) => ({ c, r, hidden: false })),
    ...subtract(hidden, visible).map((r) => ({ c, r, hidden: true })),
  ]);
}

/** Where the outline turns or ends. */
export function edgesAlong(part: Prism, above: readonly Prism[]): AxisSegment[] {
  const run: Interval = [part.s0, part.s1];
  return part.feats.flatMap(({ u, h }) => {
    const isOver = (other: Prism) => isHigher(other, u, h + EPS);
    if (isOver(part)) return { c: u, r: run, hidden: true }; // under the part's own top
    return segmentsOf(
      u,
      run,
      hiddenOf(run, above, (other) => (isOver(other) ? [[other.s0, other.s1]] : [])),
    );
  });
}

/** The two end faces. */
export function edgesAcross(part: Prism, above: readonly Prism[]): AxisSegment[] {
  const run: Interval = [part.uMin, part.uMax];
  return [part.s0, part.s1].flatMap((face) => {
    const there = above.filter(({ s0, s1 }) => s0 < face + EPS && s1 > face - EPS);
    return segmentsOf(
      face,
      run,
      hiddenOf(run, there, (other) => coveredAcross(part, other)),
    );
  });
}

function coveredAcross(part: Prism, other: Prism): Interval[] {
  const both: Interval = [Math.max(part.uMin, other.uMin), Math.min(part.uMax, other.uMax)];
  if (other.hMin > part.hMax) return [both];
  const turns = [...part.feats, ...other.feats].map(({ u }) => u);
  return piecesOf(both, turns).filter(([from, to]) => {
    const middle = (from + to) / 2;
    return isHigher(other, middle, topH(part.poly, middle) + EPS);
  });
}

function segmentsOf(c: number, run: Interval, hidden: readonly Interval[]): AxisSegment[] {
  const visible = subtract([run], hidden);
  const rest = subtract([run], visible);
  return [...visible.map((r) => ({ c, r, hidden: false })), ...rest.map((r) => ({ c, r, hidden: true }))];
}

// From a set of cells back to an outline in drawing millimetres.
import { dist, distToSegment, signedArea, type Vec } from '#model/geometry/geometry.ts';
import type { Mask } from './cellSets.ts';
import type { RasterGrid } from './raster.ts';

/** Right, down, left, up: the step to the next corner, and from a corner to the cell ahead on the right. */
const HEADINGS = [
  { di: 1, dj: 0, ahead: [0, 0] },
  { di: 0, dj: 1, ahead: [-1, 0] },
  { di: -1, dj: 0, ahead: [-1, -1] },
  { di: 0, dj: -1, ahead: [0, -1] },
] as const;

/**
 * The outline with the largest area, clockwise on screen, with every cell corner on the way. None for an empty set.
 * Cells that only meet in a corner are not joined there.
 */
export function traceOuter({ w, h, x0, y0, cell }: RasterGrid, mask: Mask): Vec[] | undefined {
  /** Cells along whose upper side a walk has come. */
  const passed = new Uint8Array(mask.length);

  /** Round the set with the set on the right, from the upper side of a cell back to it. */
  const walk = (start: number): Vec[] => {
    const ring: Vec[] = [];
    let [i, j, heading] = [start % w, Math.floor(start / w), 0];
    const isSetAhead = (toward: number) => {
      const [di, dj] = (HEADINGS[toward % 4] ?? HEADINGS[0]).ahead;
      return i + di >= 0 && i + di < w && j + dj >= 0 && j + dj < h && mask[(j + dj) * w + i + di] === 1;
    };
    while (heading !== 0 || passed[j * w + i] !== 1) {
      if (heading === 0) passed[j * w + i] = 1;
      ring.push({ x: x0 + i * cell, y: y0 + j * cell });
      const { di, dj } = HEADINGS[heading] ?? HEADINGS[0];
      i += di;
      j += dj;
      if (!isSetAhead(heading)) heading = (heading + 1) % 4;
      else if (isSetAhead(heading + 3)) heading = (heading + 3) % 4;
    }
    return ring;
  };

  let outer: Vec[] | undefined;
  let largest = 0;
  for (let start = 0; start < mask.length; start++) {
    if (mask[start] !== 1 || mask[start - w] === 1 || passed[start] === 1) continue;
    const ring = walk(start);
    const area = signedArea(ring); // negative round a hole
    if (area > largest) [outer, largest] = [ring, area];
  }
  return outer;
}

/** How far the outline of a region drawn by hand may stray from its cells (mm). */
export const outlineTolerance = (cell: number): number => Math.max(1.1 * cell, 0.16);

/** Leaves out the points that lie within the tolerance of the sides that remain. Fewer than 8 points stay. */
export function simplifyClosed(pts: readonly Vec[], tol: number): readonly Vec[] {
  const [first] = pts;
  if (!first || pts.length < 8) return pts;
  const closed = [...pts, first];
  const farthest = indexOfLargest(closed, 1, pts.length, (p) => dist(first, p));
  const kept = new Set([0, farthest]);
  const open: [number, number][] = [
    [0, farthest],
    [farthest, pts.length],
  ];
  for (let stretch = open.pop(); stretch; stretch = open.pop()) {
    const [from, to] = stretch;
    const [a, b] = [closed[from] ?? first, closed[to] ?? first];
    const distance = (p: Vec) => distToSegment(p, a, b);
    const split = indexOfLargest(closed, from + 1, to, distance);
    if (split >= to || distance(closed[split] ?? a) <= tol) continue;
    kept.add(split);
    open.push([from, split], [split, to]);
  }
  return pts.filter((_, i) => kept.has(i));
}

/** The place of the largest point from the one place up to but without the other; the first one among equals. */
function indexOfLargest(pts: readonly Vec[], from: number, to: number, measure: (p: Vec) => number): number {
  let [found, largest] = [from, -Infinity];
  for (let i = from; i < to; i++) {
    const size = measure(pts[i] ?? { x: 0, y: 0 });
    if (size > largest) [found, largest] = [i, size];
  }
  return found;
}

// Closes a freehand stroke of the pass brush into a region.
import { chordFrame } from '#model/geometry/bulge.ts';
import { add, dist, dot, lerp, mul, sub, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { lengthOf, pointsAlong, sumOf } from './contour.ts';
import { fillEnclosed } from './enclosedRegion.ts';
import { clipAgainst, DEFAULT_OVERLAP, nearestOnObstacles, type Polygon, tidyAgainst } from './obstacles.ts';

export interface ClosedStroke {
  poly: Polygon;
  /** Whether the start and the end of the stroke were moved onto a part. */
  snapped: [start: boolean, end: boolean];
  loop: boolean;
  /**
   * How the region was found: as a loop, as the space between the stroke and the parts, or by an arc over the open
   * side.
   */
  method: 'loop' | 'fill' | 'arc';
}

/** Distance of the points of a stroke, and the shortest stroke (mm). */
const SPACING = 0.8;
const MIN_LENGTH = 3;
const MIN_CHORD = 0.5;
const CAP_POINTS = 8;
/** Control point of the cap, in chords. */
const CAP_HEIGHT = 0.22;

/** None for a stroke that is too short. The obstacles are the outlines of the parts around. */
export function closeStroke(stroke: Polygon, obstacles: readonly Polygon[]): ClosedStroke | undefined {
  const pts = pointsAlong(sidesOf(stroke).slice(0, -1), SPACING);
  const [first, last] = [pts[0], pts.at(-1)];
  const length = lengthOf(sidesOf(pts).slice(0, -1));
  if (!first || !last || length < MIN_LENGTH) return undefined;
  if (dist(first, last) <= Math.max(2, 0.12 * length)) {
    const tidy = tidyAgainst(pts, obstacles);
    return { poly: clipAgainst(tidy, obstacles) ?? tidy, snapped: [false, false], loop: true, method: 'loop' };
  }
  const reach = Math.max(4, 0.15 * length);
  const [start, end] = [first, last].map((p) => nearestOnObstacles(p, obstacles, reach));
  const path = [...(start ? [start] : []), ...pts, ...(end ? [end] : [])];
  const snapped: ClosedStroke['snapped'] = [start !== undefined, end !== undefined];
  const enclosed = start && end && fillEnclosed(path, obstacles, DEFAULT_OVERLAP);
  if (enclosed) return { poly: enclosed, snapped, loop: false, method: 'fill' };
  const closed = [...path, ...cap(path, end ?? last, start ?? first)];
  return { poly: tidyAgainst(closed, obstacles), snapped, loop: false, method: 'arc' };
}

/** The points of a flat arc from the end of the path to its start, on the side away from the path. */
function cap(path: Polygon, a: Vec, b: Vec): Vec[] {
  const { mid, n, L } = chordFrame(a, b);
  if (dist(a, b) < MIN_CHORD) return [];
  const middle = mul(sumOf(path), 1 / path.length);
  const control = add(mid, mul(n, CAP_HEIGHT * L * (dot(n, sub(middle, mid)) > 0 ? -1 : 1)));
  return Array.from({ length: CAP_POINTS }, (_, i) => {
    const t = (i + 1) / (CAP_POINTS + 1);
    return lerp(lerp(a, control, t), lerp(control, b, t), t);
  });
}

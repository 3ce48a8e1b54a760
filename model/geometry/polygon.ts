// Plane geometry on closed polygons: the last point joins the first and does not repeat it.
import {
  bboxCenter,
  bboxOf,
  cross,
  distToSegment,
  isVec,
  pointInPolygon,
  signedArea,
  sub,
  type Vec,
} from './geometry.ts';

/** The sides from each point to the next; the closing one is last. */
export function sidesOf(pts: readonly Vec[]): [Vec, Vec][] {
  return pts.map((a, i) => [a, pts[(i + 1) % pts.length] ?? a]);
}

/** A stored polygon as points of one's own; empty when any of it cannot be drawn. */
export function storedPolygon(stored: unknown): Vec[] {
  return Array.isArray(stored) && stored.every(isVec) ? stored.map(({ x, y }) => ({ x, y })) : [];
}

/** Twice as wide and high as given, about the origin: clockwise on screen from the upper left corner. */
export function rectangle(halfWidth: number, halfHeight: number): Vec[] {
  return [
    { x: -halfWidth, y: -halfHeight },
    { x: halfWidth, y: -halfHeight },
    { x: halfWidth, y: halfHeight },
    { x: -halfWidth, y: halfHeight },
  ];
}

/** Whichever way the polygon runs; 0 below three points. */
export const area = (pts: readonly Vec[]): number => Math.abs(signedArea(pts));

/** The centre of the area; of a polygon without area, the centre of its box. */
export function polygonCentroid(pts: readonly Vec[]): Vec {
  const area = signedArea(pts);
  if (Math.abs(area) < 1e-9) return bboxCenter(bboxOf(pts));
  let [x, y] = [0, 0];
  for (const [a, b] of sidesOf(pts)) {
    const share = cross(a, b) / (6 * area);
    x += (a.x + b.x) * share;
    y += (a.y + b.y) * share;
  }
  return { x, y };
}

/** 0 inside the polygon; fewer than three points are endlessly far away. */
export function distToPolygon(p: Vec, poly: readonly Vec[]): number {
  if (poly.length < 3) return Infinity;
  if (pointInPolygon(p, poly)) return 0;
  return sidesOf(poly).reduce((least, [a, b]) => Math.min(least, distToSegment(p, a, b)), Infinity);
}

/** The smallest polygon without a dent that holds all points. */
export function convexHull(pts: readonly Vec[]): Vec[] {
  const sorted = pts.toSorted((a, b) => a.x - b.x || a.y - b.y);
  const half = (row: readonly Vec[]): Vec[] => {
    const hull: Vec[] = [];
    for (const p of row) {
      for (let [a, b] = hull.slice(-2); a && b && cross(sub(b, a), sub(p, b)) <= 0; [a, b] = hull.slice(-2)) hull.pop();
      hull.push(p);
    }
    return hull.slice(0, -1);
  };
  return [...half(sorted), ...half(sorted.toReversed())];
}

const turnsLeft = (a: Vec, b: Vec, c: Vec) => (c.y - a.y) * (b.x - a.x) > (b.y - a.y) * (c.x - a.x);
export const sidesCross = ([a, b]: [Vec, Vec], [c, d]: [Vec, Vec]) =>
  turnsLeft(a, c, d) !== turnsLeft(b, c, d) && turnsLeft(a, b, c) !== turnsLeft(a, b, d);

/** Whether the polygons overlap, or lie no further apart than the gap. */
export const polygonsMeet = (a: readonly Vec[], b: readonly Vec[], gap: number): boolean =>
  a.some((p) => distToPolygon(p, b) <= gap) ||
  b.some((p) => distToPolygon(p, a) <= gap) ||
  sidesOf(a).some((side) => sidesOf(b).some((other) => sidesCross(side, other)));

/** Whether no two sides of the polygon cross; sides that meet in a corner don't count. */
export function simple(pts: readonly Vec[]): boolean {
  const sides = sidesOf(pts);
  // The first side also meets the last one in a corner.
  const others = (i: number) => sides.slice(i + 2, i === 0 ? -1 : undefined);
  return pts.length >= 3 && !sides.some((side, i) => others(i).some((other) => sidesCross(side, other)));
}

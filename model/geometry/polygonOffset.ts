// Growing and shrinking a closed polygon along its corners.
import { add, dist, dot, len, mul, norm, perp, signedArea, sub, type Vec } from './geometry.ts';
import { sidesOf } from './polygon.ts';

/** Closer points count as one. */
const SAME_POINT = 1e-9;
/** A corner moves at most this many times the distance; a sharper one is cut short. */
const MITER_LIMIT = 3;

/** The points without those that repeat the one before, nor one at the end that repeats the first. */
export function distinctPoints(pts: readonly Vec[], tolerance = SAME_POINT): Vec[] {
  const kept: Vec[] = [];
  const repeats = (p: Vec, other: Vec | undefined) => other !== undefined && dist(p, other) < tolerance;
  for (const { x, y } of pts) if (!repeats({ x, y }, kept.at(-1))) kept.push({ x, y });
  const [first, last] = [kept[0], kept.at(-1)];
  return kept.length > 1 && first && repeats(first, last) ? kept.slice(0, -1) : kept;
}

/**
 * Grown by a positive distance, shrunk by a negative one, whichever way the polygon runs. There is one point for each
 * distinct point given; crossings that strong shrinking makes stay.
 */
export function offsetPolygon(pts: readonly Vec[], d: number): Vec[] {
  const corners = distinctPoints(pts);
  const area = signedArea(corners);
  if (corners.length < 3 || d === 0 || Math.abs(area) < 1e-12) return corners;
  const outwards = sidesOf(corners).map(([a, b]) => mul(perp(sub(b, a)), (area > 0 ? -1 : 1) / (dist(a, b) || 1)));
  return corners.map((corner, i) => {
    const [before, after] = [outwards.at(i - 1) ?? corner, outwards[i] ?? corner];
    const both = add(before, after);
    const miter = len(both) < 1e-9 ? after : norm(both);
    const reach = Math.min(Math.abs(d) / Math.max(dot(miter, before), 1e-9), MITER_LIMIT * Math.abs(d));
    return add(corner, mul(miter, Math.sign(d) * reach));
  });
}

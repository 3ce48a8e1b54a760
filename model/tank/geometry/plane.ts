// The plan of a tank: the origin is its centre, y runs downwards, angles are degrees clockwise from the top.
import { degToRad, lerp, lineIntersection, signedArea, sub, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';

export const polar = (radius: number, angle: number): Vec => ({
  x: radius * Math.sin(degToRad(angle)),
  y: -radius * Math.cos(degToRad(angle)),
});

export const circlePoly = (radius: number, corners = 144): Vec[] =>
  Array.from({ length: corners }, (_, at) => polar(radius, (at * 360) / corners));

/** Degrees from one corner to the next, where a circle is drawn in parts. */
const ARC_STEP = 2;

/** A part of a circle, from one angle to the other. */
export function arcLine(radius: number, from: number, to: number): Vec[] {
  const steps = Math.max(1, Math.ceil((to - from) / ARC_STEP));
  return Array.from({ length: steps + 1 }, (_, at) => polar(radius, from + ((to - from) * at) / steps));
}

/** A piece of a ring between two radii and two angles. */
export function arcPoly(r0: number, r1: number, a0: number, a1: number, steps = 10): Vec[] {
  const angles = Array.from({ length: steps + 1 }, (_, at) => a0 + ((a1 - a0) * at) / steps);
  return [...angles.map((angle) => polar(r1, angle)), ...angles.toReversed().map((angle) => polar(r0, angle))];
}

/** The mean of the corners, not the centre of the area: labels stay where users know them. */
export function centroid(poly: readonly Vec[]): Vec {
  const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
  return { x: mean(poly.map(({ x }) => x)), y: mean(poly.map(({ y }) => y)) };
}

/** Its sign tells the side of the line ab. */
const beyond = (a: Vec, b: Vec, p: Vec) => (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);

const side = (a: Vec, b: Vec, p: Vec) => Math.sign(beyond(a, b, p));

/** Whether ab and cd cross. An end that lies on the other one counts, two on one line never cross. */
export const segCross = (a: Vec, b: Vec, c: Vec, d: Vec): boolean =>
  side(a, b, c) !== side(a, b, d) && side(c, d, a) !== side(c, d, b);

/** The part of a polygon inside a convex one. */
export function clipPoly(subject: readonly Vec[], clip: readonly Vec[]): readonly Vec[] {
  const turn = Math.sign(signedArea(clip));
  let kept = subject;
  for (const [at, a] of clip.entries()) {
    const b = clip[(at + 1) % clip.length] ?? a;
    // Most edges of a circle cut nothing off.
    if (kept.some((p) => beyond(a, b, p) * turn < 0)) kept = cutAlong(kept, a, b, turn);
  }
  return kept;
}

const cutAlong = (poly: readonly Vec[], a: Vec, b: Vec, turn: number): Vec[] =>
  sidesOf(poly).flatMap(([p, q]) => {
    const isKept = beyond(a, b, p) * turn >= 0;
    const isNextKept = beyond(a, b, q) * turn >= 0;
    const crossing = isKept === isNextKept ? [] : [lineIntersection(p, sub(q, p), a, sub(b, a)) ?? p];
    return isKept ? [p, ...crossing] : crossing;
  });

/** The part of the segment ab inside a circle about the origin. */
export function clipSegment(a: Vec, b: Vec, radius: number): [Vec, Vec] | undefined {
  const d = sub(b, a);
  const A = d.x ** 2 + d.y ** 2;
  const B = 2 * (a.x * d.x + a.y * d.y);
  const C = a.x ** 2 + a.y ** 2 - radius ** 2;
  const root = B ** 2 - 4 * A * C;
  if (A === 0 || root <= 0) return undefined;
  const t0 = Math.max(0, (-B - Math.sqrt(root)) / (2 * A));
  const t1 = Math.min(1, (-B + Math.sqrt(root)) / (2 * A));
  return t1 - t0 > 1e-6 ? [lerp(a, b, t0), lerp(a, b, t1)] : undefined;
}

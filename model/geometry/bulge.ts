// Circular arcs over a chord, told by their bulge: the height of the arc over half the chord. 1 is a half circle; the
// sign tells the side.
import { add, clamp, dist, dot, lerp, mul, perp, sub, type Vec } from './geometry.ts';

export const MAX_BULGE = 1;
export const DEFAULT_BULGE = 0.35;
export const clampBulge = (bulge: number): number => clamp(bulge, -MAX_BULGE, MAX_BULGE);

export interface ArcGeometry {
  c: Vec;
  r: number;
  /** Angle of the first point seen from the centre, and the signed angle from there to the last one (radians). */
  a0: number;
  sweep: number;
}

/** Middle, unit normal and length of a chord; a chord of no length has no normal and counts as 1 mm long. */
export function chordFrame(a: Vec, b: Vec): { mid: Vec; n: Vec; L: number } {
  const L = dist(a, b) || 1;
  return { mid: lerp(a, b, 0.5), n: mul(perp(sub(b, a)), 1 / L), L };
}

export function arcMid(a: Vec, b: Vec, bulge: number): Vec {
  const { mid, n, L } = chordFrame(a, b);
  return add(mid, mul(n, (bulge * L) / 2));
}

/** None for a straight segment, nor for one whose ends coincide: no circle is given by a single point. */
export function arcGeom(a: Vec, b: Vec, bulge: number): ArcGeometry | undefined {
  if (Math.abs(bulge) < 1e-6 || dist(a, b) === 0) return undefined;
  const { mid, n, L } = chordFrame(a, b);
  const sagitta = (bulge * L) / 2;
  const r = ((L / 2) ** 2 + sagitta ** 2) / (2 * Math.abs(sagitta));
  const c = add(mid, mul(n, sagitta - Math.sign(bulge) * r));
  return { c, r, a0: Math.atan2(a.y - c.y, a.x - c.x), sweep: -4 * Math.atan(bulge) };
}

/** The points between the ends of the arc, at most 7.5° apart. */
export function sampleArc(a: Vec, b: Vec, bulge: number): Vec[] {
  const arc = arcGeom(a, b, bulge);
  if (!arc) return [];
  const { c, r, a0, sweep } = arc;
  const steps = Math.max(4, Math.ceil(Math.abs(sweep) / (Math.PI / 24)));
  return Array.from({ length: steps - 1 }, (_, k) => {
    const angle = a0 + (sweep * (k + 1)) / steps;
    return { x: c.x + r * Math.cos(angle), y: c.y + r * Math.sin(angle) };
  });
}

/** The bulge that takes the arc as far from the chord as p lies. */
export function bulgeFromPoint(a: Vec, b: Vec, p: Vec): number {
  const { mid, n, L } = chordFrame(a, b);
  return clampBulge((2 * dot(sub(p, mid), n)) / L);
}

// Plane geometry: millimetres, x to the right, y downwards; a positive angle turns clockwise on screen.
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { roundTo } from '#model/rounding.ts';

export interface Vec {
  x: number;
  y: number;
}
/** How a part lies in the drawing: mirrored first, then rotated, then moved. */
export interface Placement {
  x: number;
  y: number;
  rot: number;
  flipX: boolean;
}
export interface BBox {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

export const newVec = (x: number, y: number): Vec => ({ x, y });
export { newVec as v };
export const add = (a: Vec, b: Vec): Vec => ({ x: a.x + b.x, y: a.y + b.y });
export const sub = (a: Vec, b: Vec): Vec => ({ x: a.x - b.x, y: a.y - b.y });
export const mul = (a: Vec, k: number): Vec => ({ x: a.x * k, y: a.y * k });
export const dot = (a: Vec, b: Vec): number => a.x * b.x + a.y * b.y;
export const cross = (a: Vec, b: Vec): number => a.x * b.y - a.y * b.x;
export const len = (a: Vec): number => Math.sqrt(a.x * a.x + a.y * a.y);
export const dist = (a: Vec, b: Vec): number => len(sub(a, b));
export const lerp = (a: Vec, b: Vec, t: number): Vec => ({ x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t });
export const perp = (a: Vec): Vec => ({ x: 0 - a.y, y: a.x });
export const degToRad = (degrees: number): number => (degrees * Math.PI) / 180;
export const radToDeg = (radians: number): number => (radians * 180) / Math.PI;
/** The same angle, from 0 to less than 360 degrees. */
export const withinTurn = (degrees: number): number => ((degrees % 360) + 360) % 360;

/** Whether a stored value is a point that can be drawn. */
export const isVec = (value: unknown): value is Vec =>
  isRecord(value) && isFiniteNumber(value.x) && isFiniteNumber(value.y);

/** The lower limit holds where the two cross. */
export const clamp = (n: number, low: number, high: number): number => Math.max(low, Math.min(high, n));

/** The unit vector; (1, 0) for a vector of no length. */
export function norm(a: Vec): Vec {
  const length = len(a);
  return length < 1e-12 ? { x: 1, y: 0 } : { x: a.x / length, y: a.y / length };
}

/** Rounds a stored coordinate. */
export const clean = (n: number, digits = 4): number => roundTo(n, digits);
export const cleanVec = (p: Vec): Vec => ({ x: clean(p.x), y: clean(p.y) });

/** Within half a degree of a quarter turn the turn is exact, without trigonometry. */
export function rotate(p: Vec, deg: number): Vec {
  // The magnitude is rounded, so that a turn and its inverse are treated alike.
  const whole = Math.sign(deg) * Math.round(Math.abs(deg));
  if (whole % 90 === 0) {
    const quarter = ((whole % 360) + 360) % 360;
    if (quarter === 0) return { x: p.x, y: p.y };
    if (quarter === 90) return { x: 0 - p.y, y: p.x };
    if (quarter === 180) return { x: 0 - p.x, y: 0 - p.y };
    return { x: p.y, y: 0 - p.x };
  }
  const [cos, sin] = [Math.cos(degToRad(deg)), Math.sin(degToRad(deg))];
  return { x: p.x * cos - p.y * sin, y: p.x * sin + p.y * cos };
}

export function dirToWorld(t: Placement, d: Vec): Vec {
  return rotate(t.flipX ? { x: 0 - d.x, y: d.y } : d, t.rot);
}
export function dirToLocal(t: Placement, d: Vec): Vec {
  const turned = rotate(d, -t.rot);
  return t.flipX ? { x: 0 - turned.x, y: turned.y } : turned;
}
export const toWorld = (t: Placement, p: Vec): Vec => add(dirToWorld(t, p), t);
/** toWorld for many points of one part: the turn is worked out once. */
export function allToWorld(t: Placement, pts: readonly Vec[]): Vec[] {
  const [right, down] = [dirToWorld(t, { x: 1, y: 0 }), dirToWorld(t, { x: 0, y: 1 })];
  return pts.map(({ x, y }) => ({ x: x * right.x + y * down.x + t.x, y: x * right.y + y * down.y + t.y }));
}
export const toLocal = (t: Placement, p: Vec): Vec => dirToLocal(t, sub(p, t));

/** The smallest box with all points; infinite and empty for none. */
export function bboxOf(points: Iterable<Vec>): BBox {
  const box = { minX: Infinity, minY: Infinity, maxX: -Infinity, maxY: -Infinity };
  for (const { x, y } of points) {
    if (x < box.minX) box.minX = x;
    if (y < box.minY) box.minY = y;
    if (x > box.maxX) box.maxX = x;
    if (y > box.maxY) box.maxY = y;
  }
  return box;
}

export function unionBBox(a: BBox | null | undefined, b: BBox): BBox {
  if (!a) return b;
  return {
    minX: Math.min(a.minX, b.minX),
    minY: Math.min(a.minY, b.minY),
    maxX: Math.max(a.maxX, b.maxX),
    maxY: Math.max(a.maxY, b.maxY),
  };
}

/** Boxes that only touch count as overlapping. */
export function bboxIntersects(a: BBox, b: BBox): boolean {
  return a.minX <= b.maxX && a.maxX >= b.minX && a.minY <= b.maxY && a.maxY >= b.minY;
}

export function inflate(b: BBox, m: number): BBox {
  return { minX: b.minX - m, minY: b.minY - m, maxX: b.maxX + m, maxY: b.maxY + m };
}

export const scaleBox = ({ minX, minY, maxX, maxY }: BBox, k: number): BBox => ({
  minX: k * minX,
  minY: k * minY,
  maxX: k * maxX,
  maxY: k * maxY,
});

export const bboxCenter = (b: BBox): Vec => ({ x: (b.minX + b.maxX) / 2, y: (b.minY + b.maxY) / 2 });

/** Even-odd rule; a point exactly on an edge may fall either way. */
export function pointInPolygon(p: Vec, poly: readonly Vec[]): boolean {
  let inside = false;
  let b = poly.at(-1);
  for (const a of poly) {
    if (b && a.y > p.y !== b.y > p.y && p.x < ((b.x - a.x) * (p.y - a.y)) / (b.y - a.y) + a.x) inside = !inside;
    b = a;
  }
  return inside;
}

/** The place of p's foot on the segment, from 0 at a to 1 at b; 0 for a segment of no length. */
export function segmentParameter(p: Vec, a: Vec, b: Vec): number {
  const along = sub(b, a);
  const square = dot(along, along);
  return square < 1e-12 ? 0 : Math.min(1, Math.max(0, dot(sub(p, a), along) / square));
}
export const closestOnSegment = (p: Vec, a: Vec, b: Vec): Vec => lerp(a, b, segmentParameter(p, a, b));
export const distToSegment = (p: Vec, a: Vec, b: Vec): number => dist(p, closestOnSegment(p, a, b));

/** The tolerance is the sine of the angle between the directions. */
export const areParallel = (d: Vec, e: Vec, tol = 1e-3): boolean => Math.abs(cross(norm(d), norm(e))) < tol;

/** Where the endless lines p + s·d and q + u·e meet. */
export function lineIntersection(p: Vec, d: Vec, q: Vec, e: Vec): Vec | undefined {
  const det = cross(d, e);
  return Math.abs(det) < 1e-9 ? undefined : add(p, mul(d, cross(sub(q, p), e) / det));
}

/** The centre of the circle through three points; none when they lie on a line. */
export function circleCenter(p: Vec, q: Vec, r: Vec): Vec | undefined {
  const [b, c] = [sub(q, p), sub(r, p)];
  const det = 2 * cross(b, c);
  if (Math.abs(det) < 1e-9) return undefined;
  const [bb, cc] = [dot(b, b), dot(c, c)];
  return { x: p.x + (c.y * bb - b.y * cc) / det, y: p.y + (b.x * cc - c.x * bb) / det };
}

export const near = (a: Vec, b: Vec): boolean => Math.abs(a.x - b.x) < 1e-6 && Math.abs(a.y - b.y) < 1e-6;

/** Positive for a polygon that runs clockwise on screen; 0 below three points. */
export function signedArea(pts: readonly Vec[]): number {
  let sum = 0;
  let a = pts.at(-1);
  for (const b of pts) {
    if (a) sum += cross(a, b);
    a = b;
  }
  return pts.length < 3 ? 0 : sum / 2;
}

// Places in the drawing that an object holds itself where others follow a part: both ends of a free dimension, and what a
// weld symbol or note points at beside all edges.
import { isPointPair } from '#model/drawing/annotations/dimension.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { add, clean, cleanVec, isVec, rotate, sub, type Vec } from '#model/geometry/geometry.ts';

/** To be changed in place. */
export function freePoints(o: DrawingObject): Vec[] {
  if (o.type === 'dimension') return o.kind === 'free' && isPointPair(o.pts) ? [...o.pts] : [];
  if (o.type !== 'weld' && o.type !== 'note') return [];
  return o.anchor?.kind === 'point' && isVec(o.anchor.p) ? [o.anchor.p] : [];
}

/** Mirrors them about the line x = c or y = c. */
export function reflectFreePoints(o: DrawingObject, axis: 'x' | 'y', c: number): void {
  const points = freePoints(o);
  for (const p of points) p[axis] = clean(2 * c - p[axis]);
  // The mirrored line has its dimension on the other side, as seen along it.
  if (o.type === 'dimension' && points.length > 0) o.offset = 0 - o.offset;
}

export function turnFreePoints(o: DrawingObject, centre: Vec, degrees: number): void {
  for (const p of freePoints(o)) Object.assign(p, cleanVec(add(centre, rotate(sub(p, centre), degrees))));
}

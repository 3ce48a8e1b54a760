// Moving objects.
import { clampWeldOffset } from '#model/drawing/annotations/annotationWeld.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { listedObjects } from '#model/drawing/objectList.ts';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { add, cleanVec, isVec, type Vec } from '#model/geometry/geometry.ts';
import { followsAny } from './edgeReferences.ts';
import { freePoints } from './freePoints.ts';

/** Locked objects stay. */
export function moveObjects(doc: DrawingDocument, ids: ReadonlySet<string>, dx: number, dy: number): void {
  const moving = listedObjects(doc, ids).filter((o) => !o.locked);
  shiftTogether(moving, { x: dx, y: dy });
}

/** Changes the objects in place. What is attached to a part among them already goes along with the part. */
export function shiftTogether(objects: readonly DrawingObject[], by: Vec): void {
  const parts = new Set(objects.filter(isPart).map(({ id }) => id));
  for (const object of objects) {
    if (followsAny(object, parts)) continue;
    for (const place of placesOf(object, parts.size > 0)) {
      // A weld symbol is drawn no lower than this. Kept lower, it would not follow the next drag upwards.
      const isRise = object.type === 'weld' && place === object.offset;
      const within = isRise ? clampWeldOffset : (p: Vec) => p;
      Object.assign(place, cleanVec(within(add(within(place), by))));
    }
  }
}

/** The records that tell where an object stands. */
function placesOf(o: DrawingObject, withParts: boolean): Vec[] {
  if (isPart(o) || o.type === 'text') return [o];
  if (movesWhole(o, withParts)) return freePoints(o);
  return o.type !== 'dimension' && isVec(o.offset) ? [o.offset] : [];
}

/** A weld symbol or note moves its text only; together with parts, also the free place at which it points. */
export function movesWhole(o: DrawingObject, withParts: boolean): boolean {
  if (isPart(o) || o.type === 'text') return true;
  return freePoints(o).length > 0 && (withParts || o.type === 'dimension');
}

/** Not so a dimension of edges: it follows their parts. */
export const canBeMoved = (o: DrawingObject): boolean => placesOf(o, false).length > 0;

// Finding room for objects that are about to be inserted.
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { bboxIntersects, bboxOf, inflate, unionBBox } from '#model/geometry/geometry.ts';
import { deepCopy } from './copies.ts';
import { shiftTogether } from './move.ts';

const MOST_TRIES = 60;

/**
 * The objects, moved straight down together until their parts lie clear of the existing ones by the margin (mm). The very
 * same list when there is nothing to move.
 */
export function placeClear(existing: readonly DrawingObject[], objs: DrawingObject[], margin = 12): DrawingObject[] {
  const taken = existing.filter(isPart).map(partBBox);
  const box = objs.filter(isPart).map(partBBox).reduce(unionBBox, bboxOf([]));
  let dy = 0;
  for (let tries = 0; tries < MOST_TRIES; tries += 1) {
    const wanted = inflate({ ...box, minY: box.minY + dy, maxY: box.maxY + dy }, margin / 2);
    const hit = taken.filter((other) => bboxIntersects(wanted, other));
    if (hit.length === 0) break;
    dy = Math.max(...hit.map((other) => other.maxY)) + margin - box.minY;
  }
  if (dy === 0) return objs;
  const moved = objs.map(deepCopy);
  shiftTogether(moved, { x: 0, y: dy });
  return moved;
}

// Masks hide a region of one part, or all of it but that region. They lie in the part's own frame and move with it.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isPart, type Part } from '#model/drawing/objects.ts';
import { cleanVec, toLocal, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { storedPolygon } from '#model/geometry/polygon.ts';

/** A mask with fewer corners has no effect, and none is ever written. */
export const MASK_MIN_POINTS = 3;

/** Inside an edit: the draft of the part. */
export function findPart(doc: DrawingDocument, id: string): Part | undefined {
  const object = findObject(doc, id);
  return object && isPart(object) ? object : undefined;
}

/** The corners in the drawing; none when the part has no mask that counts. */
export function maskWorld(part: Part): Vec[] | undefined {
  const corners = storedPolygon(part.mask?.pts);
  return corners.length < MASK_MIN_POINTS ? undefined : corners.map((corner) => toWorld(part, corner));
}

export const maskLocal = (part: Part, points: readonly Vec[]): Vec[] =>
  points.map((point) => cleanVec(toLocal(part, point)));

/** False when there is no such part or the corners are too few. A part that was masked inversely stays so. */
export function setMaskFromWorld(doc: DrawingDocument, id: string, points: readonly Vec[]): boolean {
  const part = findPart(doc, id);
  if (!part || points.length < MASK_MIN_POINTS) return false;
  part.mask = { pts: maskLocal(part, points), ...(part.mask?.invert && { invert: true }) };
  return true;
}

export function moveMaskPoint(doc: DrawingDocument, id: string, index: number, to: Vec): void {
  const part = findPart(doc, id);
  if (part?.mask && storedPolygon(part.mask.pts)[index]) part.mask.pts.splice(index, 1, ...maskLocal(part, [to]));
}

export function toggleMaskInvert(doc: DrawingDocument, id: string): void {
  const mask = findPart(doc, id)?.mask;
  if (!mask) return;
  if (mask.invert) delete mask.invert;
  else mask.invert = true;
}

export function removeMask(doc: DrawingDocument, id: string): void {
  const part = findPart(doc, id);
  if (part) delete part.mask;
}

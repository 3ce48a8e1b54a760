// The place that an object of any kind takes in a drawing.
import { type BBox, bboxOf } from '#model/geometry/geometry.ts';
import type { DrawingDocument } from '../document.ts';
import { type DrawingObject, isAnnotation, isPart } from '../objects.ts';
import { partBBox } from '../parts/outline.ts';
import { annotationBBox } from './annotations.ts';
import { resolveDimension } from './dimension.ts';
import { dimensionPoints } from './dimensionHit.ts';

/** Null for an object that has no place any more, or that a damaged file has spoilt. */
export function objectBox(doc: DrawingDocument, object: DrawingObject): BBox | null {
  try {
    if (isPart(object)) return partBBox(object);
    if (isAnnotation(object)) return annotationBBox(doc, object);
    const drawing = resolveDimension(doc, object);
    return drawing && bboxOf(dimensionPoints(drawing));
  } catch {
    return null; // as in the picture, where the others are drawn all the same
  }
}

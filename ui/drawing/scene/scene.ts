// The picture of one view of a drawing, as SVG text in the drawing's own millimetres.
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import { objectBox } from '#model/drawing/annotations/objectBox.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isAnnotation, isPart, type ViewNumber } from '#model/drawing/objects.ts';
import { type BBox, unionBBox } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';
import { AnnotationShape } from './annotation.ts';
import { DimensionShape } from './dimension.ts';
import { MaskedPart } from './mask.ts';
import { Part } from './parts.ts';
import type { Theme } from './theme.ts';

/** The prefix is that of the scene's definitions. */
export function Scene2(doc: DrawingDocument, view: ViewNumber, prefix: string, theme: Theme): string {
  const pieces = drawnObjects(doc.objects, view).map((object) => objectSvg(doc, object, prefix, theme));
  return element('g', {}, pieces.join(''));
}

/** What the view shows, from the bottom to the top: the first part and the first annotation of the list cover the others. */
export function drawnObjects(objects: readonly DrawingObject[], view: ViewNumber): DrawingObject[] {
  const visible = objects.filter((object) => object.visible[view]);
  return [
    ...visible.filter(isPart).reverse(),
    ...visible.filter((object) => object.type === 'dimension'),
    ...visible.filter(isAnnotation).reverse(),
  ];
}

/** One element; empty for an object that has no place in the drawing any more, or that a damaged file has spoilt. */
export function objectSvg(doc: DrawingDocument, object: DrawingObject, prefix: string, theme: Theme): string {
  try {
    if (isPart(object)) return MaskedPart(object, prefix, Part(object, prefix, theme, doc.settings.passPrefix ?? ''));
    if (isAnnotation(object)) return AnnotationShape(doc, object, theme);
    const drawing = resolveDimension(doc, object);
    return drawing ? DimensionShape(drawing, theme) : '';
  } catch {
    return ''; // the others can be drawn all the same, and this one can still be deleted
  }
}

/** The box of everything that the view shows; null when that is nothing. */
export function sceneBBox(doc: DrawingDocument, view: ViewNumber): BBox | null {
  const boxes = drawnObjects(doc.objects, view).map((object) => objectBox(doc, object));
  const box = boxes.filter((found) => found !== null).reduce<BBox | null>(unionBBox, null);
  return box && box.minX <= box.maxX ? box : null;
}

// What lies under the pointer. Tolerances are in mm of the drawing, the constants in pixels of the screen.
import { annotationHit } from '#model/drawing/annotations/annotations.ts';
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import { dimensionHit } from '#model/drawing/annotations/dimensionHit.ts';
import { objectBox } from '#model/drawing/annotations/objectBox.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { type DrawingObject, isAnnotation, isPart, type Part, type ViewNumber } from '#model/drawing/objects.ts';
import type { WorldEdge } from '#model/drawing/parts/edge.ts';
import { edgeDistance } from '#model/drawing/parts/edgeShape.ts';
import { worldPolygon } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { type BBox, bboxIntersects, bboxOf, inflate, type Vec } from '#model/geometry/geometry.ts';
import { distToPolygon } from '#model/geometry/polygon.ts';
import { oncePerRecord } from '#model/perRecord.ts';

/** How near the pointer has to come to an object, an edge or a point. */
export const HIT_PX = 6;
/** How near a corner of what is being outlined is hit. */
export const CORNER_PX = HIT_PX + 2;
/** Half the side of a handle. */
export const HANDLE_PX = 7;
/** How near a press has to come to a handle. */
export const GRAB_PX = HANDLE_PX + 3;
/** What is pressed moves once the pointer has come so far. */
export const DRAG_START_PX = 3;

/** The object that a press means: dimensions come before annotations, and these before parts. */
export function hitTest(doc: DrawingDocument, view: ViewNumber, p: Vec, tol: number): string | undefined {
  const shown = doc.objects.filter(({ locked, visible }) => !locked && visible[view]);
  for (const test of [isDimensionHit, isAnnotationHit, isPartHit]) {
    const hit = shown.find((object) => isSound(() => test(doc, object, p, tol)));
    if (hit) return hit.id;
  }
  return undefined;
}

type HitTest = (doc: DrawingDocument, object: DrawingObject, p: Vec, tol: number) => boolean;

const isDimensionHit: HitTest = (doc, object, p, tol) => {
  const drawing = object.type === 'dimension' && resolveDimension(doc, object);
  return drawing ? dimensionHit(drawing, p, tol) : false;
};
const isAnnotationHit: HitTest = (doc, object, p, tol) => isAnnotation(object) && annotationHit(doc, object, p, tol);
const isPartHit: HitTest = (_, object, p, tol) => isPart(object) && distToPolygon(p, worldPolygon(object)) <= tol;

/** What a damaged file has spoilt is not drawn, and can't be hit either. */
function isSound(test: () => boolean): boolean {
  try {
    return test();
  } catch {
    return false;
  }
}

/** The nearest named edge in reach, of locked parts too. Arcs only where they are allowed. */
export function edgeAt(
  doc: DrawingDocument,
  view: ViewNumber,
  p: Vec,
  tol: number,
  arcs = false,
): WorldEdge | undefined {
  const reach = inflate(bboxOf([p]), tol);
  let nearest: { edge: WorldEdge; distance: number } | undefined;
  for (const part of doc.objects) {
    if (!isPart(part) || !part.visible[view] || !bboxIntersects(edgesBox(part), reach)) continue;
    for (const edge of worldEdges(part)) {
      const distance = edge.arc && !arcs ? Infinity : edgeDistance(edge, p);
      if (distance <= tol && (!nearest || distance < nearest.distance)) nearest = { edge, distance };
    }
  }
  return nearest?.edge;
}

/** An arc counts with its whole circle. */
const edgesBox = oncePerRecord((part: Part): BBox => {
  const ends = worldEdges(part).flatMap(({ a, b, arc }) => {
    if (!arc) return [a, b];
    const { minX, minY, maxX, maxY } = inflate(bboxOf([arc.c]), arc.r);
    return [
      { x: minX, y: minY },
      { x: maxX, y: maxY },
    ];
  });
  return bboxOf(ends);
});

/** None when the object is gone, or has no place in the drawing. */
export function objectBBox(doc: DrawingDocument, id: string): BBox | undefined {
  const object = findObject(doc, id);
  return (object && objectBox(doc, object)) ?? undefined;
}

// Brings what a new drawing holds into the middle of its views, which become as large as it needs.
import { objectBox } from '#model/drawing/annotations/objectBox.ts';
import type { DrawingDocument, DrawingView } from '#model/drawing/document.ts';
import { shiftTogether } from '#model/edit/move.ts';
import { type BBox, bboxCenter, unionBBox } from '#model/geometry/geometry.ts';

/** Around the content, on both sides together (mm). */
const ROOM = 16;
/** The sizes of views are multiples of it. */
const STEP = 10;

/** The box around all objects, hidden ones too; null when there are none. */
export function contentBox(doc: DrawingDocument): BBox | null {
  const boxes = doc.objects.map((object) => objectBox(doc, object)).filter((box) => box !== null);
  const box = boxes.reduce<BBox | null>(unionBBox, null);
  return box && box.minX <= box.maxX ? box : null;
}

export function fitViews(doc: DrawingDocument, least: DrawingView = { w: 100, h: 70 }): void {
  const drawn = contentBox(doc);
  if (!drawn) return;
  const { x, y } = bboxCenter(drawn);
  shiftTogether(doc.objects, { x: 0 - Math.round(x), y: 0 - Math.round(y) });
  const box = contentBox(doc) ?? drawn;
  const size = (low: number, high: number) =>
    STEP * Math.ceil((2 * Math.max(Math.abs(low), Math.abs(high)) + ROOM) / STEP);
  const view = { w: Math.max(least.w, size(box.minX, box.maxX)), h: Math.max(least.h, size(box.minY, box.maxY)) };
  doc.views = { 1: { ...view }, 2: { ...view } };
}

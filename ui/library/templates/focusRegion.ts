// Where a small picture of a joint should look: at its weld, with the symbol.
import { annotationBBox } from '#model/drawing/annotations/annotations.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type BBox, bboxOf, inflate, unionBBox } from '#model/geometry/geometry.ts';
import { pointedWeld } from '#ui/drawing/picture/pointedWeld.ts';

/** Around the weld, at least (mm) and in its own size. */
const [ROOM, SHARE] = [18, 1.6];

/** In mm of the drawing; none without passes in view 2. */
export function focusRegion(doc: DrawingDocument): BBox | undefined {
  const shown = doc.objects.filter(({ visible }) => visible[2]);
  const weld = pointedWeld(doc, shown);
  if (!weld) return undefined;

  const { minX, minY, maxX, maxY } = bboxOf(weld);
  const room = Math.max(ROOM, SHARE * Math.max(maxX - minX, maxY - minY));
  const region = { minX: minX - 1.4 * room, minY: minY - room, maxX: maxX + 1.4 * room, maxY: maxY + room };
  const symbols = shown.filter((o) => o.type === 'weld');
  const boxes = symbols.map((symbol) => annotationBBox(doc, symbol)).filter((box) => box !== null);
  return boxes.map((box) => inflate(box, 3)).reduce(unionBBox, region);
}

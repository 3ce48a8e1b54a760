// Passes drawn with the pass brush.
import type { DrawingDocument } from '#model/drawing/document.ts';
import {
  type DrawingObject,
  isPart,
  makePass,
  type PassPart,
  type ViewNumber,
  visibleOnlyIn,
} from '#model/drawing/objects.ts';
import { worldPolygon } from '#model/drawing/parts/outline.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { closeStroke } from '#model/passes/brushStroke.ts';
import { polygonToPass } from '#model/passes/contour.ts';
import { nextPassNumber } from './passNumbers.ts';

/** The pass between the stroke and the parts that the view shows; none when the stroke is too short. */
export function brushedPass(doc: DrawingDocument, view: ViewNumber, stroke: readonly Vec[]): PassPart | undefined {
  const shown = doc.objects.filter(isPart).filter((part) => part.visible[view]);
  const closed = closeStroke(stroke, shown.map(worldPolygon));
  const placement = closed && polygonToPass(closed.poly);
  return (
    placement && makePass({ ...placement, number: nextPassNumber(doc.objects), visible: visibleOnlyIn(view, true) })
  );
}

/** The pass with the highest number. */
export function lastPass({ objects }: DrawingDocument): DrawingObject | undefined {
  const highest = nextPassNumber(objects) - 1;
  return objects.find((o) => o.type === 'pass' && o.number === highest);
}

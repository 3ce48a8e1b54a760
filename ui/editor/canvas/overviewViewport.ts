import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { type BBox, inflate, unionBBox } from '#model/geometry/geometry.ts';
import { sceneBBox } from '#ui/drawing/scene/scene.ts';
import { type CanvasSize, fitted, type Viewport } from '#ui/drawing/state/viewport.ts';

/** Between the two views (mm). */
export const OVERVIEW_GAP_MM = 24;
/** What stays free around them for bars and panels (px): on the left and right, above and below. */
export const OVERVIEW_MARGIN = { x: 150, top: 120, bottom: 90 };
/** Between a drawing that is larger than its frame and the edge around it (mm). */
const RIM = 4;

/** What the overview shows of a view: its frame, and the drawing where that reaches beyond. */
export function overviewBox(doc: DrawingDocument, view: ViewNumber): BBox {
  const { w, h } = doc.views[view];
  const drawn = sceneBBox(doc, view);
  const frame = { minX: -w / 2, minY: -h / 2, maxX: w / 2, maxY: h / 2 };
  return drawn ? unionBBox(inflate(drawn, RIM), frame) : frame;
}

/** How far each view is moved to stand beside the other one, on either side of the origin (mm). */
export const overviewShift = (view: ViewNumber, { minX, maxX }: BBox): number =>
  view === 1 ? -OVERVIEW_GAP_MM / 2 - maxX : OVERVIEW_GAP_MM / 2 - minX;

/** Shows both views as large as the canvas allows. */
export function overviewViewport(canvas: CanvasSize, boxes: Record<ViewNumber, BBox>): Viewport {
  const { x, top, bottom } = OVERVIEW_MARGIN;
  const moved = ([1, 2] as const).map((view) => {
    const by = overviewShift(view, boxes[view]);
    return { ...boxes[view], minX: boxes[view].minX + by, maxX: boxes[view].maxX + by };
  });
  return fitted(moved.reduce(unionBBox), canvas, { left: x, top, right: x, bottom });
}

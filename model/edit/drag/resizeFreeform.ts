// Dragging the corners and arcs of a freeform shape.
import type { ShapePart } from '#model/drawing/objects.ts';
import { isArcSeg, segEnds, segsOf } from '#model/drawing/parts/freeform.ts';
import { moveVertex, setBulge } from '#model/drawing/parts/freeformEdits.ts';
import { arcMid, bulgeFromPoint } from '#model/geometry/bulge.ts';
import { add, clean, dirToLocal, toLocal, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { pointToStep } from './grid.ts';

/** Changes the shape in place. The drag is in the drawing; a corner lands on the grid there, given its step. */
export function resizeFreeform(shape: ShapePart, handle: string, drag: Vec, step?: number): void {
  const [, kind, index] = /^([vb]):(\d+)$/.exec(handle) ?? [];
  const i = Number(index);
  const [ends, seg] = [segEnds(shape.pts, i), segsOf(shape)[i]];
  if (!ends || !seg) return;
  const [a, b] = ends;
  if (kind === 'v') {
    const p = add(toWorld(shape, a), drag);
    moveVertex(shape, i, toLocal(shape, step === undefined ? p : pointToStep(p, step)));
  } else {
    const middle = arcMid(a, b, isArcSeg(seg) ? seg.bulge : 0);
    const bulge = bulgeFromPoint(a, b, add(middle, dirToLocal(shape, drag)));
    setBulge(shape, i, step === undefined ? bulge : clean(bulge, 2));
  }
}

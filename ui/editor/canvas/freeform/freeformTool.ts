// What presses and keys do with freeform outlines.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { makeShape, newObjectId, type ShapePart, type ViewNumber, visibleOnlyIn } from '#model/drawing/objects.ts';
import { buildFreeform, freeformSides, isValidFreeform, sidePoints } from '#model/drawing/parts/freeform.ts';
import { snapRegionPoint } from '#model/edit/drag/snapRegion.ts';
import { editFreeform, type FreeformEdit, type FreeformPlace } from '#model/edit/freeformEdit.ts';
import { dist, distToSegment, near, toLocal, type Vec } from '#model/geometry/geometry.ts';
import { placingView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { t } from '#ui/text/lookup.ts';
import { arcSeg, useFreeform } from './freeformStore.ts';

/** Below three corners there is nothing to close. */
export const LEAST_CORNERS = 3;

/** How near the pointer has to come to close or pick an outline, in tolerances. */
const REACH = 1.5;

/** Whether a press there closes the outline. */
export const closesOutline = ([first, ...others]: readonly Vec[], p: Vec, tol: number): boolean =>
  first !== undefined && others.length + 1 >= LEAST_CORNERS && dist(first, p) <= REACH * tol;

/** Places a corner or closes the outline. The tolerance is in mm; a free corner lies exactly under the pointer. */
export function freeformClick(
  doc: DrawingDocument,
  view: ViewNumber,
  p: Vec,
  tol: number,
  alt: boolean,
  free: boolean,
): void {
  const { pts, segs, arcMode } = useFreeform.getState();
  const isArc = alt || arcMode;
  const corner = free ? p : snapRegionPoint(doc, view, p, tol, pts);
  const [first] = pts;
  if (closesOutline(pts, p, tol) || (first && pts.length >= LEAST_CORNERS && near(first, corner))) {
    finishFreeform(isArc);
  } else if (!pts.some((placed) => near(placed, corner))) {
    useFreeform.setState({ pts: [...pts, corner], segs: first ? [...segs, arcSeg(isArc)] : [] });
  }
}

/** Makes a shape of the corners. False when they give none; then they stay. */
export function finishFreeform(closingArc = false): boolean {
  const { pts, segs, arcMode, reset } = useFreeform.getState();
  const { view, addObjectAndSelect } = useStore.getState();
  if (pts.length < LEAST_CORNERS) return false;
  const outline = buildFreeform(pts, [...segs, arcSeg(closingArc || arcMode)]);
  if (!isValidFreeform(outline)) {
    showToast(t('freeform.invalid'), true);
    return false;
  }
  reset();
  const visible = visibleOnlyIn(placingView(view), true);
  addObjectAndSelect(makeShape({ ...outline, id: newObjectId('ff'), visible }));
  return true;
}

/** Takes the last corner back, with the segment that led to it. */
export function freeformPop(): void {
  const { pts, segs } = useFreeform.getState();
  useFreeform.setState({ pts: pts.slice(0, -1), segs: segs.slice(0, Math.max(0, pts.length - 2)) });
}

/** Picks what the handle belongs to, else the segment in reach (mm). */
export function freeformPick(shape: ShapePart, p: Vec, tol: number, handle?: string): void {
  const { setSel } = useFreeform.getState();
  if (handle !== undefined) {
    const [, kind, i] = /^([vb]):(\d+)$/.exec(handle) ?? [];
    if (kind) setSel({ obj: shape.id, kind: kind === 'v' ? 'v' : 's', i: Number(i) });
    return;
  }
  const local = toLocal(shape, p);
  const distances = freeformSides(shape).map((side) => {
    const points = [...sidePoints(side), side.b];
    return Math.min(...points.map((b, i) => distToSegment(local, points[i - 1] ?? b, b)));
  });
  const nearest = Math.min(...distances);
  setSel(nearest <= REACH * tol ? { obj: shape.id, kind: 's', i: distances.indexOf(nearest) } : null);
}

/** One step; what it leads to is picked then. */
export function freeformEdit(id: string, edit: FreeformEdit, label: string): void {
  let place = undefined as FreeformPlace | undefined;
  useStore.getState().exec(label, (draft) => {
    place = editFreeform(draft, id, edit);
  });
  useFreeform.getState().setSel(place ? { obj: id, ...place } : null);
}

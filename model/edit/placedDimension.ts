// Where the pointer puts dimensions: its preview and the placing itself must agree.
import {
  type DimensionDrawing,
  type DimensionKind,
  type EdgeRef,
  findEdges,
  inferKind,
  isPointPair,
  resolveDimension,
} from '#model/drawing/annotations/dimension.ts';
import { type DimensionPlacement, placementFromPoint } from '#model/drawing/annotations/dimensionPlacement.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DimensionObject, makeDimension, type ViewNumber, visibleOnlyIn } from '#model/drawing/objects.ts';
import { atAngle } from '#model/drawing/parts/edgeShape.ts';
import { add, dist, mul, near, type Vec } from '#model/geometry/geometry.ts';

export interface DimensionDraft {
  /** The picked edges. */
  dimDraft: readonly EdgeRef[];
  /** The picked free points. Two of them are measured, whatever edges there are. */
  dimPts: readonly Vec[];
  /** A text in place of the measured value; blank for none. */
  typed: string;
}

/** What a click would place. None when there is nothing to measure yet, or what is picked allows no measurement. */
export function placedDimension(
  doc: DrawingDocument,
  view: ViewNumber,
  { dimDraft, dimPts, typed }: DimensionDraft,
  at: Vec,
): DimensionObject | undefined {
  const text = typed.trim();
  const common = {
    label: text === '' ? { mode: 'auto' as const } : { mode: 'custom' as const, text },
    visible: visibleOnlyIn(view),
  };
  if (isPointPair(dimPts)) {
    const [a, b] = dimPts;
    const placement = dist(a, b) < 1e-6 ? null : placementFromPoint(doc, 'free', [], at, [a, b]);
    return placement ? makeDimension({ ...common, ...placement, kind: 'free', refs: [], pts: [a, b] }) : undefined;
  }
  const kind = inferKind(findEdges(doc, dimDraft) ?? []);
  const placement = kind && placementFromPoint(doc, kind, dimDraft, at);
  return placement ? makeDimension({ ...common, ...placement, kind, refs: [...dimDraft] }) : undefined;
}

/** Where a dimension stands once it was dragged that way, wherever it was grabbed. */
export function movedDimension(doc: DrawingDocument, dimension: DimensionObject, way: Vec): DimensionPlacement | null {
  const drawing = resolveDimension(doc, dimension);
  const from = drawing && placeOf(dimension.kind, drawing);
  return from ? placementFromPoint(doc, dimension.kind, dimension.refs, add(from, way), dimension.pts) : null;
}

/** The point that puts a dimension just where it is drawn. */
function placeOf(kind: DimensionKind, { lines, arrows, arcs }: DimensionDrawing): Vec | undefined {
  const [arc] = arcs;
  if (arc) return add(arc.center, mul(atAngle(arc.a0 + arc.sweep / 2), arc.r));
  const tip = arrows.at(-1)?.tip;
  if (kind !== 'radius' || !tip) return tip;
  // The leader ends beside the arrow's tip: beyond it, or on the way to it.
  const [from, to] = lines[0] ?? [tip, tip];
  return near(to, tip) ? from : to;
}

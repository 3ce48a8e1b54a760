// Where the pointer puts dimensions: its preview and the placing itself must agree.
import { type EdgeRef, findEdges, inferKind, isPointPair } from '#model/drawing/annotations/dimension.ts';
import { placementFromPoint } from '#model/drawing/annotations/dimensionPlacement.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DimensionObject, makeDimension, type ViewNumber, visibleOnlyIn } from '#model/drawing/objects.ts';
import { dist, type Vec } from '#model/geometry/geometry.ts';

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

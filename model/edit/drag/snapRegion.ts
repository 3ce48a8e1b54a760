// Where a point lands that is drawn by hand: a corner of a region or outline, an end of a free dimension.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, type ViewNumber } from '#model/drawing/objects.ts';
import { partBBox, worldOutline } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { bboxIntersects, bboxOf, closestOnSegment, dist, inflate, type Vec } from '#model/geometry/geometry.ts';
import { snapPoint } from './grid.ts';

interface Candidate {
  at: Vec;
  /** Counts as that much nearer than it is (mm). */
  bonus: number;
}

/**
 * The nearest corner within the tolerance (mm), else the nearest point on a straight edge, else the grid point. Passes
 * attract nothing; the region's own points win over corners that are hardly nearer.
 */
export function snapRegionPoint(
  doc: DrawingDocument,
  view: ViewNumber,
  p: Vec,
  tol: number,
  own: readonly Vec[] = [],
): Vec {
  const reach = inflate(bboxOf([p]), tol);
  const parts = doc.objects
    .filter(isPart)
    .filter((part) => part.type !== 'pass' && part.visible[view] && bboxIntersects(partBBox(part), reach));
  const corners = [
    ...own.map((at) => ({ at, bonus: 0.5 * tol })),
    ...parts.flatMap(worldOutline).map((at) => ({ at, bonus: 0.4 * tol })),
  ];
  const edges = parts.flatMap(worldEdges).filter(({ kind, arc }) => kind !== 'axis' && !arc);
  return (
    closest(p, tol, corners) ??
    closest(
      p,
      tol,
      edges.map(({ a, b }) => ({ at: closestOnSegment(p, a, b), bonus: 0 })),
    ) ??
    snapPoint(doc, p)
  );
}

/** The first one found on a tie. */
function closest(p: Vec, tol: number, candidates: readonly Candidate[]): Vec | undefined {
  let best: { at: Vec; away: number } | undefined;
  for (const { at, bonus } of candidates) {
    const distance = dist(p, at);
    if (distance <= tol && (!best || distance - bonus < best.away)) best = { at, away: distance - bonus };
  }
  return best?.at;
}

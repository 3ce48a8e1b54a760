// Where dragged parts land: on the corners, centres and outline points of the other parts, else on the grid. The drag's
// start collects what there is to snap to, so that each pointer move only has to search it.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, type Part, type ViewNumber } from '#model/drawing/objects.ts';
import { partBBox, worldOutline } from '#model/drawing/parts/outline.ts';
import { gridStepMm } from '#model/drawing/settings.ts';
import { bboxCenter, bboxOf, unionBBox, type Vec } from '#model/geometry/geometry.ts';
import { toStep } from './grid.ts';

/** A line on which dragged parts stand now: x = value for the axis "x". */
export interface SnapGuide {
  axis: 'x' | 'y';
  value: number;
}
/** The move to apply (mm). */
export interface SnapResult {
  dx: number;
  dy: number;
  guides: SnapGuide[];
}

/** Coordinates along one axis. Where several are equally near, the first of the list wins. */
export interface SnapTargets {
  list: Float64Array;
  sorted: Float64Array;
}
interface SnapAxis {
  /** Positions of the dragged parts before the drag. */
  mine: readonly number[];
  targets: SnapTargets;
}
/** What a drag needs to snap, for as long as neither the drawing nor the dragged objects change. */
export interface MoveSnap {
  x: SnapAxis;
  y: SnapAxis;
  gridStep: number;
}

/** Part by part its box's low side, centre and high side, then the points of its outline. */
export function targetsOf(parts: readonly Part[]): { xs: Float64Array; ys: Float64Array } {
  const outlines = parts.map(worldOutline).filter(({ length }) => length > 0);
  // Lists of a known length: growing ones take ten times as long.
  const length = outlines.reduce((sum, outline) => sum + 3 + outline.length, 0);
  const [xs, ys] = [new Float64Array(length), new Float64Array(length)];
  let at = 0;
  for (const outline of outlines) {
    const { minX, minY, maxX, maxY } = bboxOf(outline);
    xs.set([minX, (minX + maxX) / 2, maxX], at);
    ys.set([minY, (minY + maxY) / 2, maxY], at);
    at += 3;
    for (const { x, y } of outline) {
      xs[at] = x;
      ys[at] = y;
      at += 1;
    }
  }
  return { xs, ys };
}

export const sortTargets = (list: Float64Array): SnapTargets => ({ list, sorted: list.toSorted() });

/** None when no part is dragged: symbols, notes and texts alone move freely. Without a view all parts are targets. */
export function collectSnap(
  doc: DrawingDocument,
  movingIds: ReadonlySet<string>,
  view?: ViewNumber,
): MoveSnap | undefined {
  const parts = doc.objects.filter(isPart);
  const isMoving = (part: Part) => movingIds.has(part.id) && !part.locked;
  const moving = parts.filter(isMoving);
  const mine = targetsOf(moving);
  if (mine.xs.length === 0) return undefined;
  const box = moving.map(partBBox).reduce(unionBBox);
  const centre = bboxCenter(box);
  const others = targetsOf(parts.filter((part) => !isMoving(part) && (view === undefined || part.visible[view])));
  return {
    x: { mine: distinct([box.minX, centre.x, box.maxX, ...mine.xs]), targets: sortTargets(others.xs) },
    y: { mine: distinct([box.minY, centre.y, box.maxY, ...mine.ys]), targets: sortTargets(others.ys) },
    gridStep: gridStepMm(doc.settings),
  };
}

const distinct = (values: readonly number[]): number[] => [...new Set(values)];

/** The pointer's way, mended so that the parts snap where they come within the threshold (all mm). */
export function snapMove(snap: MoveSnap | undefined, way: Vec, threshold: number, disabled = false): SnapResult {
  if (!snap || disabled) return { dx: way.x, dy: way.y, guides: [] };
  const x = snapAxis(snap.x.mine, way.x, snap.x.targets, snap.gridStep, threshold);
  const y = snapAxis(snap.y.mine, way.y, snap.y.targets, snap.gridStep, threshold);
  const guides: SnapGuide[] = [];
  if (x.guide !== undefined) guides.push({ axis: 'x', value: x.guide });
  if (y.guide !== undefined) guides.push({ axis: 'y', value: y.guide });
  return { dx: x.delta, dy: y.delta, guides };
}

/**
 * The smallest gap between a moved coordinate and a target decides, the first one found on a tie. Without any within the
 * threshold the first coordinate lands on the grid.
 */
export function snapAxis(
  mine: readonly number[],
  delta: number,
  targets: SnapTargets,
  gridStep: number,
  threshold: number,
): { delta: number; guide?: number } {
  let best: { gap: number; from: number; guide: number } | undefined;
  for (const from of mine) {
    const guide = nearest(targets, from + delta);
    const gap = guide === undefined ? Infinity : Math.abs(from + delta - guide);
    if (guide !== undefined && gap <= threshold && (!best || gap < best.gap)) best = { gap, from, guide };
  }
  if (best) return { delta: best.guide - best.from, guide: best.guide };
  const [first = 0] = mine;
  return { delta: toStep(first + delta, gridStep) - first };
}

function nearest({ list, sorted }: SnapTargets, value: number): number | undefined {
  let [low, high] = [0, sorted.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((sorted[middle] ?? Infinity) < value) low = middle + 1;
    else high = middle;
  }
  const [below, above] = [sorted[low - 1], sorted[low]];
  if (below === undefined || above === undefined) return below ?? above;
  const [down, up] = [value - below, above - value];
  if (down !== up) return down < up ? below : above;
  return list.indexOf(below) < list.indexOf(above) ? below : above;
}

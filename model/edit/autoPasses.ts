// Automatic passes: a region drawn corner by corner, and the passes that fill it.
import { dist, type Vec } from '#model/geometry/geometry.ts';
import { simple } from '#model/geometry/polygon.ts';
import {
  type BuildDirection,
  type GeneratedPass,
  generatePasses,
  type PassOrder,
} from '#model/passes/generatePasses.ts';
import { formatGrouping, parseCounts } from '#model/passes/grouping.ts';
import { distributeCounts } from '#model/passes/passCounts.ts';
import { oncePerVersion } from '#model/perRecord.ts';

export interface AutoPassState {
  /** The corners of the region in the order of the clicks. */
  points: readonly Vec[];
  closed: boolean;
  /** Passes of each layer, root layer first, as the user writes them. */
  countsText: string;
  /** What a proposal of the counts goes by. */
  total: number;
  layers: number;
  dir: BuildDirection;
  order: PassOrder;
  /** Number of the first pass. */
  start: number;
}

export const newAutoPasses = (start: number): AutoPassState => ({
  points: [],
  closed: false,
  countsText: '',
  total: 15,
  layers: 4,
  dir: 'up',
  order: 'ltr',
  start,
});

/** A corner on the first one closes the region. */
export function withCorner(auto: AutoPassState, p: Vec, tolerance: number): AutoPassState {
  const { points, closed } = auto;
  const [first, last] = [points[0], points.at(-1)];
  if (first && points.length >= 3 && dist(p, first) <= tolerance) return closeRegion(auto);
  const repeatsLast = last !== undefined && dist(p, last) < 1e-6;
  return closed || repeatsLast ? auto : { ...auto, points: [...points, p] };
}

export const closeRegion = (auto: AutoPassState): AutoPassState =>
  auto.closed || auto.points.length < 3 ? auto : withProposal({ ...auto, closed: true });

/** Opens a closed region again; an open one loses its last corner. */
export function stepBack(auto: AutoPassState): AutoPassState {
  if (auto.closed) return { ...auto, closed: false };
  return auto.points.length === 0 ? auto : { ...auto, points: auto.points.slice(0, -1) };
}

export function withProposal(auto: AutoPassState): AutoPassState {
  const { points, dir, total, layers } = auto;
  return { ...auto, countsText: formatGrouping(distributeCounts(points, dir, total, layers)) };
}

/** None while the region is open, crosses itself or is too small for so many, or the counts can't be read. */
export const autoPasses = oncePerVersion((auto: AutoPassState): readonly GeneratedPass[] => {
  const { points, closed, countsText, dir, order, start } = auto;
  const counts = closed && simple(points) ? parseCounts(countsText) : undefined;
  return counts ? generatePasses({ region: points, counts, direction: dir, order, startNumber: start }) : [];
});

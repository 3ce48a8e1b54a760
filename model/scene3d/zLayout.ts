// Where every part lies along the depth of the joint: s runs from the back face (0) to the viewer, in mm.
import { isWeldPart, type Part } from '#model/drawing/objects.ts';
import {
  type ExtentWarning,
  extentRanges,
  hasOwnRange,
  partRange,
  staggerShifted,
  type ZRange,
} from '#model/drawing/parts/extent.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { type BBox, bboxCenter, bboxIntersects, inflate } from '#model/geometry/geometry.ts';

/** How deep a joint is when its drawing doesn't say. */
export const DEFAULT_DEPTH = 60;
/** Parts that lie closer than this touch. */
const TOUCH = 0.5;
const TOLERANCE = 1e-6;

export interface ZLayoutEntry {
  /** In ascending order; none for a part that has no place within the depth. */
  ranges: ZRange[];
  /** What the part spans, or what the weld has to run along, before its extent is applied. */
  base: ZRange;
  /** The part has no range of its own, the weld runs over its whole base. */
  full: boolean;
  weld: boolean;
  /** What is wrong with the extent of the weld. */
  warnings: ExtentWarning[];
}

/** The place of each part along z, by its id. */
export function zLayout(parts: readonly Part[], depth: number): Map<string, ZLayoutEntry> {
  const shifted = shiftedWelds(parts);
  const limits = limitsAmong(parts, depth);
  return new Map(
    parts.map((part): [string, ZLayoutEntry] => {
      if (!isWeldPart(part)) {
        const base = partRange(part, depth);
        const ranges = base[1] - base[0] > TOLERANCE ? [base] : [];
        return [part.id, { ranges, base, full: !hasOwnRange(part), weld: false, warnings: [] }];
      }
      const { extent } = part;
      const base = weldBase(part, limits, depth);
      const full = extent === undefined || extent.kind === 'full';
      return [part.id, { ...extentRanges(extent, base, shifted.has(part.id)), base, full, weld: true }];
    }),
  );
}

/** The staggered welds that start half a pitch later than the others. */
function shiftedWelds(parts: readonly Part[]): Set<string> {
  return staggerShifted(
    parts.flatMap((part) => {
      const { id, extent } = part;
      if (!isWeldPart(part) || extent?.kind !== 'intermittent' || extent.pattern !== 'staggered') return [];
      const c = bboxCenter(partBBox(part));
      if (Number.isNaN(c.x)) return []; // a part without geometry
      return [{ id, c, alt: extent.alt, side: part.type === 'pass' ? part.side : undefined }];
    }),
  );
}

/** A part that welds on it can't be longer than. */
interface Limit {
  box: BBox;
  range: ZRange;
}

function limitsAmong(parts: readonly Part[], depth: number): Limit[] {
  return parts
    .filter((part) => hasOwnRange(part) && !isWeldPart(part))
    .map((part) => ({ box: inflate(partBBox(part), TOUCH), range: partRange(part, depth) }));
}

/** The length that the parts under a weld share; without such a length, the first part decides. */
function weldBase(weld: Part, limits: readonly Limit[], depth: number): ZRange {
  if (hasOwnRange(weld)) return partRange(weld, depth);
  const box = partBBox(weld);
  let shared: ZRange = [0, depth];
  let first: ZRange | undefined;
  for (const { box: other, range } of limits) {
    if (!bboxIntersects(box, other)) continue;
    first ??= range;
    shared = [Math.max(shared[0], range[0]), Math.min(shared[1], range[1])];
  }
  return first && shared[1] - shared[0] <= TOLERANCE ? first : shared;
}

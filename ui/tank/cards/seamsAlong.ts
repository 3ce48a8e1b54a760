import type { SeamMapState } from '#model/tank/links/seamStatus.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { plateByKey, segmentsOf } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutPlate, LayoutSeam, SeamSegment } from '#model/tank/plates/tankLayout.ts';

/** The seams of a plate. A weld around the tank that is made plate by plate gives the stretch along this one, if any. */
export function seamsAlong({ layout, st }: TankRuleModel, key: string): (LayoutSeam | SeamSegment)[] {
  const plate = plateByKey(layout).get(key);
  return layout.seams.flatMap((seam): (LayoutSeam | SeamSegment)[] => {
    const segments = segmentsOf(layout, seam.key);
    if (seam.kind === 'H') return segments.filter((segment) => plate && isAtEdge(segment, plate));
    if (!seam.plates.includes(key)) return [];
    const isInPieces = segments.some((segment) => st.has(segment.key));
    return isInPieces ? segments.filter((segment) => segment.plate === key) : [seam];
  });
}

/** A stretch without a weld of its own is welded with its whole seam. */
export const statusAlong = (
  { st }: Pick<TankRuleModel, 'st'>,
  seam: LayoutSeam | SeamSegment,
): SeamMapState | undefined => st.get(seam.key) ?? ('seam' in seam ? st.get(seam.seam) : undefined);

/** Horizontal seams name no plates: those of the courses above and below meet them anywhere. */
const isAtEdge = ({ spans, y }: SeamSegment, { rects = [] }: LayoutPlate): boolean =>
  rects.some(
    (rect) =>
      [rect.y, rect.y + rect.h].some((edge) => Math.abs(edge - y) < 1) &&
      spans.some(({ x0, x1 }) => Math.min(x1, rect.x + rect.w) - Math.max(x0, rect.x) > 1),
  );

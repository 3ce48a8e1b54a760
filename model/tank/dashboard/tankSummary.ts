// A whole tank in one line, for a site with several.
import { oncePerVersion } from '#model/perRecord.ts';
import { wholePercent } from '#model/rounding.ts';
import { erectedCount } from '../erection/effectiveErection.ts';
import { standingAlong } from '../links/courseProgress.ts';
import { isAccepted, isNdtDone, isWelded, type MapState } from '../links/seamStatus.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';

export interface TankSummary {
  /** Courses. */
  erected: number;
  courses: number;
  /** Whole percentages of the length of all seams, as in the tank's own total. */
  welded: number;
  ndt: number;
  accepted: number;
}

export const tankSummary: (model: TankRuleModel) => TankSummary = oncePerVersion(({ layout, st, er }) => {
  const parts = layout.seams.flatMap((seam) => standingAlong(layout, st, seam));
  const lengthOf = (some: typeof parts) => some.reduce((sum, { length }) => sum + length, 0);
  const all = lengthOf(parts);
  const share = (isSo: (state: MapState) => boolean) =>
    wholePercent(lengthOf(parts.filter(({ state }) => isSo(state))), all);
  const { erected, total } = erectedCount(er);
  return {
    ...{ erected, courses: total },
    ...{ welded: share(isWelded), ndt: share(isNdtDone), accepted: share(isAccepted) },
  };
});

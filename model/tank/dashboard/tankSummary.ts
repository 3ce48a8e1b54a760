// A whole tank in one line, for a site with several.
import { oncePerVersion } from '../../perRecord.ts';
import { erectedCount } from '../erection/effectiveErection.ts';
import { courseProgress, type ProgressRow } from '../links/courseProgress.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';

export interface TankSummary {
  /** Courses. */
  erected: number;
  courses: number;
  /** Whole percentages of the length of all seams. */
  welded: number;
  ndt: number;
  accepted: number;
}

export const tankSummary: (model: TankRuleModel) => TankSummary = oncePerVersion(({ t, layout, st, er }) => {
  const rows = courseProgress(t, layout, st);
  const length = rows.reduce((sum, row) => sum + row.length, 0) || 1;
  const mean = (of: (row: ProgressRow) => number) =>
    Math.round(rows.reduce((sum, row) => sum + of(row) * row.length, 0) / length);
  const { erected, total } = erectedCount(er);
  return {
    ...{ erected, courses: total },
    welded: mean(({ welded }) => welded),
    ndt: mean(({ ndt }) => ndt),
    accepted: mean(({ accepted }) => accepted),
  };
});

// What the card of a seam tells of its welders.
import { useMemo } from 'react';
import { rateOf } from '#model/weldlog/rates.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldLogStats } from '#model/weldlog/statistics/weldLogStats.ts';
import type { WelderRefs } from '#model/weldlog/welderRef.ts';
import { useAfterFrame } from '#ui/page/useAfterFrame.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import type { WelderCheckInfo } from '../../cards/welderCheck.ts';

/**
 * Adds up the rows of each welder over all the given projects. The rate is worked out from the
 * sums, and not as a mean of the projects' rates: 1 rejected of 10 examined here and 0 of 30 there
 * go into rateOf as 1 and 40.
 */
function summedRates(projects: readonly WeldLogProject[]): WelderCheckInfo['allRates'] {
  const rows = projects.flatMap((project) => weldLogStats(project).byWelder);
  const sums = [...Map.groupBy(rows, ({ key }) => key)].map(([key, ofWelder]) => {
    const sum = (member: 'welds' | 'examined' | 'rejected') => ofWelder.reduce((total, row) => total + row[member], 0);
    const [welds, examined, rejected] = [sum('welds'), sum('examined'), sum('rejected')];
    return [key, { welds, examined, rejected, rejectRate: rateOf(rejected, examined) }] as const;
  });
  return new Map(sums);
}

/**
 * Stops after each project, so that the caller can spread the work. The figures are dropped here;
 * the memo below asks weldLogStats for them again.
 */
function* countEach(projects: readonly WeldLogProject[]) {
  for (const project of projects) {
    weldLogStats(project);
    yield;
  }
}

/** The rates follow a moment later: they rest on the welds of all projects. */
export function useWelderInfo(
  project: WeldLogProject,
  { lookup, external }: WelderRefs,
  issues: WelderCheckInfo['issues'],
): WelderCheckInfo {
  const counted = useAfterFrame(
    useWeldLog((state) => state.projects),
    countEach,
  );
  const { id, rejectThreshold: threshold } = project;
  return useMemo(() => {
    // Looked up among the counted projects, not taken from the argument: until the count is there,
    // `rates` and `allRates` are both empty maps.
    const own = counted?.find((one) => one.id === id);
    const rates = new Map(own && weldLogStats(own).byWelder.map((row) => [row.key, row]));
    return { lookup, checked: external, issues, threshold, rates, allRates: summedRates(counted ?? []) };
  }, [id, threshold, lookup, external, issues, counted]);
}

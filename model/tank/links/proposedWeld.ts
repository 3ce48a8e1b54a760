import { edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { seamOrSegment } from '../numbering/segments.ts';
import { codeKey } from '../record/codes.ts';
import { linksOf } from './linksOf.ts';
import { setSeam } from './seamEdits.ts';
import { hasWork } from './weldWork.ts';

/**
 * A new weld has the next number of the log, which may be the code of a seam. Once somebody gives it another number, it leaves
 * that seam: nobody has put it there, unless something was entered for it by then. `proposed`: the weld as it was added.
 */
export function leaveProposed(
  project: WeldLogProject,
  before: WeldLogProject,
  proposed: WeldRecord | undefined,
): WeldLogProject {
  if (!proposed || hasWork(weldsById(before).get(proposed.id))) return project;
  const { id, weldNo } = proposed;
  const [old, now] = [before, project].map((one) => weldsById(one).get(id)?.weldNo);
  if (now === undefined || now === weldNo || old !== weldNo) return project;
  const tanks = edited(tanksOf(project), (tank) => {
    const key = linksOf(project, tank).seamOfWeld.get(id);
    const code = key && seamOrSegment(layoutOf(tank), key)?.code;
    return code && codeKey(code) === codeKey(weldNo) ? setSeam(tank, key, { weldId: undefined }) : tank;
  });
  return withTanks(project, tanks);
}

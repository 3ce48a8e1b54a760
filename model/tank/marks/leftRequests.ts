/*
 * Takes out of each tank the marks that came from a request which no longer has a row for their
 * weld. The project goes down to its tanks and their seams, and comes back as the same object if
 * no mark was dropped.
 */
import { edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { linksOf } from '../links/linksOf.ts';
import { seamEntry } from '../record/entries.ts';
import type { NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { removeMark } from './storedMarks.ts';

/** A request that is deleted, or has no row for the weld any more, asks for nothing on its seam. */
export function withoutLeftRequests(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withoutLeft(project, tank));
  return next === tanks ? project : withTanks(project, next);
}

function withoutLeft(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { bySeam } = linksOf(project, tank);
  // The row must match in number and in method: an RT mark goes if its request now lists the weld
  // for UT only. A mark whose source has no request number stays.
  const isLeft = ({ method, source }: NdtMark, weldId: string) =>
    source.kind === 'request' &&
    Boolean(source.requestNo) &&
    !requestRowsOf(project, weldId).some(
      ({ request, item }) => request.no === source.requestNo && item.method === method,
    );
  // Removals gather in next while the loops read the marks from the unchanged tank, so dropping
  // one mark does not disturb the walk.
  let next = tank;
  for (const [key, weld] of bySeam)
    for (const mark of seamEntry(tank, key).marks ?? [])
      if (isLeft(mark, weld.id)) next = removeMark(next, key, mark.key);
  return next;
}

import { changed, edited } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtMethod, WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { isNdtMethod } from '#model/weldlog/status/weldStatus.ts';
import { tankOfWeld } from '#model/weldlog/tankViews.ts';
import { repairedFilms } from '../marks/weldFilms.ts';
import { marksUnder } from './gates.ts';
import { hasResult, isDone } from './markResults.ts';
import { tankRulesOf } from './tankRules.ts';

/**
 * A weld that has lost its seam is still to be examined as that had asked for, until it lies on one again or somebody enters by
 * which methods.
 */
export function keepAsked(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project.welds === before.welds) return project;
  const welds = edited(project.welds, (weld) => {
    const old = weldsById(before).get(weld.id);
    if (old === weld) return weld;
    const isLost = old && weld.unplaced !== undefined && deepEqual(old.ndtRequired, weld.ndtRequired);
    if (!isLost) return changed(weld, { seamNdt: undefined });
    return old.unplaced === undefined ? changed(weld, { seamNdt: askedOf(before, old) }) : weld;
  });
  return changed(project, { welds });
}

/** One for each examination, with those that have accepted the weld by the same methods. */
function askedOf(project: WeldLogProject, weld: WeldRecord): readonly NdtMethod[] | undefined {
  const tank = tankOfWeld(project, weld);
  const { plan, links, layout } = tank ? tankRulesOf(project, tank) : {};
  const key = links?.seamOfWeld.get(weld.id);
  if (!plan || !links || !layout || key === undefined) return undefined;
  const again = repairedFilms(plan, weld).map(({ first }) => first.method);
  const due = marksUnder(plan, links, layout, key).flatMap(({ method, status, resultId = '' }) => {
    const isOpen = !isDone(status) && status !== 'dismissed' && !hasResult(weld, resultId);
    return isOpen && method !== 'VT' && isNdtMethod(method) ? [method] : [];
  });
  const open = [...due, ...again];
  const done = weld.ndt.flatMap(({ method, result }) => (result === 'accept' && open.includes(method) ? [method] : []));
  return open.length > 0 ? [...open, ...done] : undefined;
}

/*
 * Compares a project with its state before an edit and carries over what a tank had asked of welds
 * that have since lost their seam. The welds come first: each newly lost one gets the list of
 * methods still open under the old plan. The requests follow, where the rows that no tank asks for
 * any more are marked so that the film the tank had shown stays their answer. Both steps read the
 * old project, because the new one no longer ties these welds to a seam.
 */
import { changed, edited } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { NdtRequest, NdtRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtMethod, WeldRecord } from '#model/weldlog/record/weld.ts';
import { filmShown, filmsAsked, mayAnswer } from '#model/weldlog/status/openRows.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { isNdtMethod } from '#model/weldlog/status/weldStatus.ts';
import { tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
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
    // Being placed again or a change to ndtRequired ends this state, and the kept methods are
    // cleared below.
    const isLost = old && weld.unplaced !== undefined && deepEqual(old.ndtRequired, weld.ndtRequired);
    if (!isLost) return changed(weld, { seamNdt: undefined });
    // Worked out only at the moment of loss. A weld that was unplaced before has no seam in the
    // old plan either, so asking again would wipe its list.
    return old.unplaced === undefined ? changed(weld, { seamNdt: askedOf(before, old) }) : weld;
  });
  return withAnswersKept(changed(project, { welds }), before);
}

/** The film that a tank had for a request stays its answer once the seam is gone: the weld's others are none. */
function withAnswersKept(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  const [old, now] = [tanksOf(before), tanksOf(project)];
  if (old.every((tank) => now.includes(tank))) return project;
  const lost = new Map(old.flatMap((tank) => [...filmsAsked(tank)]));
  // A row that some tank still asks for isn't lost, even if that tank was changed.
  for (const tank of now) for (const row of filmsAsked(tank).keys()) lost.delete(row);
  if (lost.size === 0) return project;
  const kept = (item: NdtRequestItem, { date }: NdtRequest): NdtRequestItem => {
    const weld = lost.get(item.id)?.result ? weldsById(project).get(item.weldId) : undefined;
    const film = weld?.unplaced === undefined ? undefined : filmShown(before, item);
    if (!weld || !film || film.id !== lost.get(item.id)?.result || (film.date && film.date < date)) return item;
    // If f1, f2 and f3 could all answer the row and the tank had shown f2, then f1 and f3 join the
    // known ones.
    const others = weld.ndt.flatMap((one) => (one.id !== film.id && mayAnswer(one, item) ? one.id : []));
    return others.length > 0 ? changed(item, { known: [...(item.known ?? []), ...others] }) : item;
  };
  const requests = edited(project.requests, (request) =>
    changed(request, { items: edited(request.items, (item) => kept(item, request)) }),
  );
  return changed(project, { requests });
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
  // Methods repeat on purpose: two open RT marks and one accepted RT give RT three times. With
  // nothing open, accepted results alone give no list.
  return open.length > 0 ? [...open, ...done] : undefined;
}

// After every change of a project the seams of its tanks find their welds. What was found by its code is stored: from then
// on it holds, whatever number the weld gets, and whatever code the seam.
import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tankOfWeld, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { followWelds } from './followWelds.ts';
import { keepLinks, linksOf } from './linksOf.ts';
import { setSeams } from './seamEdits.ts';

/**
 * The project with its links stored: the very same one when there was nothing to store. From the project before the change
 * follows which welds have just lost their seam.
 */
export function syncTankLinks(changedProject: WeldLogProject, before: WeldLogProject = changedProject): WeldLogProject {
  const project = withUnplaced(followWelds(changedProject, before), before);
  const placed = tanksOf(project).reduce((next, tank) => {
    const linked = withLinks(next, tank);
    return withWeldsOf(linked === tank ? next : withTank(next, tank, linked), linked);
  }, project);
  return withStillUnplaced(placed, before);
}

const withTank = (project: WeldLogProject, tank: TankDefinition, next: TankDefinition) =>
  withTanks(
    project,
    edited(tanksOf(project), (one) => (one === tank ? next : one)),
  );

function withLinks(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { implicit, bySeam } = linksOf(project, tank);
  const found = new Map([...implicit].map((key) => [bySeam.get(key)?.id, key]));
  const isOnAnother = (weldId = '') => {
    const weld = weldsById(project).get(weldId);
    return weld !== undefined && (tankOfWeld(project, weld) ?? tank).id !== tank.id;
  };
  // A seam that is gone may come back, and a weld that was moved to another tank: by then it lies elsewhere.
  const hasOthers = tanksOf(project).length > 1;
  const isLeft = (weldId: string | undefined) => found.has(weldId) || (hasOthers && isOnAnother(weldId));
  const keys = found.size === 0 && !hasOthers ? [] : Object.keys(tank.seamData);
  const left = keys.filter((key) => isLeft(seamEntry(tank, key).weldId));
  const next = setSeams(tank, [
    ...left.map((key) => [key, { weldId: undefined }] as const),
    ...[...found].map(([weldId, key]) => [key, { weldId }] as const),
  ]);
  keepLinks(next, tank);
  return next;
}

/** Where there are several tanks, their welds name them. */
function withWeldsOf(project: WeldLogProject, tank: TankDefinition): WeldLogProject {
  if (tanksOf(project).length < 2) return project;
  const { seamOfWeld } = linksOf(project, tank);
  const welds = edited(project.welds, (weld) => (seamOfWeld.has(weld.id) ? changed(weld, { tankId: tank.id }) : weld));
  return changed(project, { welds });
}

/**
 * A weld that has lost its seam says so: any other seam that comes to bear its number would take it, with the results and
 * approvals of another place. It waits until somebody places or renumbers it, or defines its tank anew.
 */
function withUnplaced(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project === before) return project;
  const tanks = tanksOf(before);
  const isSame = tanks.length === tanksOf(project).length && tanksOf(project).every((tank, at) => tank === tanks[at]);
  const placed = isSame ? NOWHERE : storedPlaces(project);
  const left = isSame ? NOWHERE : new Map([...storedPlaces(before)].filter(([id]) => !placed.has(id)));
  const anew = new Map(tanksOf(project).flatMap(({ id, tag }) => (tankById(before, id) ? [] : [[tag, id]])));
  const tags = new Map(tanks.map(({ id, tag }) => [tag, tankById(project, id)?.tag]));
  const known = weldsById(before);
  const welds = edited(project.welds, (weld) => {
    const { id, weldNo, tankId, unplaced = left.get(id) } = weld;
    if (unplaced === undefined) return weld;
    const old = known.get(id);
    const isMeant = old?.weldNo !== weldNo || (tankId !== undefined && old.tankId !== tankId);
    if (isMeant || placed.has(id)) return changed(weld, { unplaced: undefined });
    const tank = anew.get(unplaced);
    if (tank !== undefined) return changed(weld, { unplaced: undefined, tankId: tank });
    return changed(weld, { unplaced: tags.get(unplaced) ?? unplaced });
  });
  return changed(project, { welds });
}

const NOWHERE: ReadonlyMap<string, string> = new Map();

/** Its new number may name no seam either, nor may the one that it bears on the tank to which somebody has moved it. */
function withStillUnplaced(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project === before) return project;
  const known = weldsById(before);
  const welds = edited(project.welds, (weld) => {
    const old = known.get(weld.id);
    if (!old || old === weld || weld.unplaced !== undefined) return weld;
    const from = old.tankId === weld.tankId ? undefined : tankOfWeld(before, old);
    const hasMoved = from !== undefined && linksOf(before, from).seamOfWeld.has(old.id);
    const unplaced = hasMoved ? tankOfWeld(project, weld)?.tag : old.unplaced;
    const isPlaced = () => tanksOf(project).some((tank) => linksOf(project, tank).seamOfWeld.has(weld.id));
    return unplaced === undefined || isPlaced() ? weld : changed(weld, { unplaced });
  });
  return changed(project, { welds });
}

/** The tags of the tanks on which welds lie by a stored link, by the ids of the welds. */
function storedPlaces(project: WeldLogProject): ReadonlyMap<string, string> {
  const places = new Map<string, string>();
  for (const tank of tanksOf(project)) {
    const { bySeam, implicit } = linksOf(project, tank);
    for (const [key, { id }] of bySeam) if (!implicit.has(key)) places.set(id, tank.tag);
  }
  return places;
}

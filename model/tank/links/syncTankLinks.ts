// After every change of a project the seams of its tanks find their welds. What was found by its code is stored: from then
// on it holds, whatever number the weld gets, and whatever code the seam.
import { changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import type { TankDefinition } from '../record/tank.ts';
import { keepLinks, linksOf } from './linksOf.ts';
import { setSeams } from './seamEdits.ts';
import { hasWork } from './weldWork.ts';

/**
 * The project with its links stored: the very same one when there was nothing to store. From the project before the change
 * follows which welds have just lost their seam.
 */
export const syncTankLinks = (project: WeldLogProject, before: WeldLogProject = project): WeldLogProject =>
  tanksOf(project).reduce(withLinksOf, withUnplaced(project, before));

function withLinksOf(project: WeldLogProject, tank: TankDefinition): WeldLogProject {
  const { implicit, bySeam, seamOfWeld } = linksOf(project, tank);
  const linked = setSeams(
    tank,
    [...implicit].map((key) => [key, { weldId: bySeam.get(key)?.id }]),
  );
  keepLinks(linked, tank);
  const old = tanksOf(project);
  const tanks = edited(old, (one) => (one === tank ? linked : one));
  // Where there are several tanks, their welds name them.
  const welds = edited(project.welds, (weld) =>
    tanks.length > 1 && seamOfWeld.has(weld.id) ? changed(weld, { tankId: tank.id }) : weld,
  );
  return changed(tanks === old ? project : withTanks(project, tanks), { welds });
}

/**
 * An examined weld that has lost its seam says so: any other seam that comes to bear its number would take it, with the results
 * of another place. It waits until somebody places or renumbers it, or defines its tank anew.
 */
function withUnplaced(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project === before) return project;
  const [tanks, old] = [tanksOf(project), tanksOf(before)];
  const isSame = tanks.length === old.length && tanks.every((tank, at) => tank === old[at]);
  const [had, has] = [before, project].map((one) => (isSame ? NOWHERE : storedPlaces(one))) as [Places, Places];
  const known = weldsById(before);
  const welds = edited(project.welds, (weld) => {
    const { id, weldNo, tankId, unplaced = hasWork(weld) ? had.get(id) : undefined } = weld;
    if (unplaced === undefined) return weld;
    const was = known.get(id);
    const isMeant = has.has(id) || was?.weldNo !== weldNo || (tankId !== undefined && was.tankId !== tankId);
    if (isMeant) return changed(weld, { unplaced: undefined });
    const anew = tanks.find((tank) => tank.tag === unplaced && !tankById(before, tank.id));
    return changed(weld, anew ? { unplaced: undefined, tankId: anew.id } : { unplaced });
  });
  return changed(project, { welds });
}

type Places = ReadonlyMap<string, string>;
const NOWHERE: Places = new Map();

/** The tags of the tanks on which welds lie by a stored link, by the ids of the welds. */
function storedPlaces(project: WeldLogProject): Places {
  const places = new Map<string, string>();
  for (const tank of tanksOf(project)) {
    const { bySeam, implicit } = linksOf(project, tank);
    for (const [key, { id }] of bySeam) if (!implicit.has(key)) places.set(id, tank.tag);
  }
  return places;
}

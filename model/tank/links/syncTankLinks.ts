// After every change of a project the seams of its tanks find their welds. What was found by its code is stored: from then
// on it holds, whatever number the weld gets, and whatever code the seam.
import { changed, edited } from '../../change.ts';
import { isRecord } from '../../read.ts';
import type { WeldLogProject } from '../../weldlog/record/project.ts';
import type { WeldRecord } from '../../weldlog/record/weld.ts';
import { tankById, tanksOf, withTanks } from '../../weldlog/tankViews.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { weldPlaces } from './codeKeys.ts';
import { followWelds } from './followWelds.ts';
import { keepLinks, linksOf } from './linksOf.ts';
import { setSeams } from './seamEdits.ts';

/**
 * The project with its links stored: the very same one when there was nothing to store. From the project before the change
 * follows which welds have just lost their seam.
 */
export function syncTankLinks(changedProject: WeldLogProject, before: WeldLogProject = changedProject): WeldLogProject {
  const project = followWelds(changedProject, before);
  const displaced = displacedWelds(project, before);
  return tanksOf(project).reduce((next, tank) => {
    const linked = withLinks(next, refusing(next, tank, displaced));
    return withWeldsOf(linked === tank ? next : withTank(next, tank, linked), linked);
  }, project);
}

const withTank = (project: WeldLogProject, tank: TankDefinition, next: TankDefinition) =>
  withTanks(
    project,
    edited(tanksOf(project), (one) => (one === tank ? next : one)),
  );

function withLinks(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { implicit, bySeam } = linksOf(project, tank);
  const next = setSeams(
    tank,
    [...implicit].map((key) => [key, { weldId: bySeam.get(key)?.id }]),
  );
  keepLayout(next, tank);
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

/** The welds, by their ids, whose seams went with a tank or a course. */
function displacedWelds(project: WeldLogProject, before: WeldLogProject): ReadonlySet<string> {
  const displaced = new Set<string>();
  for (const tank of tanksOf(before)) {
    const next = tankById(project, tank.id);
    if (next === tank) continue;
    const welds = next ? orphanedWelds(next, tank) : linksOf(before, tank).seamOfWeld.keys();
    for (const id of welds) displaced.add(id);
  }
  return displaced;
}

const orphanedWelds = ({ orphans = [] }: TankDefinition, before: TankDefinition): string[] =>
  orphans.slice(before.orphans?.length ?? 0).flatMap((orphan) => {
    const seamData = isRecord(orphan) && isRecord(orphan.seamData) ? orphan.seamData : {};
    return Object.keys(seamData).flatMap((key) => seamEntry({ seamData }, key).weldId || []);
  });

/**
 * Seams that now bear the code of a displaced weld would take it at once, with the results and approvals of another place.
 * They are stored as not linked: a user decides.
 */
function refusing(project: WeldLogProject, tank: TankDefinition, displaced: ReadonlySet<string>): TankDefinition {
  if (displaced.size === 0) return tank;
  const { implicit, bySeam } = linksOf(project, tank);
  const isDisplaced = (weld: WeldRecord | undefined) => weld === undefined || displaced.has(weld.id);
  const places = weldPlaces(layoutOf(tank));
  const codes = new Set(
    places.filter(({ key }) => implicit.has(key) && isDisplaced(bySeam.get(key))).map(({ code }) => code),
  );
  if (codes.size === 0) return tank;
  // Others with the same code would be the next to take it.
  const refused = places.filter(({ key, code }) => codes.has(code) && isDisplaced(bySeam.get(key)));
  const next = setSeams(
    tank,
    refused.map(({ key }) => [key, { weldId: '' }]),
  );
  keepLayout(next, tank);
  return refusing(project, next, displaced);
}

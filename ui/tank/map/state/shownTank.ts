// The tank that an act is about. The act keeps its project and tank, whatever the user opens while it waits for an answer;
// how they stand is taken anew after each wait.
import { changed } from '#model/change.ts';
import { type TankRuleModel, tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { isViewOf, projectView, type TankView } from '#model/weldlog/tankViews.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';

export interface TankPlace {
  project: string;
  tank: string;
}

/** How it stands. */
export interface TankNow {
  place: TankPlace;
  view: TankView;
  model: TankRuleModel;
}

/** Undefined when the tank or its project is gone. */
export function tankNow(place: TankPlace): TankNow | undefined {
  const project = useWeldLog.getState().projects.find(({ id }) => id === place.project);
  const view = project && projectView(project, place.tank);
  if (!view || !isViewOf(view, place.tank)) return undefined;
  return { place, view, model: tankRuleModelFor(view, view.tank) };
}

/** The one that the page shows. */
export function shownTank(): TankNow | undefined {
  const view = activeProject(useWeldLog.getState());
  return view?.tank && tankNow({ project: view.id, tank: view.tank.id });
}

/**
 * One undo step for the tank and its project. False when nothing is different, the user is not allowed to (and was told), or
 * the tank is gone.
 */
export const changeProject = (
  { project, tank }: TankPlace,
  edit: (view: TankView, model: TankRuleModel) => WeldLogProject,
): boolean => useWeldLog.getState().changeTank(project, tank, (view) => edit(view, tankRuleModelFor(view, view.tank)));

/** The same for the tank alone. */
export const setTank = (
  place: TankPlace,
  edit: (tank: TankDefinition, model: TankRuleModel) => TankDefinition,
): boolean => changeProject(place, (view, model) => changed(view, { tank: edit(view.tank, model) }));

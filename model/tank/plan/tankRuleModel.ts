// Everything that the screens of a tank show of its seams: the plan of its rules, what they hold back, and how each stands.
import { oncePerVersion } from '#model/perRecord.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { StatusGate } from '#model/weldlog/status/tankGates.ts';
import { type SeamMapState, seamStatus } from '../links/seamStatus.ts';
import type { TankDefinition } from '../record/tank.ts';
import { type TankRules, tankRulesOf } from './tankRules.ts';

export interface TankRuleModel extends Omit<TankRules, 'gates' | 'requirements'> {
  t: TankDefinition;
  /** The welds that are held back, by their ids. */
  gates: ReadonlyMap<string, StatusGate>;
  /** The state of every seam, and of every segment with a weld of its own. */
  st: ReadonlyMap<string, SeamMapState>;
}

const modelsOf = oncePerVersion((_: WeldLogProject) => new Map<TankDefinition, TankRuleModel>());

/** The same state of a project gives the same model. */
export function tankRuleModelFor(project: WeldLogProject, tank: TankDefinition): TankRuleModel {
  const models = modelsOf(project);
  const model = models.get(tank) ?? buildModel(project, tank);
  models.set(tank, model);
  return model;
}

/** The rules for the tank that the view shows. */
export const tankRuleModel = (view: WeldLogProject): TankRuleModel | undefined =>
  view.tank && tankRuleModelFor(view, view.tank);

function buildModel(project: WeldLogProject, t: TankDefinition): TankRuleModel {
  const { gates: gatesOf, requirements: _, ...rules } = tankRulesOf(project, t);
  const [{ layout, links }, gates] = [rules, gatesOf()];
  const units = [...layout.seams, ...layout.segments.filter(({ key }) => links.bySeam.has(key))];
  const st = new Map(
    units.map(({ key }) => {
      const weld = links.bySeam.get(key);
      return [key, seamStatus(weld, project, weld && gates.get(weld.id)?.status)];
    }),
  );
  return { t, ...rules, gates, st };
}

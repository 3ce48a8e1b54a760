// The weld log asks what the rules of a project's tanks hold back, and what they ask for.
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { registerRequirementProvider, registerStatusGate } from '#model/weldlog/status/tankGates.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { type TankRules, tankRulesOf } from './tankRules.ts';

export function registerTankRules(): void {
  registerStatusGate(byWeld(({ gates }) => gates()));
  registerRequirementProvider(byWeld(({ requirements }) => requirements()));
}

type ByWeld<Value> = ReadonlyMap<string, Value>;

/**
 * What holds for the welds of all tanks of a project. As long as nothing in it is different, it is the very same map after every edit: by that a
 * table knows that it need not be drawn anew.
 */
function byWeld<Value>(of: (rules: TankRules) => ByWeld<Value>): (project: WeldLogProject) => ByWeld<Value> {
  const last = new Map<string, ByWeld<Value>>();
  return (project) => {
    const found = tanksOf(project).map((tank) => of(tankRulesOf(project, tank)));
    const next = found.length === 1 && found[0] ? found[0] : new Map(found.flatMap((one) => [...one]));
    const before = last.get(project.id);
    const answer = before && isSame(before, next) ? before : next;
    last.set(project.id, answer);
    return answer;
  };
}

const isSame = (a: ByWeld<unknown>, b: ByWeld<unknown>): boolean =>
  a === b || (a.size === b.size && [...a].every(([id, value]) => deepEqual(value, b.get(id))));

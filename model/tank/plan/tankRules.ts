// What the rules say of a tank, kept by the tank and its welds: an edit makes several projects, and so does a view of one,
// but the tank and its welds mostly stay.
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { DerivedRequirement, StatusGate } from '#model/weldlog/status/tankGates.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { activeSeams, type EffectiveErection, effectiveErection } from '../erection/effectiveErection.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf, weldsOfTank } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import type { RulePlan } from '../marks/plannedMark.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { statusGates } from './gates.ts';
import { requirementsOf } from './requirements.ts';
import { ruleMarks } from './ruleMarks.ts';

type ByWeld<Value> = ReadonlyMap<string, Value>;

export interface TankRules {
  layout: TankLayout;
  links: TankLinks;
  er: EffectiveErection;
  /** The keys of the seams that are in fit-up or welded. */
  active: ReadonlySet<string>;
  plan: RulePlan;
  gates: () => ByWeld<StatusGate>;
  requirements: () => ByWeld<DerivedRequirement>;
}

const rulesByTank = new WeakMap<TankDefinition, WeakMap<readonly WeldRecord[], TankRules>>();

export function tankRulesOf(project: WeldLogProject, tank: TankDefinition): TankRules {
  const known = rulesByTank.get(tank) ?? new WeakMap<readonly WeldRecord[], TankRules>();
  const welds = weldsOfTank(project, tank);
  const rules = known.get(welds) ?? workedOut(project, tank);
  rulesByTank.set(tank, known.set(welds, rules));
  return rules;
}

function workedOut(project: WeldLogProject, t: TankDefinition): TankRules {
  const [layout, links] = [layoutOf(t), linksOf(project, t)];
  const er = effectiveErection(t, layout, links);
  const active = activeSeams(t, layout, er, links);
  const plan = ruleMarks({ t, layout, links, active });
  return {
    ...{ layout, links, er, active, plan },
    gates: onDemand(() => statusGates(plan, links, layout)),
    requirements: onDemand(() => requirementsOf(t, layout, links, plan)),
  };
}

/** Works out the rules of all tanks of a project in steps: the first time a large one takes a tenth of a second. */
export function* prepareRules(project: WeldLogProject): Generator<void, void> {
  for (const tank of tanksOf(project)) {
    layoutOf(tank);
    yield;
    linksOf(project, tank);
    yield;
    tankRulesOf(project, tank).gates();
    yield;
  }
}

function onDemand<Answer extends object>(compute: () => Answer): () => Answer {
  let answer: Answer | undefined;
  return () => (answer ??= compute());
}

/** Hands everything on to the tank's next state, in which nothing is new but the numbers of films that the plan has given. */
export function keepRules(project: WeldLogProject, tank: TankDefinition, next: TankDefinition): void {
  if (next === tank) return;
  const rules = tankRulesOf(project, tank);
  keepLayout(next, tank);
  keepLinks(next, tank);
  rulesByTank.set(next, new WeakMap([[weldsOfTank(project, tank), rules]]));
}

// Others may know more of a project's welds than the log does: the rules of its tanks hold some back, and say how they are
// to be examined. They register here.
import type { Bilingual } from '#model/language.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, WeldRecord } from '../record/weld.ts';
import { factsOf } from './projectIndex.ts';
import { currentCycle, isVolumetric, requiredMethods, type WeldStatus } from './weldStatus.ts';

export interface StatusGate {
  /** What the weld shows inside its project. */
  status: WeldStatus;
  base: WeldStatus;
  reasons: readonly Bilingual[];
}

/** Stands in place of the weld's own requirement. */
export interface DerivedRequirement {
  /** Without VT. */
  methods: readonly NdtMethod[];
  percent: number | null;
  seam: string;
  text: Bilingual;
}

type ByWeld<Value> = ReadonlyMap<string, Value>;
type Provider<Value> = (project: WeldLogProject) => ByWeld<Value>;

const NOTHING = new Map<string, never>();

/** What a provider says of a project's welds, worked out once for each state of the project. */
function registry<Value>() {
  let provider: Provider<Value> | undefined;
  let known = new WeakMap<WeldLogProject, ByWeld<Value>>();
  return {
    register(next: Provider<Value>): void {
      provider = next;
      known = new WeakMap();
    },
    of(project: WeldLogProject | undefined): ByWeld<Value> {
      if (!provider || !project?.tank) return NOTHING;
      const found = known.get(project) ?? provider(project);
      known.set(project, found);
      return found;
    },
  };
}

const gates = registry<StatusGate>();
const requirements = registry<DerivedRequirement>();

export const registerStatusGate = gates.register;
export const statusGates = gates.of;
export const registerRequirementProvider = requirements.register;
export const derivedRequirements = requirements.of;

type InProject = WeldLogProject | undefined;

export const weldStatusIn = (project: InProject, weld: WeldRecord): WeldStatus =>
  statusGates(project).get(weld.id)?.status ?? factsOf(weld).status;

/**
 * Whether the weld is to be repaired. One film may have rejected it although a later one was accepted; then only the rules
 * of its tank know. A weld that was repaired waits for its examination, whatever its first films say.
 */
export function needsRepair(project: InProject, weld: WeldRecord): boolean {
  const { status } = factsOf(weld);
  return status !== 'repairNdtPending' && weldStatusIn(project, weld) === 'repairRequired';
}

export const derivedReqOf = (project: InProject, weld: WeldRecord): DerivedRequirement | undefined =>
  derivedRequirements(project).get(weld.id);

export const effectiveNdtRequired = (project: InProject, weld: WeldRecord): readonly NdtMethod[] =>
  derivedReqOf(project, weld)?.methods ?? weld.ndtRequired;

/** What the weld has to pass where it stands now: the rules of its tank ask for more than its record, until a repair. */
export function examinationsOf(project: InProject, weld: WeldRecord): readonly NdtMethod[] {
  const derived = currentCycle(weld) === 0 ? derivedReqOf(project, weld) : undefined;
  return [...new Set([...requiredMethods(weld), ...(derived?.methods ?? [])])];
}

export function effectiveNdtPercent(project: InProject, weld: WeldRecord): number | null {
  const derived = derivedReqOf(project, weld);
  return derived ? derived.percent : weld.ndtPercent;
}

/** How much of the weld this method is to examine. The rules of a tank say it of films alone. */
export const percentBy = (method: NdtMethod, project: InProject, weld: WeldRecord): number | null =>
  derivedReqOf(project, weld) && !isVolumetric(method) ? null : effectiveNdtPercent(project, weld);

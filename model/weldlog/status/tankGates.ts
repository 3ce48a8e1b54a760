// Others may know more of a project's welds than the log does: the rules of its tanks hold some back, and say how they are
// to be examined. They register here.
import type { Bilingual } from '#model/language.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, WeldRecord } from '../record/weld.ts';
import { openRowsOf } from './openRows.ts';
import { factsOf } from './projectIndex.ts';
import { currentCycle, examinedBy, isVolumetric, requiredMethods, verdictBy, type WeldStatus } from './weldStatus.ts';

export interface StatusGate {
  /** What the weld shows inside its project. */
  status: WeldStatus;
  base: WeldStatus;
  reasons: readonly Bilingual[];
  /** By which a rejected place of the weld is to be examined again, though another film has accepted the repair. */
  again?: readonly NdtMethod[];
  /** The weld across a junction with which a rejected film of both was reported, by its id: the repair is recorded there. */
  rejectedWith?: string;
}

/** Stands in place of the weld's own requirement. */
export interface DerivedRequirement {
  /** Without VT. */
  methods: readonly NdtMethod[];
  /** The methods that are to be done next, some perhaps once more at another place. Absent: all. */
  due?: readonly NdtMethod[];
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
      if (!project?.tank) return NOTHING;
      if (!provider)
        throw new Error('The rules of its tanks decide how these welds stand: call registerTankRules() first.');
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

/** Welds that lie on no seam of the project's tanks: their rules ask nothing for them, whatever seam they were meant for. */
export function weldsOffSeams(project: WeldLogProject): readonly WeldRecord[] {
  const found = derivedRequirements(project);
  return found === NOTHING ? [] : project.welds.filter(({ id }) => !found.has(id));
}

type InProject = WeldLogProject | undefined;

/** What had to be examined on the seam that a weld has lost, and has not accepted it yet. */
function leftOfSeam({ unplaced, seamNdt, ndt }: WeldRecord): readonly NdtMethod[] {
  if (unplaced === undefined || !seamNdt) return [];
  const accepted = ndt.flatMap(({ method, result }) => (result === 'accept' ? method : []));
  const countOf = (methods: readonly NdtMethod[], method: NdtMethod) => methods.filter((one) => one === method).length;
  return [...new Set(seamNdt)].filter((method) => countOf(accepted, method) < countOf(seamNdt, method));
}

/** How a weld stands that its results would accept, as long as something is still asked for. */
const ASKED: Partial<Record<WeldStatus, WeldStatus>> = { accepted: 'ndtPending', repairOk: 'repairNdtPending' };

/** How the weld stands by its results and the rules of its tank, whatever requests still ask for. */
export function statusByRules(project: InProject, weld: WeldRecord): WeldStatus {
  const status = statusGates(project).get(weld.id)?.status ?? factsOf(weld).status;
  return (leftOfSeam(weld).length > 0 && ASKED[status]) || status;
}

/** The methods by which requests still ask for the weld. */
export const askedMethods = (project: InProject, weld: WeldRecord): readonly NdtMethod[] =>
  project ? [...new Set(openRowsOf(project, weld).map(({ item }) => item.method))] : [];

/** A weld is not closed as long as a request still asks for it. */
export function weldStatusIn(project: InProject, weld: WeldRecord): WeldStatus {
  const status = statusByRules(project, weld);
  const asked = ASKED[status];
  return asked && project && openRowsOf(project, weld).length > 0 ? asked : status;
}

/**
 * Whether the weld is to be repaired. One film may have rejected it although a later one was accepted; then only the rules
 * of its tank know.
 */
export const needsRepair = (project: InProject, weld: WeldRecord): boolean =>
  weldStatusIn(project, weld) === 'repairRequired';

export const derivedReqOf = (project: InProject, weld: WeldRecord): DerivedRequirement | undefined =>
  derivedRequirements(project).get(weld.id);

export const effectiveNdtRequired = (project: InProject, weld: WeldRecord): readonly NdtMethod[] =>
  derivedReqOf(project, weld)?.methods ?? weld.ndtRequired;

/** Two ways to look for the same fault. */
const ALTERNATIVES: readonly (readonly NdtMethod[])[] = [
  ['VB', 'LT'],
  ['MT', 'PT'],
];

/**
 * The weld without the methods of its record in whose place the rules of its tank ask for another one. Any other method
 * that somebody has asked for there counts besides the rules.
 */
export function asAskedBy(methods: readonly string[], weld: WeldRecord): WeldRecord {
  const isReplaced = (method: NdtMethod) =>
    !methods.includes(method) &&
    ALTERNATIVES.some((ways) => ways.includes(method) && ways.some((other) => methods.includes(other)));
  const ndtRequired = weld.ndtRequired.filter((method) => !isReplaced(method));
  return ndtRequired.length === weld.ndtRequired.length ? weld : { ...weld, ndtRequired };
}

export const dueOf = (derived: DerivedRequirement | undefined): readonly NdtMethod[] =>
  derived?.due ?? derived?.methods ?? [];

/** What the rules of its tank ask for where the weld stands now: while it is being repaired, only what is due. */
function tankMethodsNow(project: InProject, weld: WeldRecord): readonly NdtMethod[] {
  const derived = derivedReqOf(project, weld);
  const isSound = currentCycle(weld) === 0 || factsOf(weld).status === 'repairOk';
  return (isSound && derived?.methods) || dueOf(derived);
}

const ownRecord = (project: InProject, weld: WeldRecord): WeldRecord =>
  asAskedBy(derivedReqOf(project, weld)?.methods ?? [], weld);

/**
 * What the weld has to pass where it stands now: the rules of its tank ask for more than its record, and what somebody has begun
 * is to be ended.
 */
export const examinationsOf = (project: InProject, weld: WeldRecord): readonly NdtMethod[] => [
  ...new Set([
    ...requiredMethods(ownRecord(project, weld)),
    ...openOfRecord(project, weld),
    ...tankMethodsNow(project, weld),
    ...leftOfSeam(weld),
    ...askedMethods(project, weld),
  ]),
];

/** What has to accept the weld by its record where it stands now, and has not done so yet. */
export const openOfRecord = (project: InProject, weld: WeldRecord): readonly NdtMethod[] =>
  examinedBy(ownRecord(project, weld)).filter((method) => verdictBy(weld, method, currentCycle(weld)) !== 'accept');

/** The examinations of the weld that are to be done next. */
export const openExaminations = (project: InProject, weld: WeldRecord): readonly NdtMethod[] => [
  ...new Set([...openOfRecord(project, weld), ...dueOf(derivedReqOf(project, weld)), ...leftOfSeam(weld)]),
];

/** What a repair still has to pass after the first examination of it: VT, say, when only its film is there. */
export function leftOfRepair(project: InProject, weld: WeldRecord): readonly NdtMethod[] {
  if (weldStatusIn(project, weld) !== 'repairNdtPending') return [];
  const left = [...new Set([...openOfRecord(project, weld), ...askedMethods(project, weld)])];
  return left.length < examinedBy(ownRecord(project, weld)).length ? left : [];
}

export function effectiveNdtPercent(project: InProject, weld: WeldRecord): number | null {
  const derived = derivedReqOf(project, weld);
  return derived ? derived.percent : weld.ndtPercent;
}

/** How much of the weld this method is to examine. The rules of a tank say it of films alone. */
export const percentBy = (method: NdtMethod, project: InProject, weld: WeldRecord): number | null =>
  derivedReqOf(project, weld) && !isVolumetric(method) ? null : effectiveNdtPercent(project, weld);

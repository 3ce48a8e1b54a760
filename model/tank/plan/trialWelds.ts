// For tests: small tanks, and welds with short histories.
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.ts';
import { tankRulesOf } from './tankRules.ts';

/** Two courses with eight plates each; nothing is in fit-up. */
export const smallTank = (over: Partial<TankDefinition> = {}) =>
  defaultTank({
    courses: [trialCourse({ thickness: 10 }), trialCourse({ thickness: 10, startOffset: 5000 })],
    ...over,
  });

/** "VT+ RT- MT?": the results of a weld as it was first welded; after "R" those after its repair. */
export function weld(weldNo: string, steps = '', over: Partial<WeldRecord> = {}): WeldRecord {
  const [ndt, repairs]: [NdtResult[], WeldRecord['repairs'][number][]] = [[], []];
  for (const step of steps.split(' ').filter(Boolean)) {
    const result = ({ '+': 'accept', '-': 'reject', '?': 'pending' } as const)[step.at(-1) as '+'];
    if (step === 'R') repairs.push({ id: `r${repairs.length}`, cycle: repairs.length + 1 });
    else ndt.push({ id: `${weldNo} ${ndt.length}`, method: step.slice(0, -1) as 'RT', cycle: repairs.length, result });
  }
  return newWeld({ id: weldNo, weldNo, date: '2025-03-01', welders: 'A', ...over, ndt, repairs });
}

export const on = (date: string) => (result: NdtResult) => ({ ...result, date });

export const projectOf = (tanks: TankDefinition | readonly TankDefinition[], ...welds: WeldRecord[]): WeldLogProject =>
  withTanks(newProject('P', { id: 'p', welds }), [tanks].flat());

export const rulesOf = (project: WeldLogProject) => tankRulesOf(project, project.tank as TankDefinition);

/** Thick enough for a film at every junction. V1-01 has two spots and one of these, across H1. */
export const thickTank = (over: Partial<TankDefinition> = {}) =>
  smallTank({
    courses: [trialCourse({ thickness: 14 }), trialCourse({ thickness: 14, startOffset: 5000 })],
    erection: { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } },
    ...over,
  });

export const withWeld = (project: WeldLogProject, id: string, change: Partial<WeldRecord>) => ({
  ...project,
  welds: project.welds.map((one) => (one.id === id ? { ...one, ...change } : one)),
});

// The next step of the erection, and what users enter about each unit.
import { type Change, changed } from '#model/change.ts';
import type { ProgressRow } from '../links/courseProgress.ts';
import { buildSequence } from '../record/courseNumbers.ts';
import type { ErectionEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { courseState, type EffectiveErection } from './effectiveErection.ts';
import { erectionSequence } from './erectionUnits.ts';

export interface ErectionStep {
  unit: string;
  to: 'fitup' | 'erected';
}

export interface NextSteps {
  finish?: ErectionStep;
  start?: ErectionStep;
}

/** What is in fit-up can be finished. The unit after it can be started, for each needs the one before it. */
export function nextSteps(tank: TankDefinition, erection: EffectiveErection): NextSteps {
  const units = erectionSequence(tank);
  const stateOf = (unit: string | undefined) => (unit && erection.get(unit)?.state) || 'planned';
  const planned = units.findIndex((unit) => stateOf(unit) === 'planned');
  const begun = planned < 0 ? units : units.slice(0, planned);
  const inFitup = begun.find((unit) => stateOf(unit) === 'fitup');
  const next = units[planned];
  return {
    ...(inFitup && { finish: { unit: inFitup, to: 'erected' } }),
    ...(next && { start: { unit: next, to: 'fitup' } }),
  };
}

/** The first one that doesn't stand yet. */
export const nextErectionCourse = (tank: TankDefinition, erection: EffectiveErection): number | undefined =>
  buildSequence(tank).find((course) => courseState(erection, course) !== 'erected');

/**
 * Changes what is said of a unit. From then on all units keep what is said of them, and follow the welds no longer. With a
 * day, a new state is dated.
 */
export function setErection(
  tank: TankDefinition,
  erection: EffectiveErection,
  unit: string,
  patch: Change<ErectionEntry>,
  day?: string,
): TankDefinition {
  const entries = new Map([...Object.entries(tank.erection ?? {}), ...erection]);
  const before = entries.get(unit) ?? { state: 'planned' };
  const entry = dated({ ...before, ...patch, state: patch.state ?? before.state }, before, day);
  const kept = changed(before, {
    ...entry,
    fitupDate: entry.state === 'planned' ? undefined : entry.fitupDate || undefined,
    erectedDate: entry.state === 'erected' ? entry.erectedDate || undefined : undefined,
    by: entry.by || undefined,
    note: entry.note || undefined,
  });
  if (tank.erection?.[unit] === kept) return tank;
  return { ...tank, erection: Object.fromEntries(entries.set(unit, kept)) };
}

function dated(entry: ErectionEntry, { state }: ErectionEntry, day: string | undefined): ErectionEntry {
  if (!day || entry.state === state || entry.state === 'planned') return entry;
  const fitupDate = entry.fitupDate || day;
  return { ...entry, fitupDate, ...(entry.state === 'erected' && { erectedDate: entry.erectedDate || day }) };
}

export type StepKind = 'finish' | 'start' | 'auto';

/** Takes the next step: what is in fit-up is finished before anything is started, unless a kind is asked for. */
export function advanceErection(
  tank: TankDefinition,
  erection: EffectiveErection,
  day: string,
  kind: StepKind = 'auto',
): { tank: TankDefinition; step?: ErectionStep } {
  const { finish, start } = nextSteps(tank, erection);
  const step = kind === 'finish' ? finish : kind === 'start' ? start : (finish ?? start);
  return step ? { tank: setErection(tank, erection, step.unit, { state: step.to }, day), step } : { tank };
}

/** The roof rests on the top course: all its vertical seams have to be welded. */
export const roofAllowed = ({ courses }: TankDefinition, rows: readonly ProgressRow[]): boolean =>
  courses.length > 0 && rows.some(({ phys, complete }) => phys === courses.length - 1 && complete);

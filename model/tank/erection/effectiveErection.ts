// How far the units of a tank have come, and which of its seams can be welded by now.
import type { TankLinks } from '../links/tankLinks.ts';
import { hasWork, isWeldedRec } from '../links/weldWork.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { buildSequence } from '../record/courseNumbers.ts';
import { courseUnit } from '../record/keys.ts';
import type { ErectionEntry, ErectionState } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { atLeast, erectionSequence, seamUnits } from './erectionUnits.ts';

/** The state of each unit, in the order in which they are erected. */
export type EffectiveErection = ReadonlyMap<string, ErectionEntry>;

const PLANNED: ErectionEntry = { state: 'planned' };
const ERECTED: ErectionEntry = { state: 'erected' };

/** What users have said. For a tank from before they could say it, what follows from its welds. */
export function effectiveErection(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks | undefined,
): EffectiveErection {
  const { erection } = tank;
  const units = erectionSequence(tank);
  if (erection) return new Map(units.map((unit) => [unit, ownEntry(erection, unit) ?? PLANNED]));
  const worked = unitsWithWork(tank, layout, links);
  return new Map(units.map((unit) => [unit, worked.has(unit) ? ERECTED : PLANNED]));
}

const ownEntry = (erection: NonNullable<TankDefinition['erection']>, unit: string) =>
  Object.hasOwn(erection, unit) ? erection[unit] : undefined;

/** A course stands on all that is erected before it. */
function unitsWithWork(tank: TankDefinition, layout: TankLayout, links: TankLinks | undefined): ReadonlySet<string> {
  const begun = layout.seams.filter(({ key }) => hasWork(links?.bySeam.get(key)));
  const worked = new Set(begun.flatMap((seam) => seamUnits(tank, seam)));
  const courses = buildSequence(tank).map(courseUnit);
  const standing = courses.slice(0, courses.findLastIndex((unit) => worked.has(unit)) + 1);
  return standing.length > 0 ? new Set([...worked, ...standing, 'annular', 'bottom']) : worked;
}

export const courseState = (erection: EffectiveErection, course: number): ErectionState =>
  erection.get(courseUnit(course))?.state ?? 'planned';

/** How many units are erected, among those whose names begin so: those of the courses do with "C:". */
export function erectedCount(er: EffectiveErection, prefix = 'C:') {
  const states = [...er].filter(([unit]) => unit.startsWith(prefix)).map(([, { state }]) => state);
  const count = (wanted: ErectionState) => states.filter((state) => state === wanted).length;
  return { total: states.length, erected: count('erected'), fitup: count('fitup') };
}

/**
 * Seams that are to be examined: all that they join is at least in fit-up, or they are welded already, in whole or in a
 * segment, whatever users have said of the units.
 */
export function activeSeams(
  tank: TankDefinition,
  layout: TankLayout,
  erection: EffectiveErection,
  links: TankLinks | undefined,
): ReadonlySet<string> {
  const isUp = (unit: string) => atLeast(erection.get(unit)?.state, 'fitup');
  const active = new Set(layout.seams.filter((seam) => seamUnits(tank, seam).every(isUp)).map(({ key }) => key));
  const isWelded = ({ key }: { key: string }) => isWeldedRec(links?.bySeam.get(key));
  for (const seam of layout.seams) if (isWelded(seam)) active.add(seam.key);
  for (const segment of layout.segments) if (isWelded(segment)) active.add(segment.seam);
  return active;
}

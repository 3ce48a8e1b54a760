// How the wizard changes the shell of a tank. Whenever the plates of a course are others, what they leave open is worked out
// anew, and the user has to say again whether the closure plate closes the ring.
import { type Change, changed } from '#model/change.ts';
import { autoStagger } from '#model/tank/layout/stagger.ts';
import { defaultBottom } from '#model/tank/record/bottom.ts';
import type { PlateCatalog } from '#model/tank/record/catalog.ts';
import type { ShellCourse } from '#model/tank/record/course.ts';
import { coursesFromDiameter, heightFromCapacity, missingLength, platesFor } from '#model/tank/record/sizing.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';

/** With the closure plate that its plates ask for. */
export function withClosure(diameter: number, course: ShellCourse): ShellCourse {
  const missing = missingLength(diameter, course);
  return changed(course, { closureLength: Math.max(0, missing), closure: missing > 0 ? undefined : 'closed' });
}

/** Without `recompute` the closure plate stays as it is. */
export function setCourse(
  tank: TankDefinition,
  index: number,
  change: Change<ShellCourse>,
  recompute = true,
): TankDefinition {
  const before = tank.courses[index];
  const next = before && changed(before, change);
  if (!next || next === before) return tank;
  return { ...tank, courses: tank.courses.with(index, recompute ? withClosure(tank.diameter, next) : next) };
}

/** A tank that is not stored yet also gets the bottom that suits the diameter. */
export function setDiameter(tank: TankDefinition, diameter: number, isStored: boolean): TankDefinition {
  const courses = tank.courses.map((course) => withClosure(diameter, course));
  const bottom = isStored ? tank.bottom : defaultBottom(diameter, courses[0]?.thickness ?? 10);
  return { ...tank, diameter, courses, bottom };
}

/** What the courses are worked out from. Nothing of it but the capacity is stored. */
export interface ShellInputs {
  from: 'height' | 'capacity';
  /** The height of the shell, in mm. */
  height: number;
  /** In m³. */
  capacity: number;
  courseHeight: number;
  plateLength: number;
}

export function shellInputsOf({ diameter, capacity, courses }: TankDefinition): ShellInputs {
  const height = courses.reduce((sum, course) => sum + course.height, 0) || 12000;
  return {
    from: 'height',
    height,
    capacity: capacity ?? Math.round((Math.PI * (diameter / 1000) ** 2 * height) / 4000),
    courseHeight: courses[0]?.height ?? 2400,
    plateLength: courses[0]?.plateLength ?? 10000,
  };
}

/** New courses in place of the old ones. None when the sizes make no shell. */
export function computeCourses(tank: TankDefinition, inputs: ShellInputs, catalog: PlateCatalog): TankDefinition {
  const { from, capacity, courseHeight, plateLength } = inputs;
  const { diameter } = tank;
  const isByCapacity = from === 'capacity';
  const height = isByCapacity ? heightFromCapacity(diameter, capacity) : inputs.height;
  const courses = coursesFromDiameter({ diameter, height, courseHeight, plateLength, catalog }).map(asked);
  const next = changed(tank, { courses, capacity: isByCapacity && capacity > 0 ? capacity : undefined });
  return { ...next, courses: autoStagger(next) };
}

/** The user has yet to say whether the closure plate closes the ring. */
export const asked = (course: ShellCourse): ShellCourse =>
  changed(course, { closure: course.closureLength > 0 ? undefined : 'closed' });

const MAX_COUNT = 30;
const FIRST: ShellCourse = {
  height: 2400,
  thickness: 10,
  plateLength: 10000,
  plateCount: 0,
  closureLength: 0,
  startOffset: 0,
};

/** Courses come and go at the top. */
export function setCount(tank: TankDefinition, typed: number): TankDefinition {
  const count = Math.min(MAX_COUNT, Math.max(1, Math.round(typed)));
  const { diameter } = tank;
  const kept = tank.courses.slice(0, count);
  const top = kept.at(-1) ?? FIRST;
  const { count: plateCount } = platesFor(diameter, top.thickness, top.plateLength);
  const like = changed(top, { plateCount, startOffset: 0, plateLengths: undefined, closureIndex: undefined });
  const added = Array.from({ length: count - kept.length }, () => withClosure(diameter, like));
  return stagger({ ...tank, courses: [...kept, ...added] });
}

export const stagger = (tank: TankDefinition): TankDefinition => ({ ...tank, courses: autoStagger(tank) });

/** The ring needs a plate of its own size to be closed, or has got one. */
export const closureNeeded = (diameter: number, course: ShellCourse): boolean =>
  missingLength(diameter, course) > 0 || course.closureLength > 0;

/** How many courses wait for the answer whether their closure plate closes the ring. */
export const unanswered = ({ diameter, courses }: TankDefinition): number =>
  courses.filter((course) => !course.closure && closureNeeded(diameter, course)).length;

/** The plates of some course are longer than its ring. */
export const overflows = ({ diameter, courses }: TankDefinition): boolean =>
  courses.some((course) => missingLength(diameter, course) < 0);

export const isShell = (tank: TankDefinition): boolean =>
  tank.courses.length > 0 && tank.diameter > 0 && !overflows(tank);

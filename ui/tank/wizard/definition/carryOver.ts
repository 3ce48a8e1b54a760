// What a user has worked out of a tank goes into the project, where others may have gone on with that tank meanwhile.
import { deepEqual } from '#model/deepEqual.ts';
import { merge3 } from '#model/sync/merge.ts';
import { removeCourse } from '#model/tank/courses/courseEdits.ts';
import type { ShellCourse } from '#model/tank/record/course.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';

/** A course that was taken out, with the shell as it was before. */
export interface CourseRemoval {
  courses: readonly ShellCourse[];
  index: number;
  /** When, as its orphans say. */
  at: string;
}

/** One follows from the other: they are taken from one side only. */
const SHELL = ['diameter', 'courses'] as const;

export interface CarriedOver {
  /** With the user's own values wherever others have changed the same. */
  tank: TankDefinition;
  /** The members that others have changed, too. */
  contested: readonly (keyof TankDefinition)[];
}

/**
 * The tank as it is now with what the user has changed since the wizard was opened: the very same one when that is nothing.
 * Undefined when both have rebuilt the shell: its data lies under the numbers of the courses, and those have moved.
 */
export function carryOver(
  edited: TankDefinition,
  opened: TankDefinition,
  now: TankDefinition,
  removals: readonly CourseRemoval[],
): CarriedOver | undefined {
  if (now.courses.length !== opened.courses.length && !deepEqual(edited.courses, opened.courses)) return undefined;
  const { value, conflicts } = merge3('tank.def', [], repeated(opened, removals), edited, repeated(now, removals), {
    preferMine: true,
  });
  const contested = [...new Set(conflicts.map(({ path }) => path[0] as keyof TankDefinition))];
  const { diameter, courses } = edited;
  const isShellContested = SHELL.some((member) => contested.includes(member));
  const tank = { ...(value as TankDefinition), ...(isShellContested && { diameter, courses }) };
  return { tank: deepEqual(tank, now) ? now : tank, contested };
}

/** With these courses taken out: data that came in since then moves along with its course. */
function repeated(tank: TankDefinition, removals: readonly CourseRemoval[]): TankDefinition {
  let next = tank;
  for (const { courses, index, at } of removals) next = removeCourse({ ...next, courses }, index, at);
  return next;
}

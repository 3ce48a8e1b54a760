// Courses are added on top of the shell or below it, and taken out of it.
import { changed } from '#model/change.ts';
import { pickStartOffset } from '../layout/stagger.ts';
import type { ShellCourse } from '../record/course.ts';
import { courseUnit } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';
import { remapTank } from './remapTank.ts';

/** The new course is like its neighbour, with the given values in place of the neighbour's. */
export function addCourse(
  tank: TankDefinition,
  where: 'top' | 'bottom',
  over: Partial<ShellCourse> = {},
): TankDefinition {
  const { courses } = tank;
  const neighbour = where === 'top' ? courses.at(-1) : courses[0];
  if (!neighbour) return tank;
  const like = { ...changed(neighbour, { plateLengths: undefined, closureIndex: undefined }), ...over };
  const course = { ...like, startOffset: pickStartOffset(tank, neighbour, like) };

  const next =
    where === 'top'
      ? remapTank(tank, { courses: [...courses, course], mapping: (_, index) => index, raise: (height) => height })
      : remapTank(tank, {
          courses: [course, ...courses],
          mapping: (_, index) => index + 1,
          raise: (height) => height + course.height,
        });
  const unit = courseUnit(where === 'top' ? courses.length : 0);
  return next.erection ? { ...next, erection: { ...next.erection, [unit]: { state: 'planned' } } } : next;
}

/** Whether anything speaks against it says `courseRemoveBlocks`. `at`: when, for what is put aside with it. */
export function removeCourse(tank: TankDefinition, index: number, at = new Date().toISOString()): TankDefinition {
  const { courses } = tank;
  const course = courses[index];
  if (!course || courses.length < 2) return tank;
  const from = courses.slice(0, index).reduce((sum, { height }) => sum + height, 0);
  const to = from + course.height;
  return remapTank(tank, {
    courses: courses.toSpliced(index, 1),
    mapping(family, place) {
      // The seam above a course bears its index. Both seams of the removed one are gone.
      if ((family === 'H' || family === 'HS') && place === index - 1) return undefined;
      return place === index ? undefined : place > index ? place - 1 : place;
    },
    raise: (height) => (height < from ? height : height >= to ? height - course.height : undefined),
    at,
  });
}

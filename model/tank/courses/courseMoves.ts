// Where the courses of a tank lie in another version of it, and the tank with its courses there.
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import type { ShellCourse } from '../record/course.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { remapTank } from './remapTank.ts';

/** Where the courses of a tank lie in another version. */
export interface CoursePlaces {
  /** The courses of the other version. */
  courses: readonly ShellCourse[];
  /** The index that each course has there, -1 for one that is gone. */
  places: readonly number[];
}

/** Undefined when all have kept their index. */
export function movedCourses(before: TankDefinition, tank: TankDefinition): CoursePlaces | undefined {
  if (hasSameShell(before, tank)) return undefined;
  const known = coursesBefore(before, tank);
  const places = before.courses.map((_, index) => known.indexOf(index));
  return places.every((place, index) => place === index) ? undefined : { courses: tank.courses, places };
}

/** Where a course was taken out and one like it put in its place, at least something has lost its place. */
export const hasSameShell = (a: TankDefinition, b: TankDefinition): boolean =>
  deepEqual(a.courses, b.courses) && a.orphans?.length === b.orphans?.length;

/** The tank with its own courses at these places, and those of the other version at the others. `at`: as in `removeCourse`. */
export function withCoursesAt(tank: TankDefinition, { courses, places }: CoursePlaces, at: string): TankDefinition {
  const own = tank.courses;
  const next = courses.map((course, place) => own[places.indexOf(place)] ?? course);
  const bottom = (shell: readonly ShellCourse[], index: number) =>
    shell.slice(0, index).reduce((sum, { height }) => sum + height, 0);
  return remapTank(tank, {
    courses: next,
    mapping(family, index) {
      const [place = -1, above] = [places[index], places[index + 1]];
      // A horizontal seam joins its course to the one above.
      const isParted = (family === 'H' || family === 'HS') && above !== undefined && above !== place + 1;
      return place < 0 || isParted ? undefined : place;
    },
    raise(elevation) {
      const index = own.findLastIndex((_, course) => course === 0 || bottom(own, course) <= elevation);
      const place = places[index] ?? -1;
      return place < 0 ? undefined : elevation - bottom(own, index) + bottom(next, place);
    },
    at,
  });
}

/**
 * The index that each course of a tank had before; undefined for new ones. Courses have no ids: they are known by their
 * welds and by their build, and else by their place, counted from the bottom.
 */
export function coursesBefore(before: TankDefinition, tank: TankDefinition): (number | undefined)[] {
  const [old, now] = [before.courses, tank.courses];
  const places = coursesOfWelds(tank.seamData);
  const removals = tank.orphans?.slice(before.orphans?.length ?? 0) ?? [];
  const removed = new Set(removals.flatMap(({ seamData }) => [...coursesOfWelds(seamData).keys()]));
  const welds = Map.groupBy(coursesOfWelds(before.seamData), ([, course]) => course);
  const likeness = old.map((course, index) => {
    const all = welds.get(index) ?? [];
    const own = all.filter(([id]) => places.has(id));
    const isRemoved = own.length === 0 && all.some(([id]) => removed.has(id));
    return now.map((one, place) => {
      if (isRemoved) return -1;
      const moved = own.filter(([id]) => places.get(id) === place);
      return 1 + (deepEqual(course, one) ? 4 : 0) + (10 * moved.length) / Math.max(1, own.length);
    });
  });
  /** How well the courses from these two upwards go together at best. */
  const best = old.map(() => now.map(() => 0));
  const bestFrom = (index: number, place: number) => best[index]?.[place] ?? 0;
  const paired = (index: number, place: number) => (likeness[index]?.[place] ?? 0) + bestFrom(index + 1, place + 1);
  for (let index = old.length - 1; index >= 0; index--)
    for (let place = now.length - 1; place >= 0; place--) {
      const others = Math.max(bestFrom(index + 1, place), bestFrom(index, place + 1));
      (best[index] as number[])[place] = Math.max(paired(index, place), others);
    }

  let index = 0;
  return now.map((_, place) => {
    for (; index < old.length; index++) {
      if (paired(index, place) === bestFrom(index, place)) return index++;
      if (bestFrom(index, place + 1) === bestFrom(index, place)) return undefined;
    }
    return undefined;
  });
}

/** The course on which each weld lies, by the weld's id. */
function coursesOfWelds(seamData: Readonly<Stored>): ReadonlyMap<string, number> {
  const courses = new Map<string, number>();
  for (const key of Object.keys(seamData)) {
    const [, course] = /^(?:V|HS|H):(\d+)/.exec(key) ?? [];
    const { weldId } = seamEntry({ seamData }, key);
    if (course !== undefined && weldId) courses.set(weldId, Number(course));
  }
  return courses;
}

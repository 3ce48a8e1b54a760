// Where courses have come or gone between two versions of a tank, both name the same seam by different keys. What one version
// has changed can be carried over onto another only after all of them name it alike.
import { deepEqual } from '#model/deepEqual.ts';
import { mergeIdOrder } from '#model/sync/idOrder.ts';
import type { WeldLogFile } from '#model/weldlog/record/weldLogFile.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import type { ShellCourse } from '../record/course.ts';
import type { TankDefinition } from '../record/tank.ts';
import { coursesBefore, hasSameShell, withCoursesAt } from './courseMoves.ts';

type Versions<Of> = readonly [from: Of, to: Of, version: Of];

/** For carrying what differs between `from` and `to` over onto the version. */
export function alignTanks(...files: Versions<WeldLogFile>): Versions<WeldLogFile> {
  const [from, to, version] = files;
  const tanks = from.projects.flatMap((project) => {
    const others = [to, version].map(({ projects }) => projects.find(({ id }) => id === project.id));
    return tanksOf(project).flatMap((tank) => {
      const [now, then] = others.map((other) => other && tankById(other, tank.id));
      const aligned = now && then && alignCourses(tank, now, then);
      return aligned ? [{ projectId: project.id, aligned }] : [];
    });
  });
  if (tanks.length === 0) return files;
  const withAligned = (file: WeldLogFile, side: 0 | 1 | 2): WeldLogFile => ({
    ...file,
    projects: file.projects.map((project) => {
      const own = tanks.flatMap(({ projectId, aligned }) => (projectId === project.id ? aligned[side] : []));
      const next = tanksOf(project).map((tank) => own.find(({ id }) => id === tank.id) ?? tank);
      return own.length > 0 ? withTanks(project, next) : project;
    }),
  });
  return [withAligned(from, 0), withAligned(to, 1), withAligned(version, 2)];
}

/** The versions with the courses that a merge leaves. Undefined when all name their seams alike. */
function alignCourses(...tanks: Versions<TankDefinition>): Versions<TankDefinition> | undefined {
  const [from, to, version] = tanks;
  if (hasSameShell(from, to) && hasSameShell(from, version)) return undefined;
  const base = from.courses.map((_, index) => `${index}`);
  const theirs = coursesBefore(from, to).map((index, place) => `${index ?? `to ${place}`}`);
  const mine = coursesBefore(from, version).map((index, place) => {
    const isSame = theirs[place] === `to ${place}` && deepEqual(to.courses[place], version.courses[place]);
    return `${index ?? (isSame ? theirs[place] : `version ${place}`)}`; // two people may add the same course
  });
  const order = mergeIdOrder(base, theirs, mine);
  const names = [base, theirs, mine] as const;
  if (names.every((own) => own.every((name, place) => name === order[place]))) return undefined;
  const all = new Map(names.flatMap((own, side) => own.map((name, place) => [name, tanks[side]?.courses[place]])));
  const courses = order.map((name) => all.get(name)) as ShellCourse[];
  const known = from.orphans?.length ?? 0;
  const removal = [to, version].map(({ orphans }) => orphans?.slice(known).at(-1)).find((one) => one !== undefined);
  const at = removal?.at ?? new Date().toISOString();
  const arranged = (tank: TankDefinition, own: readonly string[]) =>
    withCoursesAt(tank, { courses, places: own.map((name) => order.indexOf(name)) }, at);
  return [arranged(from, base), arranged(to, theirs), arranged(version, mine)];
}

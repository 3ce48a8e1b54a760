/*
 * Puts the layout of a tank together from its parts: the courses come first, then the annular
 * ring, the bottom and the roof, which need the plates or heights found before them. The seams of
 * these parts are joined into one list, from which openings take their place, and patches follow.
 * The checks run over the collected lists, and the numbering scheme is applied last.
 */
import { openingSpacingIssues } from '../checks/openingSpacing.ts';
import { repairIssues } from '../checks/repairs.ts';
import { applySchemeToLayout } from '../numbering/applyScheme.ts';
import { annularBottomSeam, annularIssues, annularRadii, annularRing, shellBottomSeam } from '../plates/annularRing.ts';
import { bottomPatches } from '../plates/bottomPatches.ts';
import { bottomPlates } from '../plates/bottomPlates.ts';
import { horizontalSeams } from '../plates/longSeams.ts';
import { openingWelds } from '../plates/openingWelds.ts';
import { roofPlates, roofShellSeam } from '../plates/roofPlates.ts';
import { shellCourses } from '../plates/shellCourse.ts';
import { shellPatches } from '../plates/shellPatches.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { staggerIssues } from './stagger.ts';

/** Lays out every plate and seam of a tank. What others see first in the lists was first there: films are numbered by it. */
export function buildLayout(tank: TankDefinition): TankLayout {
  // Courses run from the lowest to the highest: the first one meets the bottom and the last one
  // the roof. A tank without courses passes empty plate lists on.
  const shell = shellCourses(tank);
  const courses = shell.map(({ course }) => course);
  const shellHeight = courses.reduce((sum, { height }) => sum + height, 0);
  const vertical = shell.flatMap(({ seams }) => seams);
  const horizontal = horizontalSeams(tank, shell);

  const annular = annularRing(tank);
  const toBottom = shellBottomSeam(tank, shell[0]?.plates ?? [], annular.plates);
  const bottom = bottomPlates(tank);
  const { roof } = tank;
  const sectors = roof ? roofPlates(tank, roof) : undefined;
  const toRoof = roof ? roofShellSeam(tank, roof, shell.at(-1)?.plates ?? [], shellHeight) : undefined;

  const joints = [
    ...vertical,
    ...horizontal.seams,
    ...annular.seams,
    toBottom.seam,
    ...bottom.seams,
    annularBottomSeam(tank, annular.plates),
    ...(sectors?.seams ?? []),
    ...(toRoof ? [toRoof.seam] : []),
  ];
  // An opening may be placed at a distance from a seam, so the joints must be complete before this
  // call.
  const openings = openingWelds(tank, courses, joints);
  // The spacing check gets this list, in which the welds of openings are present and those of
  // patches are not.
  const withOpenings = [...joints, ...openings.seams];
  const patches = shellPatches(tank, courses);
  const onBottom = bottomPatches(tank);

  const seams = [...withOpenings, ...patches.seams, ...onBottom.seams];
  const plates = [
    ...shell.flatMap((course) => course.plates),
    ...annular.plates,
    ...bottom.plates,
    ...(sectors?.plates ?? []),
    ...patches.plates,
    ...onBottom.plates,
  ];
  // The order is horizontal seams, foot of the shell, top of the shell; new kinds belong at the
  // end, or the existing segments move.
  const segments = [...horizontal.segments, ...toBottom.segments, ...(toRoof?.segments ?? [])];
  // The checks name the seams by the codes that they have before the numbering scheme.
  const issues = [
    ...shell.flatMap((course) => course.issues),
    ...staggerIssues(tank, vertical),
    ...annularIssues(tank),
    ...openings.issues,
    ...openingSpacingIssues(tank, courses, withOpenings),
    ...patches.issues,
    ...repairIssues(tank, courses, seams, plates),
  ];
  const codes = applySchemeToLayout(tank, { courses, plates, seams, segments });
  // The codes are spread last, so whatever the numbering scheme returns replaces the lists of the
  // same name above it.
  return {
    courses,
    plates,
    seams,
    segments,
    issues,
    shellLength: courses.reduce((most, { length }) => Math.max(most, length), 0),
    shellHeight,
    bottomRadius: annularRadii(tank).outer,
    ...codes,
  };
}

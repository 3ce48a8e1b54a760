import type { LayoutCourse, LayoutIssue, LayoutPlate, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { bottomRepairIssues } from './bottomRepairs.ts';
import { shellRepairIssues } from './shellRepairs.ts';

/** What API 653 says of the plates that were let into the shell and laid on the bottom. */
export const repairIssues = (
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
  plates: readonly LayoutPlate[],
): LayoutIssue[] =>
  tank.api653?.enabled ? [...shellRepairIssues(tank, courses, seams), ...bottomRepairIssues(tank, seams, plates)] : [];

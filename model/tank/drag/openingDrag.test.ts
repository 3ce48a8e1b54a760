/*
 * Turns points of the drawing into an angle and an elevation, once on the developed shell and once
 * in plan. The cases sit at the limits: the seam between 360 and 0 degrees, the edges of courses,
 * and the ends of the shell or radius.
 */
import { expect, test } from 'vitest';
import type { LayoutCourse } from '../plates/tankLayout.ts';
import { type DragTarget, planDragTarget, shellDragTarget } from './openingDrag.ts';

/**
 * At a length of 31400 a quarter turn is 7850, and one degree about 87.2.
 */
const courses = [0, 2400].map((y0, phys) => ({ phys, y0, height: 2400, length: 31400 }) as LayoutCourse);
const shell = { courses, shellHeight: 4800 };

// biome-ignore format: one line is one case
test.each<[number, number, boolean, DragTarget]>([
  [ 7850, 1234.4, false, { angle: 90,     elevation: 1234, course: 0 }],
  [  -10,  900,   false, { angle: 359.89, elevation: 900,  course: 0 }],
  [  -10,  920,   true,  { angle: 0,      elevation: 900,  course: 0 }],
  [    0, 2399,   true,  { angle: 0,      elevation: 2399, course: 0 }],
  [    0, 9999,   false, { angle: 0,      elevation: 4799, course: 1 }],
  [    0,   -5,   true,  { angle: 0,      elevation: 0,    course: 0 }],
])('an opening dragged to %d, %d of the shell (snap: %s)', (x, y, snap, target) => {
  // At x = -10 the angle is 359.885: rounded to 359.89, or with snap to 360, which wraps to 0. A
  // height of 2399 would snap to 2400, in the next course, and is held at 2399.
  expect(shellDragTarget(shell, x, y, snap)).toEqual(target);
});

// biome-ignore format: one line is one case
test.each<[number, number, boolean, DragTarget]>([
  [   0, -1000, false, { angle: 0,      elevation: 1000 }],
  [1000,     0, false, { angle: 90,     elevation: 1000 }],
  [  -1, -1000, false, { angle: 359.94, elevation: 1000 }],
  [  -1, -1030, true,  { angle: 0,      elevation: 1050 }],
  [   0,  9000, true,  { angle: 180,    elevation: 5010 }],
])('an opening dragged to %d, %d of the plan (snap: %s)', (x, y, snap, target) => {
  // Angle 0 points towards negative y. The limit applies after the grid, so 9000 ends at 5010,
  // which is no multiple of 50.
  expect(planDragTarget({ x, y }, 5010, snap)).toEqual(target);
});

test('there is nothing to drag over without courses', () => {
  expect(shellDragTarget({ courses: [], shellHeight: 0 }, 0, 0)).toBeUndefined();
});

// Where an opening comes to lie while it is dragged over a drawing of the tank.
import type { Vec } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { angleAt } from '../geometry/ring.ts';
import { courseAt } from '../plates/openingWelds.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import type { TankOpening } from '../record/opening.ts';

export interface DragTarget {
  /** From 0 to less than 360 degrees. */
  angle: number;
  /** Its height on the shell; in plan its distance from the axis. */
  elevation: number;
  course?: number;
}

const GRID = 50;
const clamped = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));
const onGrid = (length: number) => GRID * Math.round(length / GRID);

const target = (angle: number, elevation: number, snap: boolean): DragTarget => ({
  angle: roundTo(snap ? Math.round(angle) : angle, 2) % 360,
  elevation: roundTo(elevation, 0),
});

/**
 * Where an opening goes that is dragged to a point of the developed shell. With `snap` it keeps to whole degrees and
 * steps of 50 mm.
 */
export function shellDragTarget(
  { courses, shellHeight }: Pick<TankLayout, 'courses' | 'shellHeight'>,
  x: number,
  y: number,
  snap = false,
): DragTarget | undefined {
  const height = clamped(y, 0, shellHeight - 1);
  const course = courseAt(courses, height) ?? courses.at(-1);
  if (!course) return undefined;
  const { y0, phys, length } = course;
  const elevation = snap ? clamped(onGrid(height), y0, y0 + course.height - 1) : height;
  return { ...target(angleAt(x, length), elevation, snap), course: phys };
}

/** Where an opening goes that is dragged to a point of the bottom or the roof. */
export function planDragTarget({ x, y }: Vec, largestRadius: number, snap = false): DragTarget {
  const radius = Math.hypot(x, y);
  const angle = angleAt(Math.atan2(x, -y), 2 * Math.PI);
  return target(angle, clamped(snap ? onGrid(radius) : radius, 0, largestRadius), snap);
}

export const movedOpening = (opening: TankOpening, { angle, elevation }: DragTarget): TankOpening => ({
  ...opening,
  elevation,
  pos: { mode: 'angle', angle },
});

// Where the drawings of a tank lie in space. Lengths are millimetres from the centre of the bottom: x to the east, y upwards,
// z to the south. Angles are degrees from north, clockwise as seen from above.
import type { Vec3 } from '#model/joints/branch/space.ts';
import { polar } from '../geometry/plane.ts';
import type { LayoutCourse, Point, TankLayout } from '../plates/tankLayout.ts';

type Courses = Pick<TankLayout, 'courses'>;

/** So far a chord may turn. */
const STEP = 2;
const TOUCH = 1e-6;

/**
 * The angle of a place on the developed shell. The ring of its course may be shorter or longer than the circumference.
 */
export const devAngle = (x: number, circumference: number): number => (360 * x) / circumference;

/** A point of a plan. */
export const bottomTo3D = ({ x, y }: Point, height = 0): Vec3 => ({ x, y: height, z: y });

/** The unit vector from the axis to the shell. */
export const outwards = (angle: number): Vec3 => bottomTo3D(polar(1, angle));

/** A point of the developed shell, so far outside the radius. */
export const devTo3D = (x: number, y: number, radius: number, circumference: number, offset = 0): Vec3 =>
  bottomTo3D(polar(radius + offset, devAngle(x, circumference)), y);

/** A height on a seam belongs to the lower course, one above the shell to the top course. */
export const courseAt = ({ courses }: Courses, y: number): LayoutCourse | undefined =>
  courses.find(({ y0, height }) => y0 - TOUCH <= y && y <= y0 + height + TOUCH) ?? courses.at(-1);

export const around = (course: LayoutCourse | undefined, radius: number): number =>
  course?.circumference ?? 2 * Math.PI * radius;

/** A line of the developed shell. Without a circumference each point takes that of its course. */
export function devPolyline(
  layout: Courses,
  points: readonly Point[],
  radius: number,
  circumference?: number,
  offset = 0,
): Vec3[] {
  return points.flatMap((a, at) => {
    const C = circumference ?? around(courseAt(layout, a.y), radius);
    const b = points[at - 1];
    if (!b) return [devTo3D(a.x, a.y, radius, C, offset)];
    const chords = Math.max(1, Math.ceil(Math.abs(devAngle(a.x - b.x, C)) / STEP));
    return Array.from({ length: chords }, (_, j) => {
      const share = (j + 1) / chords;
      return devTo3D(b.x + (a.x - b.x) * share, b.y + (a.y - b.y) * share, radius, C, offset);
    });
  });
}

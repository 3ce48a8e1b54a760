// The welds around nozzles, manholes and clean-outs: circles on the shell, the bottom or the roof.
import { polar } from '../geometry/plane.ts';
import { mod, placeAt } from '../geometry/ring.ts';
import { fmtCode } from '../record/codes.ts';
import { tankKey } from '../record/keys.ts';
import type { TankOpening } from '../record/opening.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codedSeam } from './elementData.ts';
import { iss, type LayoutCourse, type LayoutIssue, type LayoutSeam, type Point } from './tankLayout.ts';

/**
 * Places the weld circles of each opening on the surface it belongs to. On the shell, the
 * elevation picks the course, and the position is an angle or a distance from a seam; on the roof
 * and the bottom, the elevation serves as the distance from the tank's centre. A course includes
 * its lower edge and not its upper one, so an opening level with a joint belongs to the course
 * above. A shell opening that no course holds becomes an error and gets no weld.
 */
export const courseAt = (courses: readonly LayoutCourse[], elevation: number): LayoutCourse | undefined =>
  courses.find(({ y0, height }) => y0 <= elevation && elevation < y0 + height);

/** What can't be drawn, because no course is as high as that. */
export const outsideShell = (kind: string, { tag, elevation }: { tag: string; elevation: number }): LayoutIssue =>
  iss(
    kind,
    'error',
    `${tag}: kot ${elevation} mm gövde yüksekliği dışında.`,
    `${tag}: elevation ${elevation} mm is outside the shell.`,
  );

export function openingWelds(
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): { seams: LayoutSeam[]; issues: LayoutIssue[] } {
  const welds: LayoutSeam[] = [];
  const issues: LayoutIssue[] = [];
  // Where each seam begins along the ring, by key. Seams without points are entered as undefined,
  // which placeOf treats like a missing seam.
  const starts = new Map(tank.openings.length > 0 ? seams.map(({ key, pts }) => [key, pts[0]?.x]) : []);
  for (const opening of tank.openings) {
    const course = courseAt(courses, opening.elevation);
    if (opening.zone !== 'shell') welds.push(...weldsOf(tank, opening, onPlan(opening), planPlate(tank, opening)));
    else if (course) {
      const centre = { x: placeOf(opening, course, starts), y: opening.elevation };
      const { thickness, phys } = course;
      welds.push(...weldsOf(tank, opening, centre, { view: 'shell', thickness, course: phys }));
    } else issues.push(outsideShell('openingOutside', opening));
  }
  return { seams: welds, issues };
}

/** Beside a seam that isn't there, or has no end, it lies at 0. */
function placeOf(
  { pos }: TankOpening,
  { length }: LayoutCourse,
  starts: ReadonlyMap<string, number | undefined>,
): number {
  if (pos.mode === 'angle') return placeAt(pos.angle, length);
  const start = starts.get(pos.seamKey);
  // Brings the place back into the ring: a start of 31000 and a distance of 1000 on a ring of
  // 31447 give 553.
  return start === undefined ? 0 : mod(start + pos.distance, length);
}

/**
 * A position beside a seam has no angle in plan, so it is drawn at 0.
 */
const onPlan = ({ elevation, pos }: TankOpening): Point => polar(elevation, pos.mode === 'angle' ? pos.angle : 0);

type Plate = Pick<LayoutSeam, 'view' | 'thickness' | 'course'>;

/**
 * Any zone but 'roof' counts as the bottom. An opening on a roof that isn't defined takes a
 * thickness of 5.
 */
const planPlate = ({ roof, bottom }: TankDefinition, { zone }: TankOpening): Plate =>
  zone === 'roof'
    ? { view: 'roof', thickness: roof?.thickness ?? 5 }
    : { view: 'bottom', thickness: bottom.plates.thickness };

function weldsOf(tank: TankDefinition, opening: TankOpening, { x, y }: Point, plate: Plate): LayoutSeam[] {
  const { id, tag, size, padDia } = opening;
  const { codes } = tank;
  const neck = size / 2;
  // The neck, the pad, and the weld between them, drawn just outside the neck.
  const radii = padDia !== null && padDia > size ? [neck, padDia / 2, neck + Math.max(15, 0.06 * size)] : [neck];
  // The place in radii goes into the key, the code and seq. Another order would attach the users'
  // codes to other welds.
  return radii.map((r, at) => ({
    ...codedSeam(tank, tankKey.openingWeld(id, at + 1), fmtCode(codes.nozzle, { tag, k: at + 1 }, codes.pad)),
    kind: 'N',
    seq: at + 1,
    length: Math.round(2 * Math.PI * r),
    plates: [],
    ...plate,
    pts: [],
    circle: { cx: x, cy: y, r },
    label: { x: x + r, y },
    opening: id,
  }));
}

// Where the openings of the shell lie, and how far from the seams and from each other.
import { distToSegment, type Vec } from '#model/geometry/geometry.ts';
import { courseAt } from '../plates/openingWelds.ts';
import type { LayoutCourse, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankOpening } from '../record/opening.ts';
import type { TankDefinition } from '../record/tank.ts';

export interface ShellOpeningSite {
  o: TankOpening;
  /** The centre on the developed shell. */
  c: Vec;
  /** The radius of the pad, or of the neck without one. */
  r: number;
  /** The thickness of the shell around the opening. */
  t: number;
  /** The keys of the opening's welds. */
  keys: readonly string[];
  course: LayoutCourse;
}

export const isReinforced = ({ padDia, size }: TankOpening): boolean => padDia !== null && padDia > size;

/** In the order of the tank's openings. One outside the shell is left out: the layout reports it. */
export function shellOpenings(
  { openings }: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): ShellOpeningSite[] {
  const welds = Map.groupBy(seams, ({ opening, circle }) => (circle ? opening : undefined));
  return openings.flatMap((o) => {
    const own = welds.get(o.id) ?? [];
    const neck = own.find(({ seq }) => seq === 1)?.circle;
    const course = courseAt(courses, o.elevation);
    if (o.zone !== 'shell' || !neck || !course) return [];
    const r = (isReinforced(o) && o.padDia ? o.padDia : o.size) / 2;
    const keys = own.map(({ key }) => key);
    return [{ o, c: { x: neck.cx, y: neck.cy }, r, t: course.thickness, keys, course }];
  });
}

/** The seams that a shell opening or a repair plate has to keep away from: SB is the lower edge of the shell. */
export const shellSeams = (seams: readonly LayoutSeam[]): LayoutSeam[] =>
  seams.filter(({ kind, view }) => kind === 'SB' || (view === 'shell' && (kind === 'V' || kind === 'H')));

/** From the centre to the seam, also across the end of the developed ring. */
export function toSeam({ c, course }: ShellOpeningSite, { kind, pts }: LayoutSeam): number {
  if (kind === 'SB') return c.y;
  const [a, b] = [pts[0], pts.at(-1)];
  if (!a || !b) return Number.POSITIVE_INFINITY;
  const around = [-course.length, 0, course.length];
  return Math.min(...around.map((turn) => distToSegment({ x: c.x + turn, y: c.y }, a, b)));
}

/** Between the edges of two openings. */
export const between = (a: ShellOpeningSite, b: ShellOpeningSite): number =>
  Math.hypot(a.c.x - b.c.x, a.c.y - b.c.y) - a.r - b.r;

// The seams of a tank as lines in space, a little in front of the plates.
import type { Vec3 } from '#model/joints/branch/space.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { Circle, LayoutSeam, Point, TankLayout } from '../plates/tankLayout.ts';
import type { SceneSeam } from './tankScene.ts';
import { around, bottomTo3D, courseAt, devPolyline, devTo3D } from './tankSpace.ts';

/** In front of the shell. */
const [SEAM, LABEL] = [6, 30];
/** Above the plates of the roof, of the bottom, and of its patches. */
const ABOVE = { roof: 4, bottom: 2, patch: 10 };
const SHELL_STEPS = 36;
const PLAN_STEPS = 72;

/** `roofAt`: how high the roof is at a point of its plan. */
export function sceneSeams(
  layout: TankLayout,
  R: number,
  roofAt: (point: Point) => number,
  active: ReadonlySet<string>,
): SceneSeam[] {
  return layout.seams.flatMap((seam): SceneSeam[] => {
    const { key, code, kind, view } = seam;
    const common = { key, seam: key, code, kind, view, active: active.has(key) };
    if (kind === 'H') return levelSeam(layout, seam, R).map((piece) => ({ ...common, ...piece }));
    if (view === 'shell') return [{ ...common, ...shellSeam(layout, seam, R) }];
    const { circle, pts, label } = seam;
    const lifted = (point: Point) =>
      bottomTo3D(point, view === 'roof' ? roofAt(point) + ABOVE.roof : kind === 'BP' ? ABOVE.patch : ABOVE.bottom);
    const line = circle ? circlePoints(circle, PLAN_STEPS) : pts;
    return [{ ...common, pts: line.map(lifted), ...(circle && { closed: true }), label: lifted(label) }];
  });
}

/** Its last point is its first one. */
const circlePoints = ({ cx, cy, r }: Circle, steps: number): Point[] =>
  Array.from({ length: steps + 1 }, (_, at) => {
    const angle = (2 * Math.PI * at) / steps;
    return { x: cx + r * Math.cos(angle), y: cy + r * Math.sin(angle) };
  });

type Line = Pick<SceneSeam, 'pts' | 'closed' | 'label'>;

/** The whole seam, or each stretch of its segments as far as both courses reach. */
function levelSeam(
  layout: TankLayout,
  { key, course, length, pts }: LayoutSeam,
  R: number,
): (Line & Partial<SceneSeam>)[] {
  const C = around(
    layout.courses.find(({ phys }) => phys === course),
    R,
  );
  const label = (x: number, y: number) => devTo3D(x, y, R, C, LABEL);
  const segments = segmentsOf(layout, key);
  const [first] = pts;
  if (segments.length === 0 && first)
    return [{ pts: devPolyline(layout, pts, R, C, SEAM), label: label(first.x, first.y) }];
  return segments.flatMap(({ key, code, spans, y }) =>
    spans.flatMap(({ x0, x1 }) => {
      const end = Math.min(x1, length);
      if (end <= x0) return [];
      const ends = [x0, end].map((x) => ({ x, y }));
      return { key, code, pts: devPolyline(layout, ends, R, C, SEAM), label: label((x0 + end) / 2, y) };
    }),
  );
}

function shellSeam(layout: TankLayout, { kind, course, circle, pts, label }: LayoutSeam, R: number): Line {
  if (circle) {
    const { cx, cy, r } = circle;
    const C = around(courseAt(layout, cy), R);
    const line = circlePoints(circle, SHELL_STEPS).map(({ x, y }) => devTo3D(x, y, R, C, SEAM));
    return { pts: line, closed: true, label: devTo3D(cx + r, cy, R, C, LABEL) };
  }
  const own = kind === 'V' ? layout.courses.find(({ phys }) => phys === course)?.circumference : undefined;
  const [at] = devPolyline(layout, [label], R, own, LABEL) as [Vec3];
  return { pts: devPolyline(layout, pts, R, own, SEAM), label: at };
}

/** The weld at an end of the shell in the pieces in which it is welded: along the plates of the course beside it. */
export function ringPieces(layout: TankLayout, ring: SceneSeam, R: number): SceneSeam[] {
  const { courses } = layout;
  const C = around(ring.kind === 'RS' ? courses.at(-1) : courses[0], R);
  const y = ring.label.y;
  const { closed: _, ...common } = ring;
  return segmentsOf(layout, ring.seam).flatMap(({ key, code, spans }) =>
    spans.map(({ x0, x1 }) => {
      const ends = [x0, x1].map((x) => ({ x, y }));
      const label = devTo3D((x0 + x1) / 2, y, R, C);
      return { ...common, key, code, pts: devPolyline(layout, ends, R, C), label };
    }),
  );
}

// The films of a tank, and what else is looked into by rays or sound, where they lie in space.
import { dist, lerp, norm, sub } from '#model/geometry/geometry.ts';
import type { Vec3 } from '#model/joints/branch/space.ts';
import { markKind } from '../marks/markKind.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, Point, TankLayout } from '../plates/tankLayout.ts';
import type { SceneMark } from './tankScene.ts';
import { around, bottomTo3D, devAngle, devPolyline, devTo3D, outwards } from './tankSpace.ts';

/** In front of the seams, on the shell and on the bottom. */
const [OUTSIDE, ABOVE] = [14, 12];
const FILM = 150;
/** The least at a junction, and how far its film reaches to each side when its rule says nothing. */
const [JUNCTION, COVER] = [100, 50];
const METHODS = new Set(['RT', 'UT']);
const NOWHERE: Vec3 = { x: 0, y: 0, z: 0 };
const UP: Vec3 = { x: 0, y: 1, z: 0 };

/** The marks of the seams that can be examined by now. Those on circles and on the roof are left out. */
export function sceneMarks(
  layout: TankLayout,
  R: number,
  { marks }: RulePlan,
  active: ReadonlySet<string>,
): SceneMark[] {
  return marks.flatMap((mark) => {
    const seam = seamByKey(layout).get(mark.seam);
    if (!seam || !METHODS.has(mark.method) || !active.has(seam.key)) return [];
    const place = placeOf(layout, R, seam, mark);
    if (!place) return [];
    return { key: mark.key, seam: seam.key, kind: markKind(mark), status: mark.status, ...place };
  });
}

type Place = Pick<SceneMark, 'at' | 'tangent' | 'normal' | 'len' | 'pts'>;

function placeOf(layout: TankLayout, R: number, seam: LayoutSeam, mark: PlannedMark): Place | undefined {
  const { kind, view, length, pts, circle } = seam;
  const [first, last] = [pts[0], pts.at(-1)];
  if (!first || !last || circle || view === 'roof') return undefined;
  if (view === 'bottom') return onBottom(first, last, pts, mark);
  const ends = { from: first, to: kind === 'H' ? { x: first.x + length, y: first.y } : last };
  return onShell(layout, R, seam, ends, mark);
}

interface Ends {
  from: Point;
  to: Point;
}

function onShell(layout: TankLayout, R: number, { course, length }: LayoutSeam, ends: Ends, mark: PlannedMark): Place {
  const C = around(
    layout.courses.find(({ phys }) => phys === course),
    R,
  );
  const { from, to } = ends;
  const whole = dist(from, to) || 1;
  if (mark.extent === 'full') {
    const segment = segmentByKey(layout).get(mark.seg ?? '');
    const [span] = segment?.spans ?? [];
    const line = segment && span ? [span.x0, Math.min(span.x1, length)].map((x) => ({ x, y: segment.y })) : [from, to];
    const pts = devPolyline(layout, line, R, C, OUTSIDE);
    return { at: pts[0] ?? NOWHERE, tangent: UP, normal: NOWHERE, len: whole, pts };
  }
  const { pos = whole / 2, cover, film = FILM } = mark;
  const { x, y } = lerp(from, to, pos / whole);
  const angle = devAngle(x, C);
  const isLevel = from.y === to.y;
  return {
    at: devTo3D(x, y, R, C, OUTSIDE),
    tangent: isLevel ? outwards(angle + 90) : UP,
    normal: outwards(angle),
    len: markKind(mark) === 'junction' ? Math.max(JUNCTION, 2 * (cover?.h ?? COVER)) : film,
  };
}

/** A weld around a patch ends where it begins: there its first side tells how the film lies. */
function onBottom(a: Point, b: Point, pts: readonly Point[], { pos, film = FILM }: PlannedMark): Place {
  const length = dist(a, b);
  const end = length > 0 ? b : (pts[1] ?? b);
  return {
    at: bottomTo3D(lerp(a, b, (pos ?? length / 2) / (length || 1)), ABOVE),
    tangent: bottomTo3D(norm(sub(end, a))),
    normal: UP,
    len: film,
  };
}

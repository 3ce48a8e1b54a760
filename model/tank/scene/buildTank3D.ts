/*
 * Turns the flat layout of a tank into a scene in space: shell plates become ranges of angle and
 * height, bottom and roof plates become lifted polygons, and openings become a centre with a
 * direction. The radius, the rise of the roof and the height function roofAt are worked out once
 * and shared, so that plates, seams and openings agree on where the roof is. Seams and marks are
 * placed by their own modules, which also get the set of active seams.
 */
import { degToRad } from '#model/geometry/geometry.ts';
import { courseState, type EffectiveErection } from '../erection/effectiveErection.ts';
import { plateUnit } from '../erection/erectionUnits.ts';
import type { RulePlan } from '../marks/plannedMark.ts';
import type { LayoutPlate, Point, TankLayout } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { sceneMarks } from './sceneMarks.ts';
import { sceneSeams } from './sceneSeams.ts';
import type { SceneFlat, SceneOpening, ScenePanel, TankScene3D } from './tankScene.ts';
import { around, bottomTo3D, courseAt, devAngle, devTo3D, outwards } from './tankSpace.ts';

export const ROOF_SLOPE_DEG = 9.5;
/** A patch lies on the bottom plates. */
const PATCH_HEIGHT = 8;

/** The shell as it is built, without its developed drawing. */
interface Shell {
  layout: TankLayout;
  /** The radius of the shell. */
  R: number;
  /** How high the cone of the roof is there. */
  roofAt(point: Point): number;
}

export function buildTank3D(
  tank: TankDefinition,
  layout: TankLayout,
  er: EffectiveErection,
  plan: RulePlan,
  active: ReadonlySet<string>,
): TankScene3D {
  const [R, H] = [tank.diameter / 2, layout.shellHeight];
  const roofRise = tank.roof ? R * Math.tan(degToRad(ROOF_SLOPE_DEG)) : 0;
  // Highest in the middle and level with the shell at the edge: halfway out, a rise of 2510 adds
  // 1255. Points beyond the edge are held at shell height.
  const roofAt = ({ x, y }: Point) => H + roofRise * Math.max(0, 1 - Math.hypot(x, y) / R);
  const shell = { layout, R, roofAt };
  return {
    ...{ R, H, roofRise },
    panels: layout.plates.flatMap((plate) => panelsOf(plate, shell, er)),
    flats: layout.plates.flatMap((plate) => flatOf(plate, shell, tank, er)),
    seams: sceneSeams(layout, R, roofAt, active),
    marks: sceneMarks(layout, R, plan, active),
    openings: openingsOf(tank, shell),
  };
}

/**
 * Gives one panel for each rectangle, so a plate in two parts yields two panels with the same key.
 */
function panelsOf(plate: LayoutPlate, { layout, R }: Shell, er: EffectiveErection): ScenePanel[] {
  const { key, code, zone, course = 0, rects = [] } = plate;
  if (zone !== 'shell' && zone !== 'patch') return [];
  // Each course turns by its own circumference, so the same x can mean another angle in the next
  // course.
  const C = around(
    layout.courses.find(({ phys }) => phys === course),
    R,
  );
  // A plate without a course has no erection state to look up and counts as erected.
  const state = plate.course === undefined ? 'erected' : courseState(er, course);
  return rects.map(({ x, y, w, h }) => ({
    ...{ key, code, course, state, zone },
    ...{ th0: devAngle(x, C), th1: devAngle(x + w, C), y0: y, y1: y + h },
  }));
}

function flatOf(plate: LayoutPlate, { roofAt }: Shell, tank: TankDefinition, er: EffectiveErection): SceneFlat[] {
  const { key, code, zone, poly, label } = plate;
  if (zone === 'shell' || zone === 'patch' || !poly) return [];
  const lifted = (point: Point) =>
    bottomTo3D(point, zone === 'roof' ? roofAt(point) : zone === 'bpatch' ? PATCH_HEIGHT : 0);
  // A unit without an entry counts as planned.
  const state = er.get(plateUnit(tank, zone))?.state ?? 'planned';
  return [{ key, code, zone, state, pts: poly.map(lifted), label: lifted(label) }];
}

/** The openings for which the layout has a place. */
function openingsOf({ openings }: TankDefinition, { layout, R, roofAt }: Shell): SceneOpening[] {
  // The neck weld of an opening has seq 1 and that of its pad seq 2. Without a neck the opening is
  // left out; without a pad padR is null.
  const welds = Map.groupBy(
    layout.seams.filter(({ kind }) => kind === 'N'),
    ({ opening }) => opening,
  );
  return openings.flatMap(({ id, tag, zone }) => {
    const circle = (number: number) => welds.get(id)?.find(({ seq }) => seq === number)?.circle;
    const [neck, pad] = [circle(1), circle(2)];
    if (!neck) return [];
    const { cx, cy, r } = neck;
    const common = { id, tag, zone, r, padR: pad?.r ?? null };
    if (zone === 'shell') {
      // The course is found from the height of the neck's centre, since its circumference turns cx
      // into an angle.
      const C = around(courseAt(layout, cy), R);
      return { ...common, center: devTo3D(cx, cy, R, C), normal: outwards(devAngle(cx, C)) };
    }
    const isRoof = zone === 'roof';
    const at = { x: cx, y: cy };
    // Openings that aren't on the shell face straight up on the roof and straight down on the
    // bottom.
    return {
      ...common,
      center: bottomTo3D(at, isRoof ? roofAt(at) : 0),
      normal: { x: 0, y: isRoof ? 1 : -1, z: 0 },
    };
  });
}

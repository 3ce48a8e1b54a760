import { angleAt } from '../geometry/ring.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { courseAt } from '../plates/openingWelds.ts';
import { type CourseMapping, remapKey, tankKey } from '../record/keys.ts';
import type { OpeningPlace, TankOpening } from '../record/opening.ts';
import type { TankDefinition } from '../record/tank.ts';

/** The opening where its course is after the change. The tank is the one before it. */
export function raisedOpening(
  tank: TankDefinition,
  opening: TankOpening,
  mapping: CourseMapping,
  raise: (elevation: number) => number | undefined,
): TankOpening {
  const { zone, elevation, pos } = opening;
  return {
    ...opening,
    elevation: (zone === 'shell' ? raise(elevation) : undefined) ?? elevation,
    pos: pos.mode === 'seam' ? followed(tank, opening, pos, mapping) : pos,
  };
}

/** When the seam from which it is measured is gone, the opening stays where it is by its angle. */
function followed(
  tank: TankDefinition,
  { id, elevation }: TankOpening,
  place: OpeningPlace & { mode: 'seam' },
  mapping: CourseMapping,
): OpeningPlace {
  const seamKey = remapKey(place.seamKey, mapping);
  if (seamKey !== undefined) return { ...place, seamKey };
  const { seams, courses } = layoutOf(tank);
  const neck = seamByKey({ seams }).get(tankKey.openingWeld(id, 1))?.circle;
  const course = courseAt(courses, elevation);
  return neck && course ? { mode: 'angle', angle: angleAt(neck.cx, course.length) } : place;
}

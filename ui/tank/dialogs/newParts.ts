// What the dialogs begin with for a part that the tank does not have yet. Lengths are mm.
import { shellOpenings } from '#model/tank/checks/openingSites.ts';
import { distanceAround } from '#model/tank/geometry/ring.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import type { TankOpening } from '#model/tank/record/opening.ts';
import type { BottomPatch, ShellPatch } from '#model/tank/record/patches.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { uid } from '#model/uid.ts';

/** In degrees, from one new part to the next. */
const APART = 30;

/** The first place from there on that lies clear of the others; the first one again when the ring is full. */
function freeAngle(first: number, taken: readonly number[]): number {
  const angles = Array.from({ length: 360 / APART }, (_, at) => (first + at * APART) % 360);
  return angles.find((angle) => taken.every((one) => distanceAround(angle, one, 360) >= APART - 1)) ?? first;
}

/** A manhole first, then nozzles. */
export function newOpening(tank: TankDefinition): TankOpening {
  const { openings } = tank;
  const { courses, seams } = layoutOf(tank);
  const taken = shellOpenings(tank, courses, seams).map(({ c, course }) => (360 * c.x) / course.length);
  const isFirst = openings.length === 0;
  const letter = openings.some(({ type }) => type === 'manhole') ? 'N' : 'M';
  return {
    id: uid('o'),
    tag: `${letter}${openings.length + 1}`,
    type: isFirst ? 'manhole' : 'nozzle',
    zone: 'shell',
    size: isFirst ? 610 : 219,
    elevation: 900,
    pos: { mode: 'angle', angle: freeAngle(45, taken) },
    padDia: isFirst ? 1200 : 440,
  };
}

/** Outside diameters for a neck: those of manholes first. */
export const NECK_SIZES = [500, 600, 750, 900, 610, 762, 914, 114, 168, 219, 273, 324];

/** A door sheet where the tank is being repaired, else a plate that reinforces an opening. */
export function newPatch({ api653, patches = [], courses }: TankDefinition): ShellPatch {
  const isRepair = api653?.enabled ?? false;
  return {
    id: uid('pa'),
    tag: `${isRepair ? 'DS' : 'IP'}${patches.length + 1}`,
    kind: isRepair ? 'door' : 'insert',
    shape: 'rect',
    angle: freeAngle(
      90,
      patches.map(({ angle }) => angle),
    ),
    elevation: 1000,
    w: 1500,
    h: 1500,
    thickness: courses[0]?.thickness ?? 10,
    hasOpening: !isRepair,
  };
}

export const newBottomPatch = ({ bottomPatches = [], diameter }: TankDefinition): BottomPatch => ({
  id: uid('bp'),
  tag: `BP${bottomPatches.length + 1}`,
  kind: 'patch',
  shape: 'rect',
  angle: freeAngle(
    120,
    bottomPatches.map(({ angle }) => angle),
  ),
  radius: Math.round(diameter / 4),
  w: 600,
  h: 600,
  thickness: 6,
});

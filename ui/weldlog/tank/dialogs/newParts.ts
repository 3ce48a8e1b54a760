// What the dialogs begin with for a part that the tank does not have yet. Lengths are mm.
import type { TankOpening } from '../../../../model/tank/record/opening.ts';
import type { BottomPatch, ShellPatch } from '../../../../model/tank/record/patches.ts';
import type { TankDefinition } from '../../../../model/tank/record/tank.ts';
import { uid } from '../../../../model/uid.ts';

/** A manhole first, then nozzles. */
export function newOpening({ openings }: Pick<TankDefinition, 'openings'>): TankOpening {
  const isFirst = openings.length === 0;
  const letter = openings.some(({ type }) => type === 'manhole') ? 'N' : 'M';
  return {
    id: uid('o'),
    tag: `${letter}${openings.length + 1}`,
    type: isFirst ? 'manhole' : 'nozzle',
    zone: 'shell',
    size: isFirst ? 610 : 219,
    elevation: 900,
    pos: { mode: 'angle', angle: 45 },
    padDia: isFirst ? 1200 : 440,
  };
}

/** For the outside diameter of a neck: those of manholes first. */
export const NECK_SIZES = [500, 600, 750, 900, 610, 762, 914, 114, 168, 219, 273, 324];

/** A door sheet where the tank is being repaired, else a plate that reinforces an opening. */
export function newPatch({ api653, patches = [], courses }: TankDefinition): ShellPatch {
  const isRepair = api653?.enabled ?? false;
  return {
    id: uid('pa'),
    tag: `${isRepair ? 'DS' : 'IP'}${patches.length + 1}`,
    kind: isRepair ? 'door' : 'insert',
    shape: 'rect',
    angle: 90,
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
  angle: 120,
  radius: Math.round(diameter / 4),
  w: 600,
  h: 600,
  thickness: 6,
});

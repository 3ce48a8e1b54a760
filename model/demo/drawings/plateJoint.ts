// What the example's plate joints, and the walls of its pipes, have in common.
import type { PlatePart } from '#model/drawing/objects.ts';
import { degToRad, newVec } from '#model/geometry/geometry.ts';
import { edgeAnchor } from '#model/templates/builtin/place.ts';

/** On the top face of the left plate, so far from its end at the root as a groove of this depth and angle reaches. */
export function besideGroove(left: PlatePart, depth: number, angle: number, nearer = 0.6) {
  const x = left.x + left.w / 2 - depth * Math.tan(degToRad(angle)) + nearer;
  return edgeAnchor([left], newVec(x, left.y - left.t / 2), ['top']);
}

export const MAG = {
  process: '135',
  filler: 'G3Si1',
  wireDia: '1.2',
  polarity: 'DC+',
  efficiency: '0.8',
  gasFlow: '15-18',
} as const;

export const MAG_GAS = { shielding: 'M21', shieldingName: 'Ar + %18 CO2', flow: '15-18' };

export const MAG_FILLER = {
  designation: 'ISO 14341-A G 42 4 M21 3Si1',
  brand: 'Demo Tel B',
  size: '1,2',
  batch: 'L-24-1102',
  fNo: '6',
  aNo: '1',
};

// From where a tank is seen. Lengths in mm; the camera turns about the upright axis from the south, towards the east.
import { clamp, degToRad } from '#model/geometry/geometry.ts';
import type { Vec3 } from '#model/joints/branch/space.ts';
import type { TankScene3D } from '#model/tank/scene/tankScene.ts';
import { outwards } from '#model/tank/scene/tankSpace.ts';
import { type CameraPose, cameraAxes, type OrbitState } from '#ui/stage3d/orbit.ts';
import type { PicturePoint } from './stops.ts';

type TankSize = Pick<TankScene3D, 'R' | 'H'>;

/** From the lower to the upper edge of the picture. */
export const FOV = degToRad(40);

/** From that side, clockwise from north; `phi` from straight above. */
const from = (side: number, phi: number): CameraPose => ({ theta: degToRad(180 - side), phi });
const LEVEL = degToRad(80);
/** Not quite upright: the way on which the pointer turns the tank stays clear. */
const UPRIGHT = 0.06;

/** North is at the top of the pictures from above and below, as in the plans. */
export const VIEWS = {
  N: from(0, LEVEL),
  E: from(90, LEVEL),
  S: from(180, LEVEL),
  W: from(270, LEVEL),
  top: from(180, UPRIGHT),
  bottom: from(0, Math.PI - UPRIGHT),
  iso: from(225, degToRad(55)),
} as const satisfies Record<string, CameraPose>;
export type ViewName = keyof typeof VIEWS;
/** In the order of their buttons. */
export const VIEW_NAMES = Object.keys(VIEWS) as ViewName[];
export const START = from(215, degToRad(62));

const largest = ({ R, H }: TankSize) => Math.max(R, H);

/** More than the picture needs, for what lies above its edges. */
const ROOM = 1.08;

/** The whole tank, from that pose. `aspect`: the width of the picture for each unit of its height. */
export function whole(size: TankSize, { theta, phi }: CameraPose, aspect: number): OrbitState {
  const { R, H } = size;
  const { back, right, up } = cameraAxes({ theta, phi });
  const edge = Math.tan(FOV / 2);
  /** From where a point of its edges is seen at the edge of the picture. */
  const needed = [-H / 2, H / 2].flatMap((y) =>
    Array.from({ length: 24 }, (_, at) => {
      const { x, z } = outwards(15 * at);
      const along = (axis: Vec3) => R * x * axis.x + y * axis.y + R * z * axis.z;
      return along(back) + Math.max(Math.abs(along(up)), Math.abs(along(right)) / aspect) / edge;
    }),
  );
  const dist = Math.max(3.1 * largest(size), ROOM * Math.max(...needed));
  return { theta, phi, target: { x: 0, y: H / 2, z: 0 }, dist };
}

/** What lies there, as deep in the picture as the target. */
export function pointAt(orbit: OrbitState, { x, y }: PicturePoint, aspect: number): Vec3 {
  const { right, up } = cameraAxes(orbit);
  const half = orbit.dist * Math.tan(FOV / 2);
  const along = (axis: 'x' | 'y' | 'z') => orbit.target[axis] + half * (x * aspect * right[axis] + y * up[axis]);
  return { x: along('x'), y: along('y'), z: along('z') };
}

const [NEAREST, FOCUSED] = [1500, 2000];

/** So many times as far away. The place stays where it is in the picture. */
export function zoomed(orbit: OrbitState, times: number, size: TankSize, place: Vec3): OrbitState {
  const dist = clamp(orbit.dist * times, NEAREST, 12 * largest(size));
  const share = 1 - dist / orbit.dist;
  const towards = (axis: 'x' | 'y' | 'z') => orbit.target[axis] + share * (place[axis] - orbit.target[axis]);
  return { ...orbit, dist, target: { x: towards('x'), y: towards('y'), z: towards('z') } };
}

/** Half as far away, with the point in the middle. */
export const focused = (orbit: OrbitState, target: Vec3): OrbitState => ({
  ...orbit,
  target,
  dist: Math.max(FOCUSED, orbit.dist / 2),
});

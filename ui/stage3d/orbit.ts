// Where the camera of a 3D picture stands, and how the pointer moves it. Angles in radians.
import type { Camera } from 'three';
import { clamp } from '#model/geometry/geometry.ts';
import type { Vec3 } from '#model/joints/branch/space.ts';

export interface CameraPose {
  /** About the upright axis, from the viewer of the front to the right. */
  theta: number;
  /** From straight above. */
  phi: number;
}
export interface OrbitState extends CameraPose {
  /** What the camera looks at, and how far away it stands. */
  target: Vec3;
  dist: number;
}

/** So near to straight above and below the pointer turns a model: beyond, its other side would come up. */
const POLE = 0.05;

/** The directions of the camera in the scene: from the target to it, to its right and upwards. */
export function cameraAxes({ theta, phi }: CameraPose): Record<'back' | 'right' | 'up', Vec3> {
  const [sin, cos] = [Math.sin(phi), Math.cos(phi)];
  return {
    back: { x: sin * Math.sin(theta), y: cos, z: sin * Math.cos(theta) },
    right: { x: Math.cos(theta), y: 0, z: -Math.sin(theta) },
    up: { x: -cos * Math.sin(theta), y: sin, z: -cos * Math.cos(theta) },
  };
}

export function placeCamera(camera: Camera, orbit: OrbitState): void {
  const { back, up } = cameraAxes(orbit);
  const { target, dist } = orbit;
  camera.position.set(target.x + dist * back.x, target.y + dist * back.y, target.z + dist * back.z);
  camera.up.copy(up);
  camera.lookAt(target.x, target.y, target.z);
}

/** The pointer has moved by so many pixels: the model turns under it, by `speed` for each. */
export const turned = <Orbit extends CameraPose>(orbit: Orbit, dx: number, dy: number, speed: number): Orbit => ({
  ...orbit,
  theta: orbit.theta - speed * dx,
  phi: clamp(orbit.phi - speed * dy, POLE, Math.PI - POLE),
});

/** The model follows the pointer, by `scale` for each pixel. */
export function shifted(orbit: OrbitState, dx: number, dy: number, scale: number): OrbitState {
  const { right, up } = cameraAxes(orbit);
  const along = (axis: 'x' | 'y' | 'z') => orbit.target[axis] + scale * (dy * up[axis] - dx * right[axis]);
  return { ...orbit, target: { x: along('x'), y: along('y'), z: along('z') } };
}

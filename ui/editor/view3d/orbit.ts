// From where the 3D view shows a drawing. Angles in radians, lengths in mm.
import { clamp } from '#model/geometry/geometry.ts';
import { type CameraPose, type OrbitState, shifted } from '#ui/stage3d/orbit.ts';

/** From the lower to the upper edge of the picture. */
export const FOV = (35 * Math.PI) / 180;

const LEVEL = Math.PI / 2;
export const CAM_POSES = {
  front: { theta: 0, phi: LEVEL },
  back: { theta: Math.PI, phi: LEVEL },
  top: { theta: 0, phi: 0 },
  bottom: { theta: 0, phi: Math.PI },
  left: { theta: -LEVEL, phi: LEVEL },
  right: { theta: LEVEL, phi: LEVEL },
  iso: { theta: Math.PI / 4, phi: Math.acos(1 / Math.sqrt(3)) },
} as const satisfies Record<string, CameraPose>;
export type CameraPoseName = keyof typeof CAM_POSES;
/** In the order of their buttons. */
export const CAM_ORDER = Object.keys(CAM_POSES) as CameraPoseName[];
export const POSE_ANGLED: CameraPose = { theta: 0.62, phi: 1.12 };

export const START: OrbitState = { ...POSE_ANGLED, target: { x: 0, y: 0, z: 0 }, dist: 200 };

/** Half the height of what is seen at the target. */
export const halfHeight = (dist: number): number => dist * Math.tan(FOV / 2);

/** Far enough away for a model of that radius. */
export const fitted = (orbit: OrbitState, radius: number, pose: CameraPose = orbit): OrbitState => ({
  ...orbit,
  theta: pose.theta,
  phi: pose.phi,
  dist: (radius / Math.sin(FOV / 2)) * 1.15,
});

/** How far a pixel of the pointer turns the model. */
export const TURN = 0.008;

/** The model follows the pointer; the height is that of the picture, in pixels too. */
export const moved = (orbit: OrbitState, dx: number, dy: number, height: number): OrbitState =>
  shifted(orbit, dx, dy, (2 * halfHeight(orbit.dist)) / Math.max(1, height));

/** Within limits that the radius of the model sets. */
export const zoomed = (orbit: OrbitState, deltaY: number, radius: number): OrbitState => ({
  ...orbit,
  dist: clamp(orbit.dist * Math.exp(0.0015 * deltaY), 0.2 * radius, 40 * radius),
});

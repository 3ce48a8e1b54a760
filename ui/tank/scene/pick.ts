// Which seam lies under the pointer.
import { type Ray, Vector3 } from 'three';
import type { Vec3 } from '#model/joints/branch/space.ts';

export interface SeamTube {
  /** The key of the seam, or of the segment that is seen in place of it. */
  key: string;
  code: string;
  pts: readonly Vec3[];
  radius: number;
  /** Where its code stands. */
  label: Vec3;
}

export interface Hit {
  tube: SeamTube;
  /** On the seam. */
  at: Vector3;
  /** From the viewer. */
  distance: number;
  /** How far the ray passes beside the tube, for each unit of the distance. */
  beside: number;
}

/** What lies exactly under the ray comes first, and of that the nearest. */
const isBetter = (a: Hit, b: Hit): boolean => (a.beside - b.beside || a.distance - b.distance) < 0;

const [from, to, onRay, onSeam] = [new Vector3(), new Vector3(), new Vector3(), new Vector3()];

/** A seam that the ray misses by little is found too: by `slack` for each unit of the distance. */
export function seamAt(
  tubes: readonly SeamTube[],
  ray: Ray,
  slack: number,
  isSeen: (place: Vector3) => boolean,
): Hit | undefined {
  let best: Hit | undefined;
  for (const tube of tubes) {
    for (const [at, point] of tube.pts.entries()) {
      to.copy(point);
      if (at > 0) {
        ray.distanceSqToSegment(from, to, onRay, onSeam); // its answer can be less than 0
        const away = onRay.distanceTo(onSeam);
        const distance = onRay.distanceTo(ray.origin);
        if (away <= tube.radius + slack * distance) {
          const hit = { tube, at: onSeam, distance, beside: Math.max(0, away - tube.radius) / distance };
          if ((!best || isBetter(hit, best)) && isSeen(onSeam)) best = { ...hit, at: onSeam.clone() };
        }
      }
      from.copy(point);
    }
  }
  return best;
}

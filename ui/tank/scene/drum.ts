// What the plates of a tank cover. To ask the plates themselves would take too long for thousands of seams and codes.
import type { Plane, Vector3 } from 'three';
import type { TankScene3D } from '#model/tank/scene/tankScene.ts';

/** The plates that can't be seen through. */
export interface Drum {
  R: number;
  /** From one height to the other; each course has its own. */
  rings: readonly (readonly [y0: number, y1: number])[];
  hasBottom: boolean;
  /** Its lower edge and its top. */
  roof?: readonly [edge: number, top: number];
}

export function drumOf({ R, H, roofRise, panels, flats }: TankScene3D): Drum {
  const isSolid = ({ state }: { state: string }) => state !== 'planned';
  const rings = panels.filter((panel) => panel.zone === 'shell' && isSolid(panel));
  const has = (zone: string) => flats.some((flat) => flat.zone === zone && isSolid(flat));
  return {
    R,
    rings: Array.from(new Map(rings.map(({ course, y0, y1 }) => [course, [y0, y1] as const])).values()),
    hasBottom: has('bottom'),
    ...(has('roof') && { roof: [H, H + roofRise] }),
  };
}

/** Where a·t² + 2b·t + c is 0. */
function roots(a: number, b: number, c: number): number[] {
  const root = Math.sqrt(b * b - a * c);
  return a === 0 || Number.isNaN(root) ? [] : [(-b - root) / a, (-b + root) / a];
}

/** How far away the way from one point towards another first meets a plate. The cut has taken some away. */
export function firstPlate({ R, rings, hasBottom, roof }: Drum, from: Vector3, to: Vector3, cut?: Plane): number {
  const way = to.clone().sub(from).normalize();
  const around = from.x * way.x + from.z * way.z;
  const [a, c] = [way.x ** 2 + way.z ** 2, from.x ** 2 + from.z ** 2];
  const at = (distance: number) => from.clone().addScaledVector(way, distance);
  const met = roots(a, around, c - R ** 2).filter((distance) => {
    const { y } = at(distance);
    return rings.some(([y0, y1]) => y0 <= y && y <= y1);
  });
  if (hasBottom) met.push(-from.y / way.y);
  if (roof) {
    const [edge, top] = roof;
    const slope = ((top - edge) / R) ** 2;
    const down = from.y - top;
    const cone = roots(way.y ** 2 - slope * a, down * way.y - slope * around, down ** 2 - slope * c);
    met.push(...cone.filter((distance) => edge <= at(distance).y && at(distance).y <= top));
  }
  const isThere = (distance: number) => {
    const place = at(distance);
    return distance > 0 && Math.hypot(place.x, place.z) < R + 1 && !(cut && cut.distanceToPoint(place) < 0);
  };
  return Math.min(...met.filter(isThere));
}

/** What lies on a plate is seen from its other side too (mm). */
const ON_PLATE = 300;

export const isCovered = (drum: Drum, from: Vector3, place: Vector3, cut?: Plane): boolean =>
  firstPlate(drum, from, place, cut) < from.distanceTo(place) - ON_PLATE;

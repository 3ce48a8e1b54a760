// Geometry in space. Lengths in mm.

export interface Vec3 {
  x: number;
  y: number;
  z: number;
}

export const dot3 = (a: Vec3, b: Vec3): number => a.x * b.x + a.y * b.y + a.z * b.z;
export const sub3 = (a: Vec3, b: Vec3): Vec3 => ({ x: a.x - b.x, y: a.y - b.y, z: a.z - b.z });
export const len3 = (a: Vec3): number => Math.sqrt(dot3(a, a));
export const cross3 = (a: Vec3, b: Vec3): Vec3 => ({
  x: a.y * b.z - a.z * b.y,
  y: a.z * b.x - a.x * b.z,
  z: a.x * b.y - a.y * b.x,
});

/** The unit vector; a vector of no length stays one. */
export function norm3(a: Vec3): Vec3 {
  const length = len3(a) || 1;
  return { x: a.x / length, y: a.y / length, z: a.z / length };
}

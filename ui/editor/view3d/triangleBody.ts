// Bodies that come as triangles: they are given their edges and the light on them.
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import { cross3, dot3, len3, norm3, sub3, type Vec3 } from '#model/joints/branch/space.ts';
import type { Lines, Surface } from '#ui/stage3d/surface.ts';

/** Two faces that meet at a greater angle have an edge between them: it is drawn, and the light breaks there. */
export const EDGE_COS = Math.cos((35 * Math.PI) / 180);

interface Face {
  corners: [number, number, number];
  /** The normal, of unit length. */
  normal: Vec3;
  area: number;
}

/** Places as they are compared: two that differ by less are one. */
const PLACES_PER_MM = 1e4;

/** The edges are left out without lines. */
export function addTriangleBody({ positions, indices }: TriMesh, surface: Surface, lines?: Lines): void {
  const { points, numbers } = distinctPlaces(positions);
  const faces: Face[] = [];
  const around: Face[][] = points.map(() => []);
  for (let i = 0; i + 2 < indices.length; i += 3) {
    const [a = -1, b = -1, c = -1] = [0, 1, 2].map((k) => numbers[indices[i + k] ?? -1]);
    const face = faceOf([a, b, c], points);
    if (!face) continue;
    faces.push(face);
    for (const corner of face.corners) around[corner]?.push(face);
  }
  surface.bothSides(() => {
    for (const { corners, normal } of faces) {
      const [a = 0, b = 0, c = 0] = corners.map((corner) => {
        const at = points[corner];
        return at && surface.corner(at, smoothed(normal, around[corner] ?? []));
      });
      surface.triangle(a, b, c);
    }
  });
  if (lines) addEdges(faces, points, lines);
}

/** The places without those that repeat, and for every given one its number among them. */
function distinctPlaces(positions: readonly number[]): { points: Vec3[]; numbers: number[] } {
  const points: Vec3[] = [];
  const numbers: number[] = [];
  const known = new Map<string, number>();
  for (let i = 0; i + 2 < positions.length; i += 3) {
    const [x = 0, y = 0, z = 0] = positions.slice(i, i + 3);
    const key = [x, y, z].map((value) => Math.round(value * PLACES_PER_MM)).join();
    const number = known.get(key) ?? points.push({ x, y, z }) - 1;
    known.set(key, number);
    numbers.push(number);
  }
  return { points, numbers };
}

/** None for a triangle without area. */
function faceOf(corners: Face['corners'], points: readonly Vec3[]): Face | undefined {
  const [a, b, c] = corners.map((corner) => points[corner]);
  if (!a || !b || !c) return undefined;
  const across = cross3(sub3(b, a), sub3(c, a));
  const area = len3(across);
  return area < 1e-12 ? undefined : { corners, normal: norm3(across), area };
}

/** The light runs smoothly over the faces around a corner that hardly turn from this one. */
function smoothed(normal: Vec3, around: readonly Face[]): Vec3 {
  let [x, y, z] = [0, 0, 0];
  for (const face of around) {
    if (dot3(normal, face.normal) < EDGE_COS) continue;
    x += face.normal.x * face.area;
    y += face.normal.y * face.area;
    z += face.normal.z * face.area;
  }
  return norm3({ x, y, z });
}

/** Where two faces meet at an angle, and where the surface ends. */
function addEdges(faces: readonly Face[], points: readonly Vec3[], lines: Lines): void {
  const sides = new Map<number, Face[]>();
  for (const face of faces) {
    const [a, b, c] = face.corners;
    for (const [from, to] of [
      [a, b],
      [b, c],
      [c, a],
    ] as const) {
      const key = Math.min(from, to) * points.length + Math.max(from, to);
      const met = sides.get(key);
      if (met) met.push(face);
      else sides.set(key, [face]);
    }
  }
  for (const [key, [first, second]] of sides) {
    // Neighbouring surfaces may run round in opposite ways.
    if (first && second && Math.abs(dot3(first.normal, second.normal)) >= EDGE_COS) continue;
    const [from, to] = [points[Math.floor(key / points.length)], points[key % points.length]];
    if (from && to) lines.line(from, to);
  }
}

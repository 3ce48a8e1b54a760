// The branch connections of a drawing in 3D: surfaces in the place of their sections' parts.
import type { DrawingObject, Part } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import {
  add,
  bboxCenter,
  bboxOf,
  dirToWorld,
  mul,
  newVec,
  type Placement,
  type Vec,
} from '#model/geometry/geometry.ts';
import { asBuilt } from '../standingBuilds.ts';
import { type BranchMeshes, branchMeshesCanonical } from './branchMeshes.ts';
import type { BranchParams } from './branchParams.ts';
import { frameOf } from './intersection.ts';
import { dot3, type Vec3 } from './space.ts';
import { branchBuilds, branchGroups, branchLink } from './standingBranches.ts';

export interface BranchSceneMesh {
  /** The id of the connection's first part, a colon and the role. */
  id: string;
  role: keyof BranchMeshes;
  /** In the coordinates of the 3D scene: x as drawn, y upwards, z from the drawing plane towards the viewer. */
  tri: TriMesh;
}

/**
 * Takes points of the connection's frame into the scene, through a part that lay at o in the builder's frame. The plane of
 * the section becomes the drawing plane.
 */
export function canonicalToScene(p: BranchParams, view: string, ref: Placement, o: Vec): (P: Vec3) => Vec3 {
  const { b, u } = frameOf(p);
  const [right, down] = [dirToWorld(ref, newVec(1, 0)), dirToWorld(ref, newVec(0, 1))];
  // A mirrored drawing is the connection seen from behind.
  const towards = ref.flipX ? -1 : 1;
  return (P) => {
    const [x, y, depth] = view === 'side' ? [P.z, -dot3(P, b), -dot3(P, u)] : [P.x, -P.y, P.z - p.e];
    const drawn = add(ref, add(mul(right, x - o.x), mul(down, y - o.y)));
    return { x: drawn.x, y: -drawn.y, z: towards * depth };
  };
}

export function transformMesh({ positions, indices }: TriMesh, move: (P: Vec3) => Vec3): TriMesh {
  const moved: number[] = [];
  for (let i = 0; i < positions.length; i += 3) {
    const [x = 0, y = 0, z = 0] = positions.slice(i, i + 3);
    const point = move({ x, y, z });
    moved.push(point.x, point.y, point.z);
  }
  return { positions: moved, indices };
}

/** What the last scene was made of, by its numbers: most changes leave the connections alone. */
let cache: ReadonlyMap<string, BranchMeshes> = new Map();

/** Three surfaces for each connection that is shown in 3D: the main pipe, the branch and the weld. */
export function branchSceneMeshes(objects: readonly DrawingObject[]): BranchSceneMesh[] {
  const used = new Map<string, BranchMeshes>();
  const meshes = branchGroups(objects).flatMap((part) => {
    const link = branchLink(part);
    if (!link || part.visible['3d'] === false) return [];
    const { p, view, o } = link;
    const key = JSON.stringify(p);
    const bodies = used.get(key) ?? cache.get(key) ?? branchMeshesCanonical(p);
    used.set(key, bodies);
    const move = canonicalToScene(p, view, part, o);
    return (['chord', 'branch', 'weld'] as const).map((role) => ({
      id: `${part.id}:${role}`,
      role,
      tri: transformMesh(bodies[role], move),
    }));
  });
  cache = used;
  return meshes;
}

/** Tells the parts for which the surfaces stand: those of a connection, and passes drawn into its section. */
export function branchExcluder(objects: readonly DrawingObject[]): (part: Part) => boolean {
  const boxes = branchBuilds(objects).map((build) => bboxOf(asBuilt(build).flatMap(worldOutline)));
  return (part) => {
    if (branchLink(part)) return true;
    if (part.type !== 'pass' || boxes.length === 0) return false;
    const { x, y } = bboxCenter(bboxOf(worldOutline(part)));
    return boxes.some(({ minX, minY, maxX, maxY }) => minX <= x && x <= maxX && minY <= y && y <= maxY);
  };
}

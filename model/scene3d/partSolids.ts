// The bodies that a part brings along, in the scene.
import type { Part } from '#model/drawing/objects.ts';
import { isSolid3d, type Solid3dSpec } from '#model/drawing/parts/solid3d.ts';
import { dirToWorld, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { revolveOf } from '#model/geometry/revolve.ts';
import type { MeshSpec } from './meshSpec.ts';
import { branchTri, ringsTri } from './pipeWalls.ts';

/** The base has the part's outline. A body that a damaged file leaves without a shape is left out. */
export function solidSpecs(part: Part, base: MeshSpec, sweepDeg: number): MeshSpec[] {
  const solids: readonly Solid3dSpec[] = Array.isArray(part.solid3d) ? part.solid3d : [];
  return solids.flatMap((solid, k): MeshSpec[] => {
    const shape = isSolid3d(solid) ? shapeOf(part, solid, base.outline, sweepDeg) : undefined;
    if (!shape || shape.tri?.indices.length === 0) return [];
    const body = { ...base, ...shape, id: k === 0 ? part.id : `${part.id}#${k}` };
    const isWeld = part.seam || (solid.kind === 'revolve' && solid.weld);
    return [isWeld ? { ...body, type: 'pass', side: 'A', seam: true } : body];
  });
}

type Shape = Pick<MeshSpec, 'revolve' | 'tri'>;

function shapeOf(part: Part, solid: Solid3dSpec, outline: readonly Vec[], sweepDeg: number): Shape | undefined {
  const point = (p: Vec) => toWorld(part, p);
  const direction = (d: Vec) => dirToWorld(part, d);
  if (solid.kind === 'revolve') {
    const revolve = revolveOf(solid.prof?.map(point) ?? outline, point(solid.a), point(solid.b), sweepDeg);
    return revolve && { revolve };
  }
  if (solid.kind === 'branch')
    return { tri: branchTri({ ...solid, base: point(solid.base), u: direction(solid.u), sweepDeg }) };
  const { rings, hole, full } = solid;
  return {
    tri: ringsTri({
      rings: rings.map((ring) => ({ ...ring, p: point(ring.p), n: direction(ring.n) })),
      hole: hole && { ...hole, c: point(hole.c), u: direction(hole.u) },
      sweepDeg: full ? 360 : sweepDeg,
    }),
  };
}

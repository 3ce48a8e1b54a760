// One body of the 3D scene, before anything is made for the screen. The drawing's plane is the scene's z = 0, and half of
// the depth lies on either side of it.
import type { Part, PassSide } from '#model/drawing/objects.ts';
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { RevolveSpec } from '#model/geometry/revolve.ts';
import type { ZLayoutEntry } from './zLayout.ts';

/** The first that is there makes the body: `tri`, `revolve`, else the outline run along the depth. */
export interface MeshSpec {
  /** The part's; of its further bodies with "#1", "#2" after it. The pieces of an interrupted weld share one. */
  id: string;
  type: Part['type'];
  /** In drawing coordinates. */
  outline: readonly Vec[];
  /** Cut out of the outline. */
  hole?: readonly Vec[];
  /** Where the outline's run begins in the scene, and how long it is. */
  z0: number;
  depth: number;
  revolve?: RevolveSpec;
  tri?: TriMesh;
  /** The side of the weld metal. */
  side?: PassSide;
  /** Weld metal that is no pass. */
  seam?: boolean;
}

/** Cuts an outline's run into the ranges where the part is. The depth is that of the layout. */
export function applyZ(spec: MeshSpec, entry: ZLayoutEntry | undefined, depth: number): MeshSpec[] {
  if (!entry || spec.revolve || spec.tri) return [spec];
  const { ranges, full } = entry;
  const isSame = (a: number | undefined, b: number) => a !== undefined && Math.abs(a - b) < 1e-9;
  if (full && ranges.length === 1 && isSame(ranges[0]?.[0], 0) && isSame(ranges[0]?.[1], depth)) return [spec];
  // A pass that runs past both ends of the joint does so on a shorter one as well.
  const before = full ? spec.z0 + depth / 2 : 0;
  const behind = full ? spec.z0 + spec.depth - depth / 2 : 0;
  return ranges.map(([from, to]) => ({
    ...spec,
    z0: from - depth / 2 + before,
    depth: to - from - before + behind,
  }));
}

// The walls of pipes whose shape no sweep about one axis can make: bends, reducers, branches. A sweep turns about the
// pipe's own centre line, from the wall that the drawing shows away from the viewer.
import { add, clamp, degToRad, dot, mul, perp, sub, type Vec } from '../drawing/geometry.ts';
import type { BranchSolid, PipeRing, RingsSolid, TriMesh } from '../drawing/solid3d.ts';
import { isFullSweep } from './revolve.ts';

/** A place in the drawing, and its depth in the scene. */
interface Place extends Vec {
  z: number;
}

/** Into how many steps a sweep is divided. */
export const steps = (sweepDeg: number): number => Math.max(12, Math.round((Math.min(360, sweepDeg) / 180) * 36));

const anglesOf = (sweepDeg: number): number[] => {
  const count = steps(sweepDeg);
  return Array.from({ length: count + 1 }, (_, j) => degToRad((Math.min(360, sweepDeg) * j) / count));
};

/** A growing surface. */
export class MeshBuf implements TriMesh {
  readonly positions: number[] = [];
  readonly indices: number[] = [];

  /** Joins neighbouring rows by quads, each by two triangles; the scene's y points up. */
  grid(rows: readonly (readonly Place[])[], keep: (row: number, column: number) => boolean = () => true): void {
    const first = this.positions.length / 3;
    const columns = rows[0]?.length ?? 0;
    for (const { x, y, z } of rows.flat()) this.positions.push(x, -y, z);
    for (let i = 0; i + 1 < rows.length; i += 1) {
      for (let j = 0; j + 1 < columns; j += 1) {
        if (!keep(i, j)) continue;
        const a = first + i * columns + j;
        const c = a + columns;
        this.indices.push(a, c, a + 1, a + 1, c, c + 1);
      }
    }
  }
}

/** The wall through all rings, with flat ends. Empty for less than two rings. */
export function ringsTri({
  rings,
  hole,
  sweepDeg,
}: Pick<RingsSolid, 'rings' | 'hole'> & { sweepDeg: number }): TriMesh {
  const mesh = new MeshBuf();
  const [first, last] = [rings[0], rings.at(-1)];
  if (!first || !last || rings.length < 2) return mesh;
  const angles = anglesOf(sweepDeg);
  const around = ({ p, n }: PipeRing, r: number) =>
    angles.map((angle): Place => ({ ...add(p, mul(n, r * Math.cos(angle))), z: -r * Math.sin(angle) }));
  const isCut = (a: Place | undefined, b: Place | undefined): boolean => {
    if (!hole || !a || !b) return false;
    const w = sub(mul(add(a, b), 0.5), hole.c);
    const z = (a.z + b.z) / 2;
    const along = dot(w, hole.u);
    return along > 0 && dot(w, w) + z * z - along * along < hole.r * hole.r;
  };

  const outer = rings.map((ring) => around(ring, ring.ro));
  const inner = rings.map((ring) => around(ring, ring.ri));
  for (const wall of [outer, inner]) mesh.grid(wall, (i, j) => !isCut(wall[i]?.[j], wall[i + 1]?.[j + 1]));
  for (const end of [first, last]) mesh.grid([around(end, end.ro), around(end, end.ri)]);
  if (isFullSweep(sweepDeg)) return mesh;
  for (const j of [0, angles.length - 1]) {
    const [outside, inside] = [outer.flatMap((row) => row[j] ?? []), inner.flatMap((row) => row[j] ?? [])];
    mesh.grid([outside, inside], (_, k) => !isCut(outside[k], inside[k + 1]));
  }
  return mesh;
}

/** Divisions along a branch. */
const BRANCH_ROWS = 10;

/** A branch from the surface of the pipe that it stands on to its flat end. */
export function branchTri(branch: Omit<BranchSolid, 'kind'> & { sweepDeg: number }): TriMesh {
  const { base, u, ro, ri, runRo, runRi, top, sweepDeg } = branch;
  const angles = anglesOf(sweepDeg);
  const at = (r: number, height: number, angle: number): Place => ({
    ...add(base, add(mul(u, height), mul(perp(u), r * Math.cos(angle)))),
    z: -r * Math.sin(angle),
  });
  /** From where the line at this angle meets the run pipe up to the end. */
  const line = (r: number, run: number, angle: number) => {
    const foot = clamp(Math.sqrt(Math.max(0, run ** 2 - (r * Math.sin(angle)) ** 2)), 0, top);
    return Array.from({ length: BRANCH_ROWS + 1 }, (_, k) => at(r, foot + ((top - foot) * k) / BRANCH_ROWS, angle));
  };
  const mesh = new MeshBuf();
  const outer = angles.map((angle) => line(ro, runRo, angle));
  const inner = angles.map((angle) => line(ri, runRi, angle));
  mesh.grid(outer);
  mesh.grid(inner);
  mesh.grid([ro, ri].map((r) => angles.map((angle) => at(r, top, angle))));
  if (isFullSweep(sweepDeg)) return mesh;
  for (const j of [0, angles.length - 1]) mesh.grid([outer[j] ?? [], inner[j] ?? []]);
  return mesh;
}

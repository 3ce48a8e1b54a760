// The walls of pipes whose shape no sweep about one axis can make: bends, reducers, branches. A sweep turns about the
// pipe's own centre line, from the wall that the drawing shows away from the viewer.
import type { BranchSolid, PipeRing, RingsSolid, TriMesh } from '#model/drawing/parts/solid3d.ts';
import { add, degToRad, dot, lerp, mul, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import { isFullSweep } from '#model/geometry/revolve.ts';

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

/** Negative inside a hole, positive outside. */
type Cut = (place: Place) => number;

/** A growing surface. */
export class MeshBuf implements TriMesh {
  readonly positions: number[] = [];
  readonly indices: number[] = [];

  /** Joins neighbouring rows by quads, and cuts away what lies in the hole. */
  grid(rows: readonly (readonly Place[])[], cut: Cut = () => 1): void {
    const corners = rows.map((row) => row.map((place) => ({ place, number: this.#add(place), cut: cut(place) })));
    for (const [i, row] of corners.entries()) {
      for (const [j, a] of row.entries()) {
        const [b, c, d] = [row[j + 1], corners[i + 1]?.[j], corners[i + 1]?.[j + 1]];
        if (!b || !c || !d) continue;
        const kept = [c, d, b, a].flatMap((corner, k, quad) => {
          const next = quad[(k + 1) % 4] ?? corner;
          const own = corner.cut > 0 ? [corner.number] : [];
          return corner.cut > 0 === next.cut > 0 ? own : [...own, this.#add(rim(corner.place, next.place, cut))];
        });
        for (let k = 2; k < kept.length; k += 1) this.indices.push(kept[0] ?? 0, kept[k - 1] ?? 0, kept[k] ?? 0);
      }
    }
  }

  /** Answers the point's number. The scene's y points up. */
  #add({ x, y, z }: Place): number {
    return this.positions.push(x, -y, z) / 3 - 1;
  }
}

/** Where the way from one place to another crosses the rim of the hole. */
function rim(from: Place, to: Place, cut: Cut): Place {
  const along = (t: number): Place => ({ ...lerp(from, to, t), z: from.z + (to.z - from.z) * t });
  let [low, high] = [0, 1];
  for (let i = 0; i < 20; i += 1) {
    const middle = (low + high) / 2;
    if (cut(along(middle)) > 0 === cut(from) > 0) low = middle;
    else high = middle;
  }
  return along(low);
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
  const cut: Cut = (place) => {
    if (!hole) return 1;
    const w = sub(place, hole.c);
    const along = dot(w, hole.u);
    return along > 0 ? dot(w, w) + place.z ** 2 - along ** 2 - hole.r ** 2 : 1;
  };

  const outer = rings.map((ring) => around(ring, ring.ro));
  const inner = rings.map((ring) => around(ring, ring.ri));
  for (const wall of [outer, inner]) mesh.grid(wall, cut);
  for (const end of [first, last]) mesh.grid([around(end, end.ro), around(end, end.ri)]);
  if (hole) {
    const rims = [first.ro, first.ri].map((run) =>
      angles.map((angle) => standing(hole.c, hole.u, hole.r, footOn(run, hole.r, angle), angle)),
    );
    // A pipe may end in the middle of its hole.
    mesh.grid(rims, (place) => dot(sub(place, first.p), sub(last.p, first.p)));
  }
  if (isFullSweep(sweepDeg)) return mesh;
  for (const j of [0, angles.length - 1]) {
    const edges = [outer, inner].map((wall) => wall.flatMap((row) => row[j] ?? []));
    mesh.grid(edges, cut);
  }
  return mesh;
}

/** A place at an angle round an axis that begins at the base and runs along u. */
const standing = (base: Vec, u: Vec, r: number, height: number, angle: number): Place => ({
  ...add(base, add(mul(u, height), mul(perp(u), r * Math.cos(angle)))),
  z: -r * Math.sin(angle),
});
/** How high above the axis of a pipe such a place meets the pipe's surface. */
const footOn = (run: number, r: number, angle: number): number =>
  Math.sqrt(Math.max(0, run ** 2 - (r * Math.sin(angle)) ** 2));

/** Divisions along a branch. */
const BRANCH_ROWS = 10;

/** A branch from the surface of the pipe that it stands on to its flat end. */
export function branchTri(branch: Omit<BranchSolid, 'kind'> & { sweepDeg: number }): TriMesh {
  const { base, u, ro, ri, runRo, runRi, top, sweepDeg } = branch;
  const angles = anglesOf(sweepDeg);
  const line = (r: number, run: number, angle: number) => {
    const foot = Math.min(footOn(run, r, angle), top);
    const heights = Array.from({ length: BRANCH_ROWS + 1 }, (_, k) => foot + ((top - foot) * k) / BRANCH_ROWS);
    return heights.map((height) => standing(base, u, r, height, angle));
  };
  const mesh = new MeshBuf();
  const outer = angles.map((angle) => line(ro, runRo, angle));
  const inner = angles.map((angle) => line(ri, runRi, angle));
  mesh.grid(outer);
  mesh.grid(inner);
  mesh.grid([ro, ri].map((r) => angles.map((angle) => standing(base, u, r, top, angle))));
  if (isFullSweep(sweepDeg)) return mesh;
  for (const j of [0, angles.length - 1]) mesh.grid([outer[j] ?? [], inner[j] ?? []]);
  return mesh;
}

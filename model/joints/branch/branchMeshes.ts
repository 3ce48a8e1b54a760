// The three bodies of a branch connection in its own frame, each a closed surface.
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import { signedArea } from '#model/geometry/geometry.ts';
import type { BranchParams } from './branchParams.ts';
import { branchPoint, cutS, dihedral, normals, weldPoint } from './intersection.ts';
import { mainPipeMesh } from './mainPipeSurface.ts';
import { Builder } from './meshBuilder.ts';
import { topS } from './sectionDrawing.ts';
import { cross3, norm3, sub3, type Vec3 } from './space.ts';
import { localProfile, profileCtx } from './weldProfile.ts';

export interface BranchMeshes {
  chord: TriMesh;
  branch: TriMesh;
  weld: TriMesh;
}

/** Steps round the branch and along it, and cross-sections of the weld. */
const [GENERATORS, ALONG, SECTIONS] = [144, 8, 240];

export const branchMeshesCanonical = (p: BranchParams): BranchMeshes => ({
  chord: mainPipeMesh(p),
  branch: branchMesh(p),
  weld: weldMesh(p),
});

const anglesRound = (n: number): number[] => Array.from({ length: n }, (_, i) => (2 * Math.PI * i) / n);

function branchMesh(p: BranchParams): TriMesh {
  const [r, R] = [p.d / 2, p.D / 2];
  // Set in, its end is cut square to the wall at the main pipe's bore; set on, it stands a root gap above the pipe.
  const footAt = (rho: number, phi: number) =>
    p.fit === 'setIn' ? cutS(p, r, R - p.T, phi) : cutS(p, rho, R, phi) + p.gap;
  const surface = (rho: number) => anglesRound(GENERATORS).map((phi) => ({ rho, phi, foot: footAt(rho, phi) }));
  const [outside, bore] = [surface(r), surface(r - p.t)];
  const top = topS(
    p,
    [...outside, ...bore].map(({ foot }) => foot),
  );
  const rings = (lines: typeof outside) =>
    Array.from({ length: ALONG + 1 }, (_, k) =>
      lines.map(({ rho, phi, foot }) => branchPoint(p, rho, phi, foot + ((top - foot) * k) / ALONG)),
    );
  const builder = new Builder();
  builder.closed([...rings(outside).toReversed(), ...rings(bore)]);
  return builder.mesh();
}

function weldMesh(p: BranchParams): TriMesh {
  const builder = new Builder();
  builder.closed(anglesRound(SECTIONS).map((phi) => weldSection(p, phi)));
  return builder.mesh();
}

/** The weld's outline across the line where the pipes meet; it runs to the left, seen from where that line leads. */
function weldSection(p: BranchParams, phi: number): Vec3[] {
  const point = weldPoint(p, phi);
  const { nc } = normals(p, point);
  const along = norm3(sub3(weldPoint(p, phi + 1e-4).P, weldPoint(p, phi - 1e-4).P));
  // On the main pipe, away from the branch.
  const away = norm3(cross3(nc, along));
  const psi = dihedral(p, phi);
  const { weld } = localProfile(psi, profileCtx(p, psi));
  const outline = signedArea(weld) > 0 ? weld : weld.toReversed();
  return outline.map(({ x, y }) => ({
    x: point.P.x + x * away.x + y * nc.x,
    y: point.P.y + x * away.y + y * nc.y,
    z: point.P.z + x * away.z + y * nc.z,
  }));
}

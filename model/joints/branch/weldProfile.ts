// The cross-section of the weld at one point round the branch. Its frame: the outer surfaces of both pipes meet in the
// origin, x runs on the main pipe away from the branch, y away from the main pipe.
import {
  add,
  clamp,
  degToRad,
  dot,
  lerp,
  lineIntersection,
  mul,
  newVec,
  norm,
  perp,
  sub,
  type Vec,
} from '#model/geometry/geometry.ts';
import type { BranchParams } from './branchParams.ts';

export interface GrooveDetail {
  detail?: 'A' | 'B' | 'C' | 'D';
  /** The groove angle to use. */
  phi: number;
  /** The smallest and the largest one that the detail allows. */
  range: [number, number];
  prequalified: boolean;
}

/** AWS D1.1, Table 10.6: complete penetration in tubular joints, by the angle between the pipes in degrees. */
export function grooveFor(psi: number): GrooveDetail {
  if (psi >= 135) return { detail: 'A', phi: 60, range: [45, 90], prequalified: true };
  if (psi >= 50) return { detail: 'B', phi: 45, range: [37.5, psi > 105 ? 90 : 60], prequalified: true };
  if (psi >= 30) {
    const phi = Math.max(psi / 2, Math.min(40, psi - 5));
    return { detail: 'C', phi, range: [psi / 2, 40], prequalified: phi >= 30 };
  }
  if (psi >= 15) return { detail: 'D', phi: psi / 2, range: [psi / 2, psi / 2], prequalified: false };
  return { phi: Math.max(5, psi / 2), range: [0, 0], prequalified: false };
}

export function grooveAt(p: BranchParams, psi: number): number {
  return p.groove ?? (p.fit === 'setIn' ? 45 : grooveFor(psi).phi);
}

/** The numbers of the connection with the groove angle at this very point. */
export interface BranchProfileContext
  extends Pick<BranchParams, 'fit' | 'prep' | 't' | 'T' | 'gap' | 'a' | 'rootFace'> {
  groove: number;
}

/** T is the wall of the main pipe as the section cuts it. */
export function profileCtx(p: BranchParams, psi: number, T = p.T): BranchProfileContext {
  const { fit, prep, t, gap, a, rootFace } = p;
  return { fit, prep, t, T, gap, a, rootFace, groove: grooveAt(p, psi) };
}

export interface LocalWeldProfile {
  /** A closed outline. */
  weld: Vec[];
  /** The prepared end of a set-on branch: root face from R0 to R1, bevel up to Bp. */
  wall?: { R0: Vec; R1: Vec; Bp: Vec };
  /** The prepared hole for a set-in branch: root face from Hi to Q, bevel up to Bs. */
  chord?: { Hi: Vec; Q: Vec; Bs: Vec };
}

/**
 * The widest angle of a section, in degrees. Wider ones occur only where the branch is nearly as wide as the main pipe and
 * touches its flank: that bends away under the wall, and a weld on a flat surface would be many times too long.
 */
export const WIDEST = 150;
export const withinReach = (psi: number): number => clamp(psi, 5, WIDEST);

/** The branch's outer surface as a direction, and the one from there into its wall. */
function branchWall(psi: number) {
  const angle = degToRad(withinReach(psi));
  const ray = newVec(Math.cos(angle), Math.sin(angle));
  /** The point of a line along the wall at this height. */
  const atHeight = (from: Vec, y: number) => add(from, mul(ray, (y - from.y) / ray.y));
  return { ray, into: perp(ray), atHeight };
}
const ORIGIN = newVec(0, 0);

/** The corners of a square branch end at the height of the root gap. */
export function plainWallEnd(psi: number, t: number, gap: number): { R0: Vec; Rout: Vec } {
  const { into, atHeight } = branchWall(psi);
  return { R0: atHeight(mul(into, t), gap), Rout: atHeight(ORIGIN, gap) };
}

/** The weld's face from a to b between its ends, bulging by h away from the joint. */
export function bulge(a: Vec, b: Vec, h: number): Vec[] {
  const across = mul(norm(perp(sub(b, a))), -1);
  const away = mul(across, dot(across, lerp(a, b, 0.5)) < 0 ? -h : h);
  return [0.25, 0.5, 0.75].map((k) => add(lerp(a, b, k), mul(away, 4 * k * (1 - k))));
}

/** The groove's cap rises so far above the plate. */
export const capOf = (t: number): number => Math.max(1.5, 0.35 * t);

/** Psi is the angle between the pipes in degrees. */
export function localProfile(psi: number, context: BranchProfileContext): LocalWeldProfile {
  if (context.prep === 'fillet') return filletProfile(psi, context);
  return context.fit === 'setIn' ? setInProfile(psi, context) : setOnProfile(psi, context);
}

function filletProfile(psi: number, { a }: BranchProfileContext): LocalWeldProfile {
  const leg = Math.min(4 * a, a / Math.max(0.25, Math.cos(degToRad(withinReach(psi)) / 2)));
  const [onPipe, onBranch] = [newVec(leg, 0), mul(branchWall(psi).ray, leg)];
  return { weld: [ORIGIN, onPipe, ...bulge(onPipe, onBranch, Math.min(1.2, 0.15 * leg)), onBranch] };
}

/**
 * The branch's end or the hole is bevelled only where the bevel leaves so many degrees of the angle between the pipes: with
 * less it would hardly meet the surface, and the weld would run far along the pipe.
 */
const LEAST_REST = { setOn: 20, setIn: 12 };
const hasBevel = (fit: BranchParams['fit'], psi: number, groove: number): boolean =>
  withinReach(psi) - groove >= LEAST_REST[fit];

function setOnProfile(psi: number, { t, gap, rootFace, groove }: BranchProfileContext): LocalWeldProfile {
  const { ray } = branchWall(psi);
  const { R0, Rout } = plainWallEnd(psi, t, gap);
  const R1 = lerp(R0, Rout, clamp(rootFace, 0, t - 0.1) / t);
  const angle = degToRad(clamp(groove, 5, 89));
  const bevel = newVec(Math.cos(angle), Math.sin(angle));
  const met = hasBevel('setOn', psi, groove) ? lineIntersection(R1, bevel, ORIGIN, ray) : undefined;
  const isAhead = met && dot(sub(met, R1), bevel) > 0 && dot(sub(met, Rout), ray) > 1e-6;
  const Bp = isAhead ? met : Rout;

  const cap = capOf(t);
  const onBranch = mul(ray, Math.max(0, dot(Bp, ray)) + cap);
  const onPipe = newVec(Math.max(Bp.x, 0, R0.x) + 1.4 * cap, 0);
  const face = bulge(onBranch, onPipe, Math.min(1.5, 0.2 * cap));
  return { weld: [R0, R1, Bp, onBranch, ...face, onPipe, newVec(R0.x, 0)], wall: { R0, R1, Bp } };
}

function setInProfile(psi: number, { t, T, gap, prep, rootFace, groove }: BranchProfileContext): LocalWeldProfile {
  const { ray, into, atHeight } = branchWall(psi);
  const wall = Math.max(0.5, T);
  const face = Math.min(wall - 0.1, Math.max(rootFace, prep === 'pjp' ? wall / 2 : 0));
  const hole = (y: number) => atHeight(mul(into, -gap), y);
  const [Hi, Q] = [hole(-wall), hole(face - wall)];
  const angle = degToRad(withinReach(psi) - clamp(groove, 5, 89));
  const bevel = newVec(Math.cos(angle), Math.sin(angle));
  const Bs = hasBevel('setIn', psi, groove) ? add(Q, mul(bevel, -Q.y / bevel.y)) : hole(0);

  const cap = capOf(t);
  const onBranch = mul(ray, cap);
  const onPipe = newVec(Math.max(Bs.x, 0) + 1.4 * cap, 0);
  const bead = bulge(onPipe, onBranch, Math.min(1.5, 0.2 * cap));
  return { weld: [atHeight(ORIGIN, Q.y), Q, Bs, onPipe, ...bead, onBranch], chord: { Hi, Q, Bs } };
}

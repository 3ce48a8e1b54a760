// Where the two pipes of a branch connection meet, and at which angle. The frame is described in the README.
import { degToRad, radToDeg } from '#model/geometry/geometry.ts';
import type { BranchParams } from './branchParams.ts';
import { dot3, len3, norm3, sub3, type Vec3 } from './space.ts';

export interface BranchFrame {
  /** Unit vectors along the branch, across it towards the heel, and across both pipes. */
  b: Vec3;
  u: Vec3;
  w: Vec3;
  sinT: number;
  cosT: number;
}
export interface BranchCurvePoint {
  /** Angle round the branch in radians, from the heel. */
  phi: number;
  /** Place along the branch axis. */
  s: number;
  P: Vec3;
}

export function frameOf({ theta }: BranchParams): BranchFrame {
  const sinT = Math.sin(degToRad(theta));
  const cosT = theta === 90 ? 0 : Math.cos(degToRad(theta));
  return { b: { x: cosT, y: sinT, z: 0 }, u: { x: sinT, y: 0 - cosT, z: 0 }, w: { x: 0, y: 0, z: 1 }, sinT, cosT };
}

/** The point at the radius rho round the branch axis. */
export function branchPoint(p: BranchParams, rho: number, phi: number, s: number): Vec3 {
  const { sinT, cosT } = frameOf(p);
  const towardsHeel = rho * Math.cos(phi);
  return {
    x: s * cosT + towardsHeel * sinT,
    y: s * sinT - towardsHeel * cosT,
    z: p.e + rho * Math.sin(phi),
  };
}

/** Where a line along the branch comes down on the main pipe's cylinder of radius Rc; beside it, at its height. */
export function cutS(p: BranchParams, rho: number, Rc: number, phi: number): number {
  const { sinT, cosT } = frameOf(p);
  const z = p.e + rho * Math.sin(phi);
  return (Math.sqrt(Math.max(0, Rc * Rc - z * z)) + rho * Math.cos(phi) * cosT) / sinT;
}

export function curvePoint(p: BranchParams, rho: number, Rc: number, phi: number): BranchCurvePoint {
  const s = cutS(p, rho, Rc, phi);
  return { phi, s, P: branchPoint(p, rho, phi, s) };
}

/** The outer surfaces meet here. */
export const weldPoint = (p: BranchParams, phi: number): BranchCurvePoint => curvePoint(p, p.d / 2, p.D / 2, phi);

/** Once round, without the first point again. */
export function sampleCurve(p: BranchParams, rho: number, Rc: number, n = 360): BranchCurvePoint[] {
  return Array.from({ length: n }, (_, i) => curvePoint(p, rho, Rc, (2 * Math.PI * i) / n));
}

/** From each point to the next, the last one to the first. */
export const stepLengths = (curve: readonly BranchCurvePoint[]): number[] =>
  curve.map(({ P }, i) => len3(sub3((curve[i + 1] ?? curve[0])?.P ?? P, P)));

export function curveLength(p: BranchParams, rho: number, Rc: number, n = 4096): number {
  return stepLengths(sampleCurve(p, rho, Rc, n)).reduce((sum, length) => sum + length, 0);
}

/** The outward normals of the main pipe and of the branch. */
export function normals(p: BranchParams, { phi, P }: BranchCurvePoint): { nc: Vec3; nb: Vec3 } {
  const { u } = frameOf(p);
  const [cos, sin] = [Math.cos(phi), Math.sin(phi)];
  return { nc: norm3({ x: 0, y: P.y, z: P.z }), nb: { x: cos * u.x, y: cos * u.y, z: sin } };
}

/** Between the outer surfaces of the pipes, on the side of the weld, in degrees. */
export function dihedral(p: BranchParams, phi: number): number {
  const { nc, nb } = normals(p, weldPoint(p, phi));
  return radToDeg(Math.acos(Math.min(1, Math.max(-1, -dot3(nc, nb)))));
}

/** Degrees round the branch. */
export const ZONE_PHI = { heel: 0, sideA: 90, toe: 180, sideB: 270 } as const;

export interface BranchZone extends Omit<BranchCurvePoint, 'phi'> {
  id: keyof typeof ZONE_PHI;
  phiDeg: number;
  /** The angle between the pipes there. */
  psi: number;
}

export function zones(p: BranchParams): BranchZone[] {
  return (Object.keys(ZONE_PHI) as BranchZone['id'][]).map((id) => {
    const { phi, s, P } = weldPoint(p, degToRad(ZONE_PHI[id]));
    return { id, phiDeg: ZONE_PHI[id], psi: dihedral(p, phi), s, P };
  });
}

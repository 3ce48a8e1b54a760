// Bodies that a part brings along for the 3D view, stored in the part's own frame. Lengths in mm.
import { isVec, type Vec } from '#model/geometry/geometry.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';

/** A profile swept about the line through a and b; without one, the part's outline. */
export interface RevolvedSolid {
  kind: 'revolve';
  a: Vec;
  b: Vec;
  prof?: Vec[];
  /** The body is weld metal. */
  weld?: boolean;
}
/** A cross-section of a pipe wall. */
export interface PipeRing {
  /** On the pipe's centre line. */
  p: Vec;
  /** Unit vector across the pipe, towards the wall that the drawing shows. */
  n: Vec;
  ro: number;
  ri: number;
}
/** A pipe wall through all its rings. */
export interface RingsSolid {
  kind: 'rings';
  rings: PipeRing[];
  /** Cut out of the wall along the ray from c in the direction u. */
  hole?: { c: Vec; u: Vec; r: number };
  /** Closed all round however far other bodies are swept. */
  full?: boolean;
}
/** A pipe standing on another one, whose radii are runRo and runRi. */
export interface BranchSolid {
  kind: 'branch';
  /** Where the two centre lines meet. */
  base: Vec;
  u: Vec;
  ro: number;
  ri: number;
  runRo: number;
  runRi: number;
  /** From the base to the end of the branch. */
  top: number;
}
export type Solid3dSpec = RevolvedSolid | RingsSolid | BranchSolid;

/** Whether a stored value is a body that can be made. */
export function isSolid3d(value: unknown): value is Solid3dSpec {
  if (!isRecord(value)) return false;
  const { kind, a, b, prof = [], rings, hole, base, u, ro, ri, runRo, runRi, top } = value;
  if (kind === 'revolve') return [a, b].every(isVec) && Array.isArray(prof) && prof.every(isVec);
  if (kind === 'branch') return [base, u].every(isVec) && [ro, ri, runRo, runRi, top].every(isFiniteNumber);
  return kind === 'rings' && Array.isArray(rings) && rings.every(isRing) && (hole === undefined || isHole(hole));
}

const isRing = (value: unknown): boolean =>
  isRecord(value) && [value.p, value.n].every(isVec) && [value.ro, value.ri].every(isFiniteNumber);
const isHole = (value: unknown): boolean =>
  isRecord(value) && [value.c, value.u].every(isVec) && isFiniteNumber(value.r);

/** A surface in the coordinates of the 3D scene: three numbers a point, three points a triangle. */
export interface TriMesh {
  positions: number[];
  indices: number[];
}

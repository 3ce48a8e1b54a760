// Bodies that a part brings along for the 3D view, stored in the part's own frame. Lengths in mm.
import type { Vec } from './geometry.ts';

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

/** A surface in the coordinates of the 3D scene: three numbers a point, three points a triangle. */
export interface TriMesh {
  positions: number[];
  indices: number[];
}

// The named edges of a part, to which dimensions, anchors and grooves refer. Names and order are stored data.
import type { Vec } from '#model/geometry/geometry.ts';

interface EdgeArc {
  c: Vec;
  r: number;
  full?: boolean;
  /** Signed angle from a to b in radians: tells the two half circles over one chord apart. */
  sweep: number;
}
export interface PartEdge {
  name: string;
  a: Vec;
  b: Vec;
  /** An axis edge is a centre line and no part of the outline. */
  kind: 'solid' | 'axis';
  arc?: EdgeArc;
}
/** An edge in drawing coordinates with the part that it belongs to. */
export interface WorldEdge extends PartEdge {
  obj: string;
}

export const solidEdge = (name: string, a: Vec, b: Vec): PartEdge => ({ name, a, b, kind: 'solid' });
export const axisEdge = (name: string, a: Vec, b: Vec): PartEdge => ({ name, a, b, kind: 'axis' });

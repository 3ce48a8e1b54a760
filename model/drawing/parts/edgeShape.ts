// The course of a named edge: straight from a to b, or along its arc.
import { add, degToRad, dist, distToSegment, mul, norm, sub, type Vec } from '#model/geometry/geometry.ts';
import type { PartEdge } from './edge.ts';

const FULL_TURN = 2 * Math.PI;
/** Where the leader of a full circle points when nothing else is said, in degrees. */
const DEFAULT_LEADER = -45;

export const angleOf = (direction: Vec): number => Math.atan2(direction.y, direction.x);
export const atAngle = (radians: number): Vec => ({ x: Math.cos(radians), y: Math.sin(radians) });
export const edgeDirection = (edge: PartEdge): Vec => norm(sub(edge.b, edge.a));

/** How far p lies past the start angle of an arc, in the arc's own direction: from 0 to a full turn. */
export function turnAlongArc(center: Vec, start: number, sweep: number, p: Vec): number {
  const turn = (angleOf(sub(p, center)) - start) * (sweep < 0 ? -1 : 1);
  return turn - FULL_TURN * Math.floor(turn / FULL_TURN);
}

/** Points along the edge, both ends included; a full circle gets twice the steps. */
export function edgePolyline(edge: PartEdge, steps = 16): Vec[] {
  const { a, b, arc } = edge;
  if (!arc) return [a, b];
  const start = angleOf(sub(a, arc.c));
  const [count, sweep] = arc.full ? [2 * steps, FULL_TURN] : [steps, arc.sweep];
  return Array.from({ length: count + 1 }, (_, i) => add(arc.c, mul(atAngle(start + (sweep * i) / count), arc.r)));
}

export function edgeDistance(edge: PartEdge, p: Vec): number {
  const { a, b, arc } = edge;
  if (!arc) return distToSegment(p, a, b);
  const onArc = arc.full || turnAlongArc(arc.c, angleOf(sub(a, arc.c)), arc.sweep, p) <= Math.abs(arc.sweep);
  return onArc ? Math.abs(dist(p, arc.c) - arc.r) : Math.min(dist(p, a), dist(p, b));
}

export interface ArcFrame {
  c: Vec;
  r: number;
  /** From the centre towards the middle of the arc; on a full circle towards the leader. */
  out: Vec;
  /** Where the leader meets the arc. */
  m: Vec;
}

/** The angle in degrees turns the leader of a full circle; null for a straight edge. */
export function arcFrame({ a, arc }: PartEdge, ang?: number): ArcFrame | null {
  if (!arc) return null;
  const out = atAngle(arc.full ? degToRad(ang ?? DEFAULT_LEADER) : angleOf(sub(a, arc.c)) + arc.sweep / 2);
  return { c: arc.c, r: arc.r, out, m: add(arc.c, mul(out, arc.r)) };
}

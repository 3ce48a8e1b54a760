// The axes about which pipe walls and their welds are swept in 3D. All in drawing coordinates.
import {
  add,
  type BBox,
  bboxIntersects,
  bboxOf,
  cross,
  dot,
  inflate,
  len,
  mul,
  sub,
  type Vec,
} from '../drawing/geometry.ts';
import { isWeldPart, type Part } from '../drawing/objects.ts';
import { partBBox } from '../drawing/outline.ts';
import { worldEdges } from '../drawing/partEdges.ts';

export interface Axis {
  a: Vec;
  b: Vec;
}
/** An axis with the box of the part that it belongs to. */
export interface AxisCandidate extends Axis {
  bb: BBox;
}

/** A pass this close to a part (mm) belongs to its pipe. */
const REACH = 1;

export const worldAxis = (part: Part): Axis | undefined => worldEdges(part).find(({ kind }) => kind === 'axis');

/** The axis about which a plate or shape is swept itself. */
export function partAxisWorld(part: Part): Axis | undefined {
  const isSwept = part.type === 'plate' || (part.type === 'shape' && !part.axisNoRevolve);
  return isSwept ? worldAxis(part) : undefined;
}

/** The axis about which the passes on a part are swept. */
function passAxisWorld(part: Part): Axis | undefined {
  if (part.type === 'tube' || (part.type === 'shape' && part.axisPasses)) return worldAxis(part);
  return partAxisWorld(part);
}

/**
 * Answers the axis about which a pass with this outline is swept. None in a drawing without pipes, and where the pass
 * lies only on parts that run straight: a plate joint may stand beside a pipe.
 */
export function passAxes(parts: readonly Part[]): (outline: readonly Vec[]) => Axis | undefined {
  const candidates: AxisCandidate[] = [];
  const [round, straight]: [BBox[], BBox[]] = [[], []];
  let only: Axis | undefined;
  for (const part of [...parts.filter(isTube), ...parts.filter((other) => !isTube(other))]) {
    const axis = passAxisWorld(part);
    only ??= axis;
    if (isWeldPart(part)) continue;
    const bb = partBBox(part);
    (axis || part.solid3d ? round : straight).push(bb);
    if (axis && (isTube(part) || !part.solid3d)) candidates.push({ a: axis.a, b: axis.b, bb });
  }
  if (!only) return () => undefined;
  return (outline) => {
    const box = inflate(bboxOf(outline), REACH);
    const touches = (bb: BBox) => bboxIntersects(bb, box);
    if (!round.some(touches) && straight.some(touches)) return undefined;
    return candidates.length > 1 ? nearestAxis(candidates, outline) : only;
  };
}

const isTube = ({ type }: Part): boolean => type === 'tube';

/** Of the axes whose parts the polygon touches, else of all, the one nearest to its middle. */
export function nearestAxis(candidates: readonly AxisCandidate[], polygon: readonly Vec[]): AxisCandidate | undefined {
  const middle = mul(polygon.reduce(add, { x: 0, y: 0 }), 1 / polygon.length);
  const box = inflate(bboxOf(polygon), REACH);
  const touching = candidates.filter(({ bb }) => bboxIntersects(bb, box));
  let nearest: AxisCandidate | undefined;
  let least = Infinity;
  for (const candidate of touching.length > 0 ? touching : candidates) {
    const score = distToAxis(middle, candidate);
    if (score < least) [nearest, least] = [candidate, score];
  }
  return nearest;
}

/** Across the axis, and along it what lies beyond its ends. */
function distToAxis(p: Vec, { a, b }: Axis): number {
  const length = len(sub(b, a)) || 1;
  const along = dot(sub(p, a), sub(b, a)) / length;
  return Math.abs(cross(sub(b, a), sub(p, a))) / length + Math.max(0, -along, along - length);
}

// What two edges of a dimension have in common. Drawing and placement both go by it, so that a stored offset keeps
// its meaning.
import { areParallel, dot, lineIntersection, near, norm, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import type { PartEdge } from './edge.ts';
import { edgeDirection } from './edgeShape.ts';

/** A root face of 0 leaves such an edge. It has no direction and counts as parallel to any other. */
const hasNoLength = (edge: PartEdge): boolean => near(edge.a, edge.b);

export function areEdgesParallel(first: PartEdge, second: PartEdge): boolean {
  return hasNoLength(first) || hasNoLength(second) || areParallel(edgeDirection(first), edgeDirection(second));
}

/** The direction of two parallel edges: the first one's, where it has a length. */
export function sharedDirection(first: PartEdge, second: PartEdge): Vec {
  const long = [first, second].find((edge) => !hasNoLength(edge));
  return long ? edgeDirection(long) : perp(norm(sub(second.a, first.a)));
}

/** The edges of a diameter: the first is the axis unless only the second can be. */
export function axisFirst(first: PartEdge, second: PartEdge): [axis: PartEdge, outer: PartEdge] {
  return first.kind === 'axis' ? [first, second] : [second, first];
}

/** The middle of both edges, measured along the direction. */
export function middleAlong(direction: Vec, first: PartEdge, second: PartEdge): number {
  return [first.a, first.b, second.a, second.b].reduce((sum, end) => sum + dot(end, direction), 0) / 4;
}

/** Where the lines of both edges meet; undefined when they are parallel. */
export function edgeLinesMeet(first: PartEdge, second: PartEdge): Vec | undefined {
  if (hasNoLength(first) || hasNoLength(second)) return undefined;
  return lineIntersection(first.a, edgeDirection(first), second.a, edgeDirection(second));
}

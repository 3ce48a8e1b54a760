// What the builders of joints and fittings draw with: outlines of named nodes, and dimensions between named edges.
// A builder works in a frame of its own: millimetres, y downwards.
import type { EdgeRef } from '#model/drawing/annotations/dimension.ts';
import { type DimensionObject, makeDimension, makeShape, type Part, type ShapePart } from '#model/drawing/objects.ts';
import { zigzagPoints } from '#model/drawing/parts/breakLines.ts';
import type { WorldEdge } from '#model/drawing/parts/edge.ts';
import { edgeLinesMeet, middleAlong, sharedDirection } from '#model/drawing/parts/edgePair.ts';
import { edgeDirection } from '#model/drawing/parts/edgeShape.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { bboxCenter, bboxOf, clean, cleanVec, dot, mul, sub, type Vec } from '#model/geometry/geometry.ts';

/** A corner of an outline; the name is that of the edge from here to the next node. */
export interface OutlineNode {
  p: Vec;
  name?: string | undefined;
}
type Axis = NonNullable<ShapePart['axis']>;

export const N = (x: number, y: number, name?: string): OutlineNode => ({ p: { x, y }, name });
export const nodeAt = (p: Vec, name?: string): OutlineNode => ({ p, name });

/** A break line from a towards b, which is the node that follows. */
export const brk = (a: Vec, b: Vec): OutlineNode[] =>
  zigzagPoints(a, b)
    .slice(0, -1)
    .map((p) => nodeAt(p));

/** An outline as a shape stores it, seen from the given centre. */
export function outlineFields(nodes: readonly OutlineNode[], center: Vec, axis?: Axis) {
  const local = (p: Vec) => cleanVec(sub(p, center));
  return {
    pts: nodes.map(({ p }) => local(p)),
    names: nodes.map(({ name }) => name || null),
    ...(axis && { axis: { a: local(axis.a), b: local(axis.b) } }),
  };
}

export const ref = (part: Part, edge: string): EdgeRef => ({ obj: part.id, edge });
export const hasEdge = (part: Part, name: string): boolean => worldEdges(part).some((edge) => edge.name === name);

/** The label of a dimension that shows the text instead of what it measures. */
export const custom = (text = ''): Partial<DimensionObject> => (text ? { label: { mode: 'custom', text } } : {});

/** The length of one edge; the offset is the distance of the dimension line from it. */
export function dLen(part: Part, edge: string, offset: number, text?: string): DimensionObject {
  return makeDimension({ kind: 'length', refs: [ref(part, edge)], offset, ...custom(text) });
}

/** The offset that leads the line of a distance or a diameter through the point. */
function alongOffset(first: WorldEdge, second: WorldEdge, through: Vec): number {
  const direction = sharedDirection(first, second);
  return clean(dot(through, direction) - middleAlong(direction, first, second));
}

/** The radius at which an arc between the two rays crosses both edges, if it can. */
function arcWithin(first: WorldEdge, second: WorldEdge, signs: readonly [number, number]): number {
  const corner = edgeLinesMeet(first, second) ?? first.a;
  const reach = (edge: WorldEdge, sign: number) => {
    const ray = mul(edgeDirection(edge), sign);
    return Math.max(dot(sub(edge.a, corner), ray), dot(sub(edge.b, corner), ray));
  };
  return Math.max(8, Math.min(reach(first, signs[0]), reach(second, signs[1])));
}

/** What one family of builders does in its own way. */
export interface DrawingHabits {
  /** Begins the error about an edge that a part lacks: its builder is broken. */
  family: string;
  hatch: ShapePart['hatch'];
  /** The radius of an angle's arc; without it, the arc ends on the edges. */
  arcRadius?: number;
}

export function drawingTools({ family, hatch, arcRadius }: DrawingHabits) {
  function edge(part: Part, name: string): WorldEdge {
    const found = worldEdges(part).find((candidate) => candidate.name === name);
    if (!found) throw new Error(`${family}: ${part.id} parçasında '${name}' kenarı yok`);
    return found;
  }

  /** A shape with this outline; its axis is given in the builder's frame as well. */
  function shape(nodes: readonly OutlineNode[], fields: Partial<Omit<ShapePart, 'type'>> = {}): ShapePart {
    const center = cleanVec(bboxCenter(bboxOf(nodes.map(({ p }) => p))));
    return makeShape({ hatch, ...fields, ...center, ...outlineFields(nodes, center, fields.axis) });
  }

  function across(kind: 'distance' | 'diameter') {
    return (a: Part, edgeA: string, b: Part, edgeB: string, through: Vec, text?: string): DimensionObject => {
      const offset = alongOffset(edge(a, edgeA), edge(b, edgeB), through);
      return makeDimension({ kind, refs: [ref(a, edgeA), ref(b, edgeB)], offset, ...custom(text) });
    };
  }

  /** The angle between two edges that opens towards the wanted direction. */
  function dAng(a: Part, edgeA: string, b: Part, edgeB: string, want: Vec, radius = arcRadius): DimensionObject {
    const [first, second] = [edge(a, edgeA), edge(b, edgeB)];
    const signOf = (side: WorldEdge) => (dot(edgeDirection(side), want) < -1e-9 ? -1 : 1);
    const signs: [number, number] = [signOf(first), signOf(second)];
    const offset = clean(radius ?? arcWithin(first, second, signs));
    return makeDimension({ kind: 'angle', refs: [ref(a, edgeA), ref(b, edgeB)], offset, signs });
  }

  return {
    edge,
    shape,
    dAng,
    /** The distance of two edges; the dimension line goes through the point. */
    dDist: across('distance'),
    /** The diameter from an axis, which comes first, and an outer edge. */
    dDia: across('diameter'),
  };
}

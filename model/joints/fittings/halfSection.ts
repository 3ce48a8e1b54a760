// Fittings are drawn cut open along an axis, one side of it after the other. A node of an outline lies at a place along
// the axis (x) and at a distance from it (y); the side decides where that is in the drawing.
import type { DimensionObject, Part, ShapePart } from '#model/drawing/objects.ts';
import type { Solid3dSpec } from '#model/drawing/parts/solid3d.ts';
import { add, cleanVec, mul, type Vec } from '#model/geometry/geometry.ts';
import { drawingTools, N, nodeAt, type OutlineNode } from '#model/shapes/toolkit.ts';
import { setSolids } from '../solids.ts';
import { type FittingParams, num } from './fittingParams.ts';

export const { shape, dDist, dDia, dAng } = drawingTools({ family: 'fittings', hatch: 'down', arcRadius: 14 });

/** What a builder makes, in the order of drawing. */
export interface FittingOutput {
  /** Every part by its role, which names the same piece in each build of the kind. */
  parts: Record<string, Part>;
  dims: DimensionObject[];
}

export interface HalfFrame {
  /** Ends the roles of its parts. */
  suffix: 'T' | 'B' | 'R' | 'L';
  o: Vec;
  /** Unit vectors along the axis and away from it. */
  u: Vec;
  n: Vec;
  /** The side that is always drawn. In 3D its bodies stand for both. */
  leads: boolean;
}
/** The sides that are drawn: in detail only the leading one. */
type Sides = [HalfFrame, ...HalfFrame[]];

const [right, up] = [
  { x: 1, y: 0 },
  { x: 0, y: -1 },
];
/** Above and below a pipe that lies along y = 0. */
export const H_TOP: HalfFrame = { suffix: 'T', o: { x: 0, y: 0 }, u: right, n: up, leads: true };
export const H_BOT: HalfFrame = { ...H_TOP, suffix: 'B', n: mul(up, -1), leads: false };

export const isComplete = (p: FittingParams): boolean => num(p, 'detail') === 0;

export const lyingSides = (p: FittingParams): Sides => (isComplete(p) ? [H_TOP, H_BOT] : [H_TOP]);

/** Beside an axis that rises along x = 0 from the height y. */
export function standingSides(p: FittingParams, y: number): Sides {
  const first: HalfFrame = { suffix: 'R', o: { x: 0, y }, u: up, n: right, leads: true };
  return isComplete(p) ? [first, { ...first, suffix: 'L', n: mul(right, -1), leads: false }] : [first];
}

/** The parts of each side, and those of the leading one by their names without a suffix. */
export function drawSides<Parts extends Record<string, Part>>(
  [first, ...others]: Sides,
  draw: (side: HalfFrame) => Parts,
) {
  const leading = draw(first);
  const named = ({ suffix }: HalfFrame, parts: Parts) =>
    Object.entries(parts).map(([stem, part]): [string, Part] => [stem + suffix, part]);
  const parts = [...named(first, leading), ...others.flatMap((side) => named(side, draw(side)))];
  return { leading, parts: Object.fromEntries(parts) };
}

export const at = ({ o, u, n }: HalfFrame, along: number, away: number): Vec =>
  cleanVec(add(o, add(mul(u, along), mul(n, away))));

export const onSide = (side: HalfFrame, nodes: readonly OutlineNode[]): OutlineNode[] =>
  nodes.map(({ p, name }) => nodeAt(at(side, p.x, p.y), name));

/** The side's axis as a line that is longer than any fitting. */
export const axisOf = (side: HalfFrame) => ({ a: at(side, -1000, 0), b: at(side, 1000, 0) });

/** A round body cut open. In 3D it is turned about the stretch of the axis. */
export const roundBody = (side: HalfFrame, [from, to]: [number, number], nodes: readonly OutlineNode[]): ShapePart =>
  shape(onSide(side, nodes), { axis: { a: at(side, from, 0), b: at(side, to, 0) } });

export function withSolids<P extends Part>(part: P, specs: readonly Solid3dSpec[]): P {
  setSolids(part, specs);
  return part;
}

/** Weld metal that runs round the axis. */
export function seam(side: HalfFrame, nodes: readonly OutlineNode[]): ShapePart {
  const part = shape(onSide(side, nodes), { seam: true, hatch: 'up' });
  return withSolids(part, side.leads ? [{ kind: 'revolve', ...axisOf(side), weld: true }] : []);
}

type Place = [along: number, away: number];
/** From the root corner to the ends of both legs. */
export const fillet = (side: HalfFrame, corner: Place, legA: Place, legB: Place): ShapePart =>
  seam(side, [N(...corner, 'legA'), N(...legA, 'face'), N(...legB, 'legB')]);

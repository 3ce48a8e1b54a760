// A fitting butt-welded to the pipe on its left: the axis is y = 0, the middle of the root gap x = 0.
import type { BevelPrep, DimensionObject, Part, PlatePart } from '#model/drawing/objects.ts';
import type { RevolvedSolid } from '#model/drawing/parts/solid3d.ts';
import { clamp, degToRad, type Vec } from '#model/geometry/geometry.ts';
import { run } from '#model/shapes/auxiliaryOutlines.ts';
import { N, nodeAt, type OutlineNode } from '#model/shapes/toolkit.ts';
import { type FittingParams, num, str } from './fittingParams.ts';
import { B1625_ANGLE, B1625_ROOT } from './fittingSizes.ts';
import {
  axisOf,
  dAng,
  dDist,
  drawSides,
  type FittingOutput,
  H_TOP,
  type HalfFrame,
  lyingSides,
  onSide,
} from './halfSection.ts';
import { type Bore, pipeWall, sizeDims } from './pipes.ts';

/** The preparation of both weld ends; none for square ends. */
export function bevelOf(p: FittingParams): BevelPrep | null {
  if (str(p, 'prep', 'V') === 'II') return null;
  const angle = clamp(num(p, 'angle', B1625_ANGLE), 5, 60);
  return { angle, rootFace: Math.max(0, num(p, 'rootFace', B1625_ROOT)), shape: 'v' };
}

/** How high the root face of a wall is, and how far its bevel reaches along the outer face. */
export function bevelSize(bevel: BevelPrep | null, t: number): { face: number; depth: number } {
  if (!bevel) return { face: t, depth: 0 };
  const face = clamp(bevel.rootFace, 0, t - 0.2);
  return { face, depth: (t - face) * Math.tan(degToRad(bevel.angle)) };
}

/** The weld end of a fitting. */
export interface WeldEnd {
  x: number;
  /** The depth of the bevel along the outer face. */
  depth: number;
  /** From the outer face to the bore, whose edge gets the name. */
  nodes(bore: string): OutlineNode[];
  /** The ring next to the weld, up to `lipEnd`, for bodies of which the rest is no plain body of revolution. */
  lip: RevolvedSolid;
  lipEnd: number;
}

export function weldEnd(p: FittingParams, { ro, ri, t }: Bore): WeldEnd {
  const x = rootGap(p) / 2;
  const bevel = bevelOf(p);
  const { face, depth } = bevelSize(bevel, t);
  const outer = bevel ? [N(x + depth, ro, 'bevelL'), N(x, ri + face, 'left')] : [N(x, ro, 'left')];
  const nodes = (bore: string) => [...outer, N(x, ri, bore)];
  const lipEnd = x + depth + 0.6;
  const profile = onSide(H_TOP, [...nodes(''), N(lipEnd, ri), N(lipEnd, ro)]);
  return { x, depth, nodes, lip: { kind: 'revolve', ...axisOf(H_TOP), prof: profile.map(({ p }) => p) }, lipEnd };
}

/** A wall that runs from the weld to the far end and back: corners along its bore and along its outer face. */
export const wallFrom = (end: WeldEnd, side: HalfFrame, bore: readonly Vec[], face: readonly Vec[]): OutlineNode[] => [
  ...onSide(side, end.nodes('inner')),
  ...run(bore, 'end2'),
  ...face.toReversed().map((p, i) => nodeAt(p, i === 0 ? 'outer' : undefined)),
];

export const rootGap = (p: FittingParams): number => Math.max(0, num(p, 'gap', 2));

export interface LeftPipe extends FittingOutput {
  /** Its upper wall. */
  wall: PlatePart;
}

export function leftPipe(p: FittingParams, bore: Bore): LeftPipe {
  const bevel = bevelOf(p);
  const to = -rootGap(p) / 2;
  const from = to - Math.max(num(p, 'L', 40), bevelSize(bevel, bore.t).depth + 1);
  const { leading, parts } = drawSides(lyingSides(p), (side) => ({ pipe: pipeWall(side, bore, { from, to, bevel }) }));
  return { wall: leading.pipe, parts, dims: sizeDims(leading.pipe, from) };
}

/** The root gap, on a line at the height y, and the angle of the groove. */
export function buttDims(pipe: PlatePart, fitting: Part, y: number): DimensionObject[] {
  const gap = dDist(pipe, 'right', fitting, 'left', { x: 0, y }, 'b');
  return pipe.bevelR ? [gap, dAng(pipe, 'bevelR', fitting, 'bevelL', { x: 0, y: -1 })] : [gap];
}

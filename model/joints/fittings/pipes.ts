// The pipes that are drawn with a fitting.
import { type BevelPrep, type DimensionObject, makePlate, type PlatePart } from '#model/drawing/objects.ts';
import { angleOf } from '#model/drawing/parts/edgeShape.ts';
import type { PipeRing } from '#model/drawing/parts/solid3d.ts';
import { clamp, clean, dot, mul, radToDeg, rotate, type Vec, withinTurn } from '#model/geometry/geometry.ts';
import { type FittingNumber, type FittingParams, num } from './fittingParams.ts';
import { at, dDia, dDist, H_TOP, type HalfFrame } from './halfSection.ts';

/** A pipe cut across: outer and inner radius, and the wall between them. */
export interface Bore {
  ro: number;
  ri: number;
  t: number;
}

/** However thick a wall is, it leaves a bore. */
export function boreOf(od: number, wall: number): Bore {
  const ro = Math.max(1, od / 2);
  const t = clamp(wall, 0.1, ro - 0.5);
  return { ro, ri: ro - t, t };
}
export const pipeOf = (p: FittingParams, od: FittingNumber = 'od', t: FittingNumber = 't'): Bore =>
  boreOf(num(p, od, 60), num(p, t, 4));

export interface PipeRun {
  /** Places along the axis: where the pipe is cut short, and its end at the weld. */
  from: number;
  to: number;
  bevel?: BevelPrep | null;
  /** The end at the weld is cut short as well. */
  isPiece?: boolean;
}

/** One wall of a straight pipe. Its top is the outer face wherever it lies. */
export function pipeWall(side: HalfFrame, { ro, t }: Bore, { from, to, bevel = null, isPiece }: PipeRun): PlatePart {
  const rot = clean(withinTurn(radToDeg(angleOf(side.n)) + 90));
  const endsRight = dot(rotate({ x: 1, y: 0 }, rot), mul(side.u, to - from)) > 0;
  const [near, far] = endsRight ? (['right', 'left'] as const) : (['left', 'right'] as const);
  return makePlate({
    ...at(side, (from + to) / 2, ro - t / 2),
    rot,
    w: clean(Math.abs(to - from)),
    t: clean(t),
    axisY: clean(ro - t / 2),
    // A record of its own for each wall: an edit of one leaves the others alone.
    [endsRight ? 'bevelR' : 'bevelL']: bevel && { ...bevel },
    breaks: { [far]: true, ...(isPiece && { [near]: true }) },
  });
}

/** So many steps of a straight pipe on y = 0, for its body in 3D. Only between them can an opening be cut. */
export const ringsAlong = ({ ro, ri }: Bore, from: number, to: number, steps: number): PipeRing[] =>
  Array.from({ length: steps + 1 }, (_, k) => {
    const x = from + ((to - from) * k) / steps;
    return { p: { x, y: 0 }, n: H_TOP.n, ro, ri };
  });

/** Wall and diameter of a lying pipe, written beyond its end at x. */
export function sizeDims(wall: PlatePart, x: number): DimensionObject[] {
  const beyond = (distance: number): Vec => ({ x: x + Math.sign(x) * distance, y: 0 });
  return [dDist(wall, 'top', wall, 'bottom', beyond(7)), dDia(wall, 'axis', wall, 'top', beyond(16))];
}

// Elbows. They turn downwards from the weld.
import type { PipeRing } from '#model/drawing/parts/solid3d.ts';
import { add, clamp, mul, radToDeg, rotate, type Vec } from '#model/geometry/geometry.ts';
import { arc } from '#model/shapes/auxiliaryOutlines.ts';
import { dLen } from '#model/shapes/toolkit.ts';
import { buttDims, leftPipe, wallFrom, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { type FittingOutput, H_BOT, H_TOP, type HalfFrame, isComplete, shape, withSolids } from './halfSection.ts';
import { pipeOf } from './pipes.ts';

export function elbow(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, ri, t } = bore;
  const pipe = leftPipe(p, bore);
  const end = weldEnd(p, bore);
  // A bend can't be so tight that a flat bevel cuts through the wall on its inner side.
  const R = Math.max(ro + 1, (ro + ri + end.depth ** 2 / t) / 2 + 1, num(p, 'R', 3 * ro));
  const bend = clamp(num(p, 'bend', 90), 5, 180);
  const center = { x: end.x, y: R };

  const steps = Math.max(8, Math.round(bend / 5));
  const wall = (side: HalfFrame, inner: number, outer: number) => {
    const bow = (radius: number) => arc(center.x, center.y, radius, radius, -90, bend - 90, steps).slice(1);
    // Next to the weld the outer face is straight, as far as the bevel reaches.
    const isBent = ({ x, y }: Vec) => x > end.x + end.depth + 0.05 || y > R;
    return wallFrom(end, side, bow(inner), bow(outer).filter(isBent));
  };
  const radius = { a: center, b: add(center, rotate({ x: 0, y: -R }, bend / 2)) };
  const extrados = shape(wall(H_TOP, R + ri, R + ro), { axis: radius, axisNoRevolve: true });
  const intrados = isComplete(p) && withSolids(shape(wall(H_BOT, R - ri, R - ro)), []);

  const lipAngle = radToDeg(Math.asin(Math.min(1, (end.lipEnd - end.x) / R)));
  const directions = arc(0, 0, 1, 1, lipAngle - 90, bend - 90, Math.max(12, Math.round(bend / 3)));
  const rings = directions.map((n): PipeRing => ({ p: add(center, mul(n, R)), n, ro, ri }));
  withSolids(extrados, [end.lip, { kind: 'rings', rings }]);
  return {
    parts: { ...pipe.parts, extrados, ...(intrados && { intrados }) },
    dims: [...pipe.dims, ...buttDims(pipe.wall, extrados, ro + 8), dLen(extrados, 'axis', -6, 'R')],
  };
}

// Elbows. They turn downwards from the weld.
import { clamp, radToDeg, type Vec } from '../../drawing/geometry.ts';
import type { PipeRing } from '../../drawing/solid3d.ts';
import { arc } from '../auxiliaryOutlines.ts';
import { dLen, nodeAt } from '../toolkit.ts';
import { buttDims, leftPipe, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { type FittingDrawing, H_BOT, H_TOP, isComplete, onSide, type Side, shape, withSolids } from './halfSection.ts';
import { pipeOf } from './pipes.ts';

export function elbow(p: FittingParams): FittingDrawing {
  const bore = pipeOf(p);
  const { ro, ri } = bore;
  const pipe = leftPipe(p, bore);
  const end = weldEnd(p, bore);
  const R = Math.max(ro + 1, num(p, 'R', 3 * ro));
  const bend = clamp(num(p, 'bend', 90), 5, 180);
  /** Places on the bend, the weld's own left out. */
  const bow = (radius: number, steps: number) => arc(end.x, R, radius, radius, -90, bend - 90, steps).slice(1);

  const steps = Math.max(8, Math.round(bend / 5));
  const nodes = (side: Side, inner: number, outer: number) => [
    ...onSide(side, end.nodes('inner')),
    ...bow(inner, steps).map((point, i) => nodeAt(point, i === steps - 1 ? 'end2' : undefined)),
    ...bow(outer, steps)
      // Next to the weld the outer face is straight, as far as the bevel reaches.
      .filter(({ x, y }) => y > R || x > end.x + end.depth + 0.05)
      .toReversed()
      .map((point, i) => nodeAt(point, i === 0 ? 'outer' : undefined)),
  ];
  const center: Vec = { x: end.x, y: R };
  const [middle = center] = arc(end.x, R, R, R, bend / 2 - 90, 0, 1);
  const extrados = shape(nodes(H_TOP, R + ri, R + ro), { axis: { a: center, b: middle }, axisNoRevolve: true });
  const intrados = () => withSolids(shape(nodes(H_BOT, R - ri, R - ro)), []);

  const lipAngle = radToDeg(Math.asin(Math.min(1, (end.lipEnd - end.x) / R)));
  const rings = arc(0, 0, 1, 1, lipAngle - 90, bend - 90, Math.max(12, Math.round(bend / 3))).map(
    (n): PipeRing => ({ p: { x: center.x + R * n.x, y: center.y + R * n.y }, n, ro, ri }),
  );
  withSolids(extrados, [end.lip, { kind: 'rings', rings }]);

  return {
    parts: { ...pipe.parts, extrados, ...(isComplete(p) && { intrados: intrados() }) },
    dims: [...pipe.dims, ...buttDims(pipe.wall, extrados, ro + 8), dLen(extrados, 'axis', -6, 'R')],
  };
}

// Reducers, from the large end at the weld to the small end. An eccentric one is straight on top.
import { buttDims, leftPipe, wallFrom, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import {
  at,
  dDist,
  type FittingOutput,
  H_BOT,
  H_TOP,
  type HalfFrame,
  isComplete,
  shape,
  withSolids,
} from './halfSection.ts';
import { boreOf, pipeOf } from './pipes.ts';

export function reducer(p: FittingParams): FittingOutput {
  const large = pipeOf(p);
  const small = boreOf(Math.min(2 * large.ro - 2, num(p, 'od2', 1.2 * large.ro)), num(p, 't2', large.t));
  const pipe = leftPipe(p, large);
  const end = weldEnd(p, large);
  const isEccentric = num(p, 'ecc') !== 0;
  // Both ends are straight, the large one at least as far as its bevel reaches.
  const H = Math.max(10, 1.2 * (end.depth + 2), num(p, 'H', 80));
  const sections = [
    { x: end.x + Math.max(0.15 * H, end.depth + 1), ...large },
    { x: end.x + 0.85 * H, ...small },
    { x: end.x + H, ...small },
  ].map((section) => ({ ...section, lift: isEccentric ? large.ro - section.ro : 0 }));

  const wall = (side: HalfFrame) => {
    const face = (radius: 'ri' | 'ro') =>
      sections.map((section) => at(side, section.x, section[radius] + (side.leads ? section.lift : -section.lift)));
    const axis = { a: { x: end.x, y: 0 }, b: { x: end.x + H, y: 0 } };
    return shape(wallFrom(end, side, face('ri'), face('ro')), isEccentric ? {} : { axis });
  };
  const top = wall(H_TOP);
  const bottom = isComplete(p) && wall(H_BOT);
  if (isEccentric) {
    const rings = [{ x: end.lipEnd, ...large, lift: 0 }, ...sections].map(({ x, lift, ro, ri }) => ({
      p: { x, y: -lift },
      n: H_TOP.n,
      ro,
      ri,
    }));
    withSolids(top, [end.lip, { kind: 'rings', rings }]);
    if (bottom) withSolids(bottom, []);
  }
  return {
    parts: { ...pipe.parts, top, ...(bottom && { bottom }) },
    dims: [
      ...pipe.dims,
      ...buttDims(pipe.wall, top, large.ro + 8),
      dDist(top, 'left', top, 'end2', { x: 0, y: -large.ro - 10 }, 'H'),
    ],
  };
}

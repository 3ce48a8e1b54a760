// Tees. The branch points up; a reducing tee has a thinner one.
import { arc, run } from '#model/shapes/auxiliaryOutlines.ts';
import { N } from '#model/shapes/toolkit.ts';
import { buttDims, leftPipe, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { dDist, type FittingOutput, H_BOT, H_TOP, isComplete, onSide, shape, withSolids } from './halfSection.ts';
import { boreOf, pipeOf, ringsAlong } from './pipes.ts';

export function tee(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, ri } = bore;
  const branch = boreOf(Math.min(2 * ro, num(p, 'od2', 2 * ro)), num(p, 't2', bore.t));
  const pipe = leftPipe(p, bore);
  const end = weldEnd(p, bore);
  const C = Math.max(branch.ro + end.depth + 6, num(p, 'C', 2 * ro));
  const M = Math.max(ro + 6, num(p, 'M', C));
  const [axis, far] = [end.x + C, end.x + 2 * C];

  // The crotches between run and branch are round.
  const rc = Math.min(0.5 * branch.ro, C - branch.ro - end.depth - 3, (M - ro) / 2);
  const [left, right] = [axis - branch.ro, axis + branch.ro];
  const bodyL = shape(
    onSide(H_TOP, [
      ...end.nodes('inner'),
      N(axis - branch.ri, ri, 'branchInnerL'),
      N(axis - branch.ri, M, 'branchEndL'),
      N(left, M, 'branchOuterL'),
      ...run(arc(left - rc, ro + rc, rc, rc, 0, -90, 6), 'outer'),
    ]),
  );
  const bodyR = shape(
    onSide(H_TOP, [
      N(axis + branch.ri, ri, 'innerR'),
      N(far, ri, 'end2'),
      N(far, ro, 'outerR'),
      ...run(arc(right + rc, ro + rc, rc, rc, -90, -180, 6), 'branchOuterR'),
      N(right, M, 'branchEndR'),
      N(axis + branch.ri, M, 'branchInnerR'),
    ]),
  );
  const bodyB = isComplete(p) && shape(onSide(H_BOT, [...end.nodes('inner'), N(far, ri, 'end2'), N(far, ro, 'outer')]));

  const up = H_TOP.n;
  const base = { x: axis, y: 0 };
  withSolids(bodyL, [
    end.lip,
    { kind: 'rings', rings: ringsAlong(bore, end.lipEnd, far, 40), hole: { c: base, u: up, r: branch.ri } },
    { kind: 'branch', base, u: up, ro: branch.ro, ri: branch.ri, runRo: ro, runRi: ri, top: M },
  ]);
  for (const part of [bodyR, bodyB]) if (part) withSolids(part, []);
  return {
    parts: { ...pipe.parts, bodyL, bodyR, ...(bodyB && { bodyB }) },
    dims: [
      ...pipe.dims,
      ...buttDims(pipe.wall, bodyL, ro + 8),
      dDist(bodyL, 'left', bodyR, 'end2', { x: 0, y: isComplete(p) ? ro + 18 : 10 }, '2C'),
    ],
  };
}

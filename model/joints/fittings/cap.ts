// Caps: a straight skirt and an elliptical head, half as deep as its bore is wide.
import { degToRad } from '#model/geometry/geometry.ts';
import { arc, run } from '#model/shapes/auxiliaryOutlines.ts';
import { N, type OutlineNode } from '#model/shapes/toolkit.ts';
import { buttDims, leftPipe, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { axisOf, dDist, type FittingOutput, H_TOP, isComplete, onSide, shape, withSolids } from './halfSection.ts';
import { pipeOf } from './pipes.ts';

/** Corners of a quarter of the head. They lie around the ellipse: its crown is a side, from which E is measured. */
const CORNERS = 12;
function quarter(x: number, depth: number, r: number) {
  const half = 45 / CORNERS;
  const k = 1 / Math.cos(degToRad(half));
  return arc(x, 0, k * depth, k * r, 90 - half, half, CORNERS - 1);
}

/** The run below the axis, backwards. Each edge has the name of the upper one and a B, the last one its own. */
const mirrored = (nodes: readonly OutlineNode[], last: string): OutlineNode[] =>
  nodes
    .map(({ p }, i) => {
      const name = nodes[i - 1]?.name;
      return N(p.x, -p.y, i === 0 ? last : name && `${name}B`);
    })
    .toReversed();

export function cap(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, ri, t } = bore;
  const pipe = leftPipe(p, bore);
  const end = weldEnd(p, bore);
  const E = Math.max(end.depth + t + 3, num(p, 'E', 0.9 * ro));
  const depth = Math.min(ri / 2, E - t - end.depth - 1);
  const crown = end.x + E;
  const head = crown - t - depth;

  const upper = [
    ...run(quarter(head, depth + t, ro).toReversed(), 'outer'),
    ...end.nodes('inner'),
    ...run(quarter(head, depth, ri)),
  ];
  const half = onSide(H_TOP, [...upper, N(crown - t, 0), N(crown, 0, 'crown')]);
  // One piece of metal: a line along the axis would cut it in two.
  const part = shape(isComplete(p) ? onSide(H_TOP, [...upper, ...mirrored(upper, 'crown')]) : half);
  withSolids(part, [{ kind: 'revolve', ...axisOf(H_TOP), prof: half.map((node) => node.p) }]);
  return {
    parts: { ...pipe.parts, cap: part },
    dims: [
      ...pipe.dims,
      ...buttDims(pipe.wall, part, ro + 8),
      dDist(part, 'left', part, 'crown', { x: 0, y: -ro - 10 }, 'E'),
    ],
  };
}

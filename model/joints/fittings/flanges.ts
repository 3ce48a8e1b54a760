// Flanges: weld neck, butt-welded to the pipe, and slip-on, with a fillet at both ends of the pipe's seat.
import { clamp } from '#model/geometry/geometry.ts';
import { dLen, N } from '#model/shapes/toolkit.ts';
import { buttDims, leftPipe, weldEnd } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { dDist, drawSides, type FittingOutput, fillet, lyingSides, roundBody } from './halfSection.ts';
import { pipeOf, pipeWall, sizeDims } from './pipes.ts';

/** Radii of the rim and the hub, and the thickness. The hub stands out from the pipe by at least so much. */
function ringOf(p: FittingParams, ro: number, leastHub: number) {
  const rim = Math.max(2 * ro + 20, num(p, 'O')) / 2;
  const hub = Math.min(rim - 2, Math.max(ro + leastHub, num(p, 'X') / 2));
  return { rim, hub, C: Math.max(5, num(p, 'C')) };
}

export function flangeWN(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, ri, t } = bore;
  const pipe = leftPipe(p, bore);
  const end = weldEnd(p, bore);
  const { rim, hub, C } = ringOf(p, ro, 2);
  // The neck is straight before it widens.
  const neck = Math.max(end.depth + 1.5, 1.5 * t);
  const Y = Math.max(C + 10, neck + C + 1, num(p, 'Y'));
  const [face, back] = [end.x + Y, end.x + Y - C];
  const { leading, parts } = drawSides(lyingSides(p), (side) => ({
    flange: roundBody(
      side,
      [end.x, face],
      [
        ...end.nodes('bore'),
        N(face, ri, 'face'),
        N(face, rim, 'rim'),
        N(back, rim, 'back'),
        N(back, hub, 'hub'),
        N(end.x + neck, ro),
      ],
    ),
  }));
  const { flange } = leading;
  return {
    parts: { ...pipe.parts, ...parts },
    dims: [
      ...pipe.dims,
      ...buttDims(pipe.wall, flange, ro + 8),
      dDist(flange, 'back', flange, 'face', { x: 0, y: -rim - 8 }, 'C'),
      dDist(flange, 'left', flange, 'face', { x: 0, y: -rim - 18 }, 'Y'),
    ],
  };
}

/** Between the pipe and the bore of a slip-on flange. */
const CLEARANCE = 0.8;

/** The hub ends at x = 0. */
export function flangeSO(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, t } = bore;
  const { rim, hub, C } = ringOf(p, ro, 3);
  const Ys = Math.max(C + 3, num(p, 'Ys'));
  const seat = ro + CLEARANCE;
  const outer = clamp(num(p, 'z1', t), 1, hub - seat);
  const inner = Math.min(Math.max(1, num(p, 'z2', t)), t + CLEARANCE, Ys - 2);
  // The inner fillet stays behind the face.
  const pipeEnd = Ys - inner - 1;
  const from = -num(p, 'L', 40);
  const { leading, parts } = drawSides(lyingSides(p), (side) => ({
    pipe: pipeWall(side, bore, { from, to: pipeEnd }),
    flange: roundBody(
      side,
      [0, Ys],
      [
        N(0, seat, 'hubEnd'),
        N(0, hub, 'hub'),
        N(Ys - C, hub, 'back'),
        N(Ys - C, rim, 'rim'),
        N(Ys, rim, 'face'),
        N(Ys, seat, 'bore'),
      ],
    ),
    filletO: fillet(side, [0, ro], [-outer, ro], [0, ro + outer]),
    filletI: fillet(side, [pipeEnd, seat], [pipeEnd + inner, seat], [pipeEnd, seat - inner]),
  }));
  return {
    parts,
    dims: [
      ...sizeDims(leading.pipe, from),
      dLen(leading.filletO, 'legA', 5, 'z1'),
      dLen(leading.filletI, 'legA', -5, 'z2'),
    ],
  };
}

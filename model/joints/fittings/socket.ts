// A pipe in a socket, fillet-welded to its mouth at x = 0: a coupling, or a socket-weld flange.
import { clamp, newVec } from '#model/geometry/geometry.ts';
import { brk, dLen, N } from '#model/shapes/toolkit.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { SOCKET_GAP } from './fittingSizes.ts';
import { dDist, drawSides, type FittingOutput, fillet, lyingSides, roundBody } from './halfSection.ts';
import { pipeOf, pipeWall, sizeDims } from './pipes.ts';

/** The depth, the radii of the bore and of the mouth's outer edge, and the gap below a pipe of that outer radius. */
export function socketOf(p: FittingParams, ro: number) {
  const J = Math.max(4, num(p, 'J', 13));
  const od = num(p, 'od', 60);
  const seat = ro + Math.max(0.2, (num(p, 'B', od + 0.6) - od) / 2);
  return { J, seat, outer: seat + Math.max(1, num(p, 'Cs', 5)), gap: clamp(num(p, 'gap', SOCKET_GAP), 0, J) };
}

export function socket(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const { ro, ri, t } = bore;
  const { J, seat, outer, gap } = socketOf(p, ro);
  const inside = [N(0, seat, 'socketBore'), N(J, seat, 'shoulder'), N(J, ri, 'bore')];

  const coupling = () => {
    const cut = J + Math.max(10, 0.8 * J);
    const end = [...brk(newVec(cut, ri), newVec(cut, outer)), N(cut, outer, 'outer')];
    return { mouth: outer, length: cut, nodes: [N(0, outer, 'face'), ...inside, ...end] };
  };
  const flange = () => {
    const hub = Math.max(seat + 3, num(p, 'X', 2.8 * ro) / 2);
    const [rim, C] = [Math.max(hub + 2, num(p, 'O', 6 * ro) / 2), Math.max(1, num(p, 'C', 12))];
    const Ys = Math.max(J + 4, C + 3, num(p, 'Ys', J + 6));
    const ring = [N(Ys, ri, 'flangeFace'), N(Ys, rim, 'rim'), N(Ys - C, rim, 'back'), N(Ys - C, hub, 'hub')];
    return { mouth: hub, length: Ys, nodes: [N(0, hub, 'face'), ...inside, ...ring] };
  };
  const body = num(p, 'body') ? flange() : coupling();
  const leg = Math.min(Math.max(1, num(p, 'leg', 1.25 * t)), body.mouth - ro);
  const from = -num(p, 'L', 40);
  const { leading, parts } = drawSides(lyingSides(p), (side) => ({
    pipe: pipeWall(side, bore, { from, to: J - gap }),
    body: roundBody(side, [0, body.length], body.nodes),
    fillet: fillet(side, [0, ro], [-leg, ro], [0, ro + leg]),
  }));
  return {
    parts,
    dims: [
      ...sizeDims(leading.pipe, from),
      dDist(leading.pipe, 'right', leading.body, 'shoulder', { x: 0, y: -(ro + ri) / 2 }, 'b'),
      dDist(leading.body, 'face', leading.body, 'shoulder', { x: 0, y: -body.mouth - 8 }, 'J'),
      dLen(leading.fillet, 'legA', 5, 'Cx'),
    ],
  };
}

// Olets: outlets that stand on a run pipe. The branch is butt-welded to a weldolet and sits in the socket of a sockolet.
import type { Part } from '#model/drawing/objects.ts';
import { N, type OutlineNode } from '#model/shapes/toolkit.ts';
import { bevelOf, bevelSize, rootGap } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import {
  dDist,
  drawSides,
  type FittingOutput,
  fillet,
  type HalfFrame,
  roundBody,
  seam,
  standingSides,
} from './halfSection.ts';
import { type Bore, type PipeRun, pipeOf, pipeWall } from './pipes.ts';
import { branchOn, runPipe } from './runPipe.ts';
import { socketOf } from './socket.ts';

/** The upper end of an olet. Heights are counted from the run pipe. */
interface Outlet {
  H: number;
  /** From the outer face to the bore. */
  nodes: OutlineNode[];
  branch: PipeRun;
  /** The edge from which the branch stands off, and how far from the axis that gap is measured. */
  gap: { edge: string; at: number };
  welds(side: HalfFrame): Record<string, Part>;
}

function buttOutlet(p: FittingParams, { ro, ri, t }: Bore): Outlet {
  const bevel = bevelOf(p);
  const { face, depth } = bevelSize(bevel, t);
  // The neck is straight before it widens towards the foot.
  const neck = Math.max(depth + 1.5, 1.5 * t);
  const H = Math.max(10, 1.6 * neck, num(p, 'H', 30));
  const to = H + rootGap(p);
  return {
    H,
    nodes: [N(H - neck, ro), ...(bevel ? [N(H - depth, ro, 'bevelT')] : []), N(H, ri + face, 'top'), N(H, ri, 'bore')],
    branch: { from: to + Math.max(depth + 1, num(p, 'L', 40)), to, bevel },
    gap: { edge: 'top', at: ri + 1 },
    welds: () => ({}),
  };
}

function socketOutlet(p: FittingParams, { ro, ri, t }: Bore): Outlet {
  const { J, seat, outer, gap } = socketOf(p, ro);
  const H = Math.max(10, J + 3, num(p, 'H', 30));
  const leg = Math.min(Math.max(1, num(p, 'leg', 1.25 * t)), outer - ro);
  return {
    H,
    nodes: [N(H, outer, 'top'), N(H, seat, 'socketBore'), N(H - J, seat, 'shoulder'), N(H - J, ri, 'bore')],
    branch: { from: H + num(p, 'L', 40), to: H - J + gap },
    gap: { edge: 'shoulder', at: (ro + ri) / 2 },
    welds: (side) => ({ fillet: fillet(side, [H, ro], [H + leg, ro], [H, ro + leg]) }),
  };
}

export function olet(p: FittingParams): FittingOutput {
  const run = pipeOf(p, 'odR', 'tR');
  const bore = branchOn(run, p);
  const outlet = num(p, 'sock') ? socketOutlet(p, bore) : buttOutlet(p, bore);
  const { H, branch, gap } = outlet;
  // The foot is wider than the branch, and chamfered for the weld to the run.
  const foot = 1.44 * bore.ro;
  const chamfer = Math.min(run.t, 0.35 * H);
  const pipe = runPipe(p, run, bore.ri, Math.max(foot + 2 * chamfer + 20, 0.9 * run.ro));

  const { leading, parts } = drawSides(standingSides(p, -run.ro), (side) => ({
    branch: pipeWall(side, bore, branch),
    olet: roundBody(
      side,
      [0, H],
      [N(0, bore.ri, 'base'), N(0, foot, 'chamfer'), N(chamfer, foot + chamfer, 'outer'), ...outlet.nodes],
    ),
    base: seam(side, [N(0, foot, 'chamferW'), N(chamfer, foot + chamfer, 'cap'), N(0, foot + 2 * chamfer, 'legR')]),
    ...outlet.welds(side),
  }));
  const above = { x: 0, y: -run.ro - H - num(p, 'L', 40) - 7 };
  return {
    parts: { ...pipe.parts, ...parts },
    dims: [
      ...pipe.dims,
      dDist(leading.branch, 'top', leading.branch, 'bottom', above),
      dDist(leading.branch, 'right', leading.olet, gap.edge, { x: gap.at, y: 0 }, 'b'),
    ],
  };
}

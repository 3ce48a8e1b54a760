// Plates round a pipe: a pad that reinforces a branch, and a plate through which the pipe goes or on which it stands.
import { makePlate, type PlatePart } from '#model/drawing/objects.ts';
import type { RevolvedSolid } from '#model/drawing/parts/solid3d.ts';
import { clean } from '#model/geometry/geometry.ts';
import { dLen, N } from '#model/shapes/toolkit.ts';
import { bevelOf, bevelSize, rootGap } from './buttWeld.ts';
import { type FittingParams, num } from './fittingParams.ts';
import {
  at,
  axisOf,
  dDist,
  drawSides,
  type FittingOutput,
  fillet,
  type HalfFrame,
  isComplete,
  onSide,
  standingSides,
  withSolids,
} from './halfSection.ts';
import { type Bore, pipeOf, pipeWall } from './pipes.ts';
import { branchOn, runPipe } from './runPipe.ts';

interface PlateRing {
  /** Height of its upper face on the axis. */
  top: number;
  t: number;
  /** Its inner and outer radius. */
  from: number;
  to: number;
  /** The plate goes on beyond the drawing. */
  isCut?: boolean;
}

function ringSolid(side: HalfFrame, { top, t, from, to }: PlateRing): RevolvedSolid {
  const profile = onSide(side, [N(top, from), N(top, to), N(top - t, to), N(top - t, from)]);
  return { kind: 'revolve', ...axisOf(side), prof: profile.map(({ p }) => p) };
}

/** A plate with a round hole, cut through its middle. */
function plateRing(side: HalfFrame, ring: PlateRing): PlatePart {
  const { top, t, from, to, isCut } = ring;
  const plate = makePlate({
    ...at(side, top - t / 2, (from + to) / 2),
    w: clean(to - from),
    t,
    hatch: 'down',
    breaks: isCut ? { [side.leads ? 'right' : 'left']: true } : {},
  });
  return withSolids(plate, side.leads ? [ringSolid(side, ring)] : []);
}

/** Between the branch and the hole of its pad. */
const PAD_CLEARANCE = 1.5;

export function pad(p: FittingParams): FittingOutput {
  const run = pipeOf(p, 'odR', 'tR');
  const bore = branchOn(run, p);
  const { ro, ri, t } = bore;
  const tp = Math.max(2, num(p, 'tp', run.t));
  const hole = ro + PAD_CLEARANCE;
  const width = Math.max(5, num(p, 'Wp', ro));
  const rim = hole + width;
  const outer = Math.min(Math.max(1, num(p, 'z1', 0.5 * tp)), tp);
  const inner = Math.min(Math.max(1, num(p, 'z2', 6)), width);
  const pipe = runPipe(p, run, ri, Math.max(rim + outer + 20, 0.9 * run.ro));

  const bevel = bevelOf(p);
  const gap = rootGap(p);
  const from = gap + tp + Math.max(bevelSize(bevel, t).depth + 1, num(p, 'L', 40));
  const { leading, parts } = drawSides(standingSides(p, -run.ro), (side) => ({
    branch: pipeWall(side, bore, { from, to: gap, bevel }),
    pad: plateRing(side, { top: tp, t: tp, from: hole, to: rim }),
    filletO: fillet(side, [0, rim], [0, rim + outer], [outer, rim]),
    filletI: fillet(side, [tp, ro], [tp, hole + inner], [tp + inner, ro]),
  }));
  return {
    parts: { ...pipe.parts, ...parts },
    dims: [
      ...pipe.dims,
      dDist(leading.branch, 'top', leading.branch, 'bottom', { x: 0, y: gap - run.ro - from - 7 }),
      dDist(leading.pad, 'top', leading.pad, 'bottom', { x: rim + outer + 8, y: 0 }, 'tp'),
      dLen(leading.filletO, 'legA', 5, 'z1'),
      dLen(leading.filletI, 'legB', 5, 'z2'),
    ],
  };
}

/** The plate's upper face is y = 0; the pipe rises from there. */
export function pipePlate(p: FittingParams): FittingOutput {
  const bore = pipeOf(p);
  const W = Math.max(10, num(p, 'W', 30));
  const leg = Math.min(Math.max(1, num(p, 'leg', bore.t)), W);
  const sizes = { bore, W, leg, tp: Math.max(2, num(p, 'tp', 12)), height: Math.max(30, bore.ro, leg + 5) };
  return num(p, 'mode') ? pipeOnPlate(p, sizes) : pipeThroughPlate(p, sizes);
}

interface PlateJoint {
  bore: Bore;
  /** Width of the plate beside the pipe, fillet leg, thickness of the plate, and how high the pipe rises. */
  W: number;
  leg: number;
  tp: number;
  height: number;
}

function pipeThroughPlate(p: FittingParams, { bore, W, leg, tp, height }: PlateJoint): FittingOutput {
  const { ro } = bore;
  const hole = ro + 0.5;
  const below = -tp - Math.max(15, leg + 5);
  const { leading, parts } = drawSides(standingSides(p, 0), (side) => ({
    pipe: pipeWall(side, bore, { from: height, to: below, isPiece: true }),
    plate: plateRing(side, { top: 0, t: tp, from: hole, to: hole + W, isCut: true }),
    filletT: fillet(side, [0, ro], [0, ro + leg], [leg, ro]),
    filletB: fillet(side, [-tp, ro], [-tp, ro + leg], [-tp - leg, ro]),
  }));
  return {
    parts,
    dims: [
      dDist(leading.plate, 'top', leading.plate, 'bottom', { x: hole + W + 7, y: 0 }, 'tp'),
      dLen(leading.filletT, 'legA', -5, 'z'),
      dDist(leading.pipe, 'top', leading.pipe, 'bottom', { x: 0, y: -height - 7 }),
    ],
  };
}

function pipeOnPlate(p: FittingParams, { bore, W, leg, tp, height }: PlateJoint): FittingOutput {
  const { ro, ri } = bore;
  const end = ro + W;
  const inner = Math.min(leg, ri);
  const start = isComplete(p) ? -end : Math.max(0, ri - Math.max(8, inner + 2.5));
  const sides = standingSides(p, 0);
  const plate = makePlate({
    x: clean((start + end) / 2),
    y: tp / 2,
    w: clean(end - start),
    t: tp,
    hatch: 'down',
    breaks: { left: true, right: true },
  });
  withSolids(plate, [ringSolid(sides[0], { top: 0, t: tp, from: 0, to: end })]);
  const { leading, parts } = drawSides(sides, (side) => ({
    pipe: pipeWall(side, bore, { from: height, to: 0 }),
    filletO: fillet(side, [0, ro], [0, ro + leg], [leg, ro]),
    filletI: fillet(side, [0, ri], [0, ri - inner], [inner, ri]),
  }));
  return {
    parts: { plate, ...parts },
    dims: [
      dDist(plate, 'top', plate, 'bottom', { x: end + 7, y: 0 }, 'tp'),
      dLen(leading.filletO, 'legA', -5, 'z'),
      dDist(leading.pipe, 'top', leading.pipe, 'bottom', { x: 0, y: -height - 7 }),
    ],
  };
}

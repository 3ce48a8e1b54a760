// The main pipe below a branch. It lies along y = 0 and is open around x = 0.
import type { PlatePart } from '#model/drawing/objects.ts';
import type { RingsSolid } from '#model/drawing/parts/solid3d.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { type FittingOutput, H_BOT, H_TOP, isComplete, withSolids } from './halfSection.ts';
import { type Bore, boreOf, pipeWall, ringsAlong, sizeDims } from './pipes.ts';

/** The pipe is cut short at the same distance on both sides; `hole` is the radius of its opening. */
export function runPipe(p: FittingParams, bore: Bore, hole: number, reach: number): FittingOutput {
  const body: RingsSolid = {
    kind: 'rings',
    rings: ringsAlong(bore, isComplete(p) ? -reach : 0, reach, 24),
    hole: { c: { x: 0, y: 0 }, u: H_TOP.n, r: hole },
  };

  const runTR = pipeWall(H_TOP, bore, { from: reach, to: hole });
  const parts: Record<string, PlatePart> = isComplete(p)
    ? {
        runTL: pipeWall(H_TOP, bore, { from: -reach, to: -hole }),
        runTR,
        runB: pipeWall(H_BOT, bore, { from: -reach, to: reach, isPiece: true }),
      }
    : { runTR };
  for (const [i, wall] of Object.values(parts).entries()) withSolids(wall, i === 0 ? [body] : []);
  return { parts, dims: sizeDims(runTR, reach) };
}

/** The branch pipe: at most so wide that it still stands on the run. */
export const branchOn = (run: Bore, p: FittingParams): Bore =>
  boreOf(Math.min(num(p, 'od', 60), 1.6 * run.ro), num(p, 't', 4));

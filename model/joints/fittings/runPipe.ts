// The main pipe below a branch. It lies along y = 0 and is open around x = 0.
import type { PlatePart } from '../../drawing/objects.ts';
import { type FittingParams, num } from './fittingParams.ts';
import { type FittingDrawing, H_BOT, H_TOP, isComplete, withSolids } from './halfSection.ts';
import { type Bore, boreOf, pipeWall, sizeDims } from './pipes.ts';

/** Cross-sections of the pipe in 3D. */
const STATIONS = 24;

/** The pipe is cut short at the same distance on both sides; `hole` is the radius of its opening. */
export function runPipe(p: FittingParams, bore: Bore, hole: number, reach: number): FittingDrawing {
  const { ro, ri } = bore;
  const [up, start] = [H_TOP.n, isComplete(p) ? -reach : 0];
  const rings = Array.from({ length: STATIONS + 1 }, (_, k) => {
    const x = start + ((reach - start) * k) / STATIONS;
    return { p: { x, y: 0 }, n: up, ro, ri };
  });
  const body = { kind: 'rings' as const, rings, hole: { c: { x: 0, y: 0 }, u: up, r: hole } };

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

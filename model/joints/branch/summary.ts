// The weld of a branch connection in numbers.
import { area } from '#model/geometry/polygon.ts';
import type { BranchParams } from './branchParams.ts';
import { type BranchZone, curveLength, dihedral, sampleCurve, stepLengths, zones } from './intersection.ts';
import { development } from './patterns.ts';
import { localProfile, profileCtx } from './weldProfile.ts';

/** Lengths in mm, areas in mm², angles in degrees. */
export interface BranchSummary {
  /** Where the outer surfaces meet. */
  seamOuter: number;
  seamRoot: number;
  areaAvg: number;
  areaMin: number;
  areaMax: number;
  /** The volume of the weld, in mm³. */
  volume: number;
  zones: BranchZone[];
  /** How deep the branch's end is cut. */
  depth: number;
  psiMin: number;
  psiMax: number;
}

/** From n cross-sections round the branch. */
export function summarize(p: BranchParams, n = 720): BranchSummary {
  const curve = sampleCurve(p, p.d / 2, p.D / 2, n);
  const steps = stepLengths(curve);
  const angles = curve.map(({ phi }) => dihedral(p, phi));
  const areas = angles.map((psi) => area(localProfile(psi, profileCtx(p, psi)).weld));
  const seamOuter = steps.reduce((sum, step) => sum + step, 0);
  const volume = steps.reduce((sum, step, i) => sum + step * (areas[i] ?? 0), 0);
  const isSetIn = p.fit === 'setIn';
  return {
    seamOuter,
    seamRoot: curveLength(p, p.d / 2 - (isSetIn ? 0 : p.t), p.D / 2 - (isSetIn ? p.T : 0), 2048),
    areaAvg: volume / seamOuter,
    areaMin: Math.min(...areas),
    areaMax: Math.max(...areas),
    volume,
    zones: zones(p),
    depth: development(p).depth,
    psiMin: Math.min(...angles),
    psiMax: Math.max(...angles),
  };
}

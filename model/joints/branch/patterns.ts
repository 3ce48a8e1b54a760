// What is cut: the branch's end as it unrolls from the branch, and the hole as it unrolls from the main pipe.
import { degToRad } from '#model/geometry/geometry.ts';
import type { BranchParams } from './branchParams.ts';
import { curvePoint, cutS } from './intersection.ts';

/** The hole follows the bore of a set-on branch, and the outside of a set-in one with the gap around it. */
export const holeRadius = ({ fit, d, t, gap }: BranchParams): number => (fit === 'setIn' ? d / 2 + gap : d / 2 - t);

const CUT_DEPTH = { outer: 0, mean: 0.5, inner: 1 };
/** The radius in the branch, and that in the main pipe, on which the cut line lies. */
export const cutRho = ({ fit, cutRef, d, t }: BranchParams): number =>
  d / 2 - (fit === 'setIn' ? 0 : t * CUT_DEPTH[cutRef]);
export const cutRc = ({ fit, D, T }: BranchParams): number => (fit === 'setIn' ? D / 2 - T : D / 2);

interface DevelopmentPoint {
  /** Degrees round the branch. */
  phiDeg: number;
  /** On the outside of the branch, from the heel. */
  x: number;
  /** From a line square to the branch axis, towards the main pipe. */
  y: number;
  s: number;
}
export interface BranchDevelopment {
  /** Once round, with the first point again at the end. */
  points: DevelopmentPoint[];
  width: number;
  /** From the first point of the cut to the last one, along the branch. */
  depth: number;
  /** From the line to the first point of the cut. */
  margin: number;
}

export function development(p: BranchParams, n = 360, margin = 20): BranchDevelopment {
  const [rho, Rc] = [cutRho(p), cutRc(p)];
  const cut = Array.from({ length: n + 1 }, (_, i) => {
    const phiDeg = (360 * i) / n;
    return { phiDeg, x: (p.d / 2) * degToRad(phiDeg), s: cutS(p, rho, Rc, degToRad(phiDeg)) };
  });
  const places = cut.map(({ s }) => s);
  const [low, high] = [Math.min(...places), Math.max(...places)];
  const points = cut.map((point) => ({ ...point, y: high + margin - point.s }));
  return { points, width: Math.PI * p.d, depth: high - low, margin };
}

/** x runs along the main pipe from below the branch's foot, y round it from its top line; the first point comes again. */
export function holeDevelopment(p: BranchParams, n = 360): { x: number; y: number }[] {
  const R = p.D / 2;
  return Array.from({ length: n + 1 }, (_, i) => {
    const { P } = curvePoint(p, holeRadius(p), R, (2 * Math.PI * i) / n);
    return { x: P.x, y: R * Math.atan2(P.z, P.y) };
  });
}

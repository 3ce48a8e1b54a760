// The numbers of a branch connection: a branch pipe on a main pipe. Lengths in mm, angles in degrees.
import { clamp } from '#model/geometry/geometry.ts';
import { isFiniteNumber, oneOf } from '#model/read.ts';

export interface BranchParams {
  /** Outside diameter and wall of the main pipe. */
  D: number;
  T: number;
  /** Outside diameter and wall of the branch. */
  d: number;
  t: number;
  /** Between the two axes. */
  theta: number;
  /** How far the branch axis passes beside the main pipe's. */
  e: number;
  /** Set on, the branch stands on the main pipe; set in, it reaches through the wall down to the bore. */
  fit: 'setOn' | 'setIn';
  /** Root gap. */
  gap: number;
  /** Complete or partial joint penetration, or a fillet weld. */
  prep: 'cjp' | 'pjp' | 'fillet';
  /** Throat of the fillet weld. */
  a: number;
  rootFace: number;
  /** Groove angle; null lets it follow the angle between the pipes. */
  groove: number | null;
  /** The diameter of a set-on branch that its end is cut to. */
  cutRef: 'outer' | 'mean' | 'inner';
  /** Drawn length of the branch above the weld. */
  Lb: number;
  /** Whether the sections show the weld. */
  fill: boolean;
  /** How many such connections there are. */
  count: number;
}
/** The values as stored or typed: whatever is not sound takes its default. */
export type RawBranch = { readonly [Name in keyof BranchParams]?: unknown };
export type BranchWarning = 'dClamped' | 'setInTooBig' | 'eClamped';

export const DEFAULT_BRANCH = {
  D: 114.3,
  T: 6,
  d: 60.3,
  t: 4,
  theta: 90,
  gap: 1.5,
  prep: 'cjp',
  a: 4,
  rootFace: 1,
} as const;

/** Between a set-in branch with its gap and the main pipe's bore. */
const CLEARANCE = 0.05;
/** Smaller differences come from rounding: limited numbers stay as they are when they are limited again. */
const TOLERANCE = 1e-9;

/** Brings every number within the limits that the others leave it, and tells which of the given ones had to change. */
export function normalizeBranch(raw: RawBranch): { p: BranchParams; warnings: BranchWarning[] } {
  const number = (name: keyof BranchParams, fallback: number): number => {
    const value = raw[name];
    return isFiniteNumber(value) ? value : fallback;
  };
  const fit = raw.fit === 'setIn' ? 'setIn' : 'setOn';
  const prep = oneOf(raw.prep, ['fillet', 'pjp'] as const, DEFAULT_BRANCH.prep);
  const D = Math.max(4, number('D', DEFAULT_BRANCH.D));
  const T = clamp(number('T', DEFAULT_BRANCH.T), 0.3, D / 2 - 0.5);
  const gap = clamp(number('gap', DEFAULT_BRANCH.gap), 0, 10);
  const room = D / 2 - T - gap - CLEARANCE;

  const wanted = number('d', DEFAULT_BRANCH.d);
  const onPipe = clamp(wanted, 2, D);
  const isTooBig = fit === 'setIn' && onPipe > 2 * room + TOLERANCE;
  const d = isTooBig ? Math.max(2, 2 * room) : onPipe;
  const t = clamp(number('t', DEFAULT_BRANCH.t), 0.3, d / 2 - 0.3);

  const eMax = Math.max(0, fit === 'setIn' ? room - d / 2 : (D - d) / 2);
  const aside = number('e', 0);
  const e = clamp(aside, -eMax, eMax) + 0; // "+ 0" turns -0 into 0

  const warnings: BranchWarning[] = [];
  if (raw.d === wanted && onPipe !== wanted) warnings.push('dClamped');
  if (isTooBig) warnings.push('setInTooBig');
  if (Math.abs(e - aside) > TOLERANCE) warnings.push('eClamped');

  const p: BranchParams = {
    D,
    T,
    d,
    t,
    theta: clamp(number('theta', DEFAULT_BRANCH.theta), 30, 90),
    e,
    fit,
    gap,
    prep,
    a: clamp(number('a', DEFAULT_BRANCH.a), 0.5, 40),
    rootFace: clamp(number('rootFace', prep === 'pjp' ? t / 2 : DEFAULT_BRANCH.rootFace), 0, Math.max(0, t - 0.2)),
    groove: isFiniteNumber(raw.groove) ? clamp(raw.groove, 10, 90) : null,
    cutRef: oneOf(raw.cutRef, ['inner', 'mean'] as const, 'outer'),
    Lb: clamp(number('Lb', Math.max(40, 1.1 * d)), 5, 5000),
    fill: raw.fill === true,
    count: Math.max(1, Math.round(number('count', 1))),
  };
  return { p, warnings };
}

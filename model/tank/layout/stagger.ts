// Vertical seams of neighbouring courses must not lie too close to each other.
import { mod, verticalSeamPositions } from '../geometry/ring.ts';
import { iss, type LayoutIssue, type LayoutSeam } from '../plates/tankLayout.ts';
import type { ShellCourse } from '../record/course.ts';
import { tankKey } from '../record/keys.ts';
import { midCircumference } from '../record/sizing.ts';
import type { TankDefinition } from '../record/tank.ts';

/** What a computed distance may differ from the exact one. */
const EXACT = 1e-6;
/** Longer than any ring, so that a slip of the unit doesn't have millions of places tried. */
const LONGEST_WAY = 500_000;

export const requiredStagger = ({ minStagger = 0 }: TankDefinition, a: ShellCourse, b: ShellCourse): number =>
  Math.max(5 * Math.max(a.thickness, b.thickness), minStagger);

export interface StaggerPair {
  /** The numbers of the seams in the lower and in the upper course. */
  sa: number;
  sb: number;
  dist: number;
}

interface Joint {
  seq: number;
  /** Its place, as a share of its own ring. */
  share: number;
}

const jointsOf = (diameter: number, course: ShellCourse, startOffset?: number): Joint[] =>
  verticalSeamPositions(diameter, course, startOffset).map(({ seq, x, L }) => ({ seq, share: x / L }));

/** The vertical seams of two courses that are closer than that, in the order of their numbers. */
export function* staggerPairs(
  diameter: number,
  a: ShellCourse,
  b: ShellCourse,
  closerThan: number,
  startOffset = b.startOffset,
): Generator<StaggerPair> {
  const around = midCircumference(diameter, Math.max(a.thickness, b.thickness));
  const upper = jointsOf(diameter, b, startOffset).sort((one, other) => one.share - other.share);
  const reach = closerThan / around + 1e-9;
  for (const { seq: sa, share } of jointsOf(diameter, a)) {
    const beside = jointsWithin(upper, share, reach).sort((one, other) => one.seq - other.seq);
    for (const joint of beside) {
      const apart = Math.abs(share - joint.share);
      const dist = Math.min(apart, 1 - apart) * around;
      if (dist < closerThan) yield { sa, sb: joint.seq, dist };
    }
  }
}

/** The joints at most so far to either side; they ascend, and their ring is closed. */
function jointsWithin(joints: readonly Joint[], share: number, reach: number): Joint[] {
  if (reach >= 0.5) return joints.slice();
  const from = countBelow(joints, share - reach);
  const to = countBelow(joints, share + reach);
  const found = joints.slice(from, to);
  if (share < reach) found.push(...joints.slice(countBelow(joints, share - reach + 1)));
  if (share + reach > 1) found.push(...joints.slice(0, countBelow(joints, share + reach - 1)));
  return found;
}

function countBelow(joints: readonly Joint[], share: number): number {
  let [low, high] = [0, joints.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((joints[middle]?.share ?? 0) < share) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** Nobody reads more; so many come from plates of a few millimetres. */
const MAX_ISSUES = 500_000;

export function staggerIssues(tank: TankDefinition, seams: readonly LayoutSeam[]): LayoutIssue[] {
  const codes = new Map(seams.map(({ key, code }) => [key, code]));
  const cite = { standard: 'API 650', ref: '5.1.5.2 b', page: 51 };
  const [tr, en] = tank.minStagger ? [' / ek alt sınır', ' / extra minimum'] : ['', ''];
  const issues: LayoutIssue[] = [];
  for (const [upper, b] of tank.courses.entries()) {
    const a = tank.courses[upper - 1];
    if (!a) continue;
    const required = requiredStagger(tank, a, b);
    for (const { sa, sb, dist } of staggerPairs(tank.diameter, a, b, required - EXACT)) {
      if (issues.length >= MAX_ISSUES) return issues;
      const keys = [tankKey.vertical(upper - 1, sa), tankKey.vertical(upper, sb)];
      const between = keys.map((key) => codes.get(key) ?? key).join(' ↔ ');
      const short = `${Math.round(dist)} mm < ${Math.round(required)} mm`;
      issues.push(
        iss(
          'stagger',
          'warning',
          `${between}: düşey dikiş aralığı ${short} (5t${tr}).`,
          `${between}: vertical joint offset ${short} (5t${en}).`,
          keys,
          cite,
        ),
      );
    }
  }
  return issues;
}

/** Where the ring of a course can start, so that its seams keep away from those of the other one. */
export function pickStartOffset(tank: TankDefinition, fixed: ShellCourse, course: ShellCourse): number {
  const { plateLength } = course;
  const closerThan = requiredStagger(tank, fixed, course) - EXACT;
  for (const way of waysToTry(plateLength)) {
    const offset = mod(fixed.startOffset + way, plateLength);
    if (staggerPairs(tank.diameter, fixed, course, closerThan, offset).next().done) return Math.round(offset);
  }
  return Math.round(mod(fixed.startOffset + plateLength / 3, plateLength));
}

function* waysToTry(plateLength: number): Generator<number> {
  yield plateLength / 3;
  yield plateLength / 2;
  for (let way = 50; way < Math.min(plateLength, LONGEST_WAY); way += 50) yield way;
}

/** The courses, each placed against the one below. */
export function autoStagger(tank: TankDefinition): ShellCourse[] {
  const placed: ShellCourse[] = [];
  for (const course of tank.courses) {
    const below = placed.at(-1);
    placed.push({ ...course, ...(below && { startOffset: pickStartOffset(tank, below, course) }) });
  }
  return placed;
}

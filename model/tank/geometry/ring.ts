// A course of the shell, unrolled: x runs from 0° along its ring and begins anew at the ring's length.
import type { ShellCourse } from '../record/course.ts';
import { courseLengths, fullLength, MAX_PLATES, midCircumference } from '../record/sizing.ts';

/** A stretch of the developed shell; x0 < x1. */
export interface Span {
  x0: number;
  x1: number;
}

/** The remainder, from 0 to less than m. */
export const mod = (a: number, m: number): number => ((a % m) + m) % m;

export const placeAt = (angle: number, ringLength: number): number => mod((angle / 360) * ringLength, ringLength);
export const angleAt = (x: number, ringLength: number): number => mod((360 * x) / ringLength, 360);
/** Between two places, the shorter way around. */
export function distanceAround(a: number, b: number, ringLength: number): number {
  const apart = mod(a - b, ringLength);
  return Math.min(apart, ringLength - apart);
}

/** A stretch that crosses the end of the ring comes in two spans. */
export function wrapSpans(start: number, length: number, ringLength: number): Span[] {
  const x0 = mod(start, ringLength);
  const end = x0 + length;
  if (end <= ringLength + 1e-6) return [{ x0, x1: Math.min(ringLength, end) }];
  return [
    { x0, x1: ringLength },
    { x0: 0, x1: end - ringLength },
  ];
}

export interface RingItem {
  /** The closure plate, the open stretch that it would close, or any other plate. */
  kind: 'plate' | 'closure' | 'gap';
  len: number;
}

export const ringLength = (items: readonly RingItem[]): number => items.reduce((sum, { len }) => sum + len, 0);

export interface Ring {
  items: readonly RingItem[];
  /** The circumference at mid wall. */
  C: number;
  /** The length of all plates but the closure plate. */
  full: number;
}

/** What a course is made of, from its start offset on. The ring is taken as it was entered, not stretched to fit. */
export function ringItems(diameter: number, course: ShellCourse): Ring {
  const C = midCircumference(diameter, course.thickness);
  const full = fullLength(course);
  if (course.plateCount > MAX_PLATES) return { items: [], C, full };
  const items: RingItem[] = courseLengths(course).map((len) => ({ kind: 'plate', len }));
  const last = lastItem(course, C - full);
  if (last.len > 0) items.splice((course.closureIndex ?? Number.POSITIVE_INFINITY) - 1, 0, last);
  return { items, C, full };
}

const lastItem = ({ closure, closureLength }: ShellCourse, missing: number): RingItem =>
  closure === 'gap' ? { kind: 'gap', len: missing > 0.5 ? missing : 0 } : { kind: 'closure', len: closureLength };

export interface VerticalPlace {
  /** The number of the plate that ends there. */
  seq: number;
  x: number;
  L: number;
}

/** Where the vertical seams of a course lie. The edges of a gap are no seams. */
export function verticalSeamPositions(
  diameter: number,
  course: ShellCourse,
  startOffset = course.startOffset,
): VerticalPlace[] {
  const { items } = ringItems(diameter, course);
  const L = ringLength(items);
  const places: VerticalPlace[] = [];
  let x = startOffset;
  let seq = 0;
  for (const [at, { kind, len }] of items.entries()) {
    x += len;
    if (kind === 'gap') continue;
    seq += 1;
    const next = items[at + 1] ?? items[0];
    if (next?.kind !== 'gap') places.push({ seq, x: mod(x, L), L });
  }
  return places;
}

// The long seams run along many plates: which stretch lies where, and a stretch seen as a seam.
import { oncePerVersion } from '#model/perRecord.ts';
import { plateByKey, seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment, Span, TankLayout } from '../plates/tankLayout.ts';

export const segLength = ({ spans }: SeamSegment): number => spans.reduce((sum, { x0, x1 }) => sum + x1 - x0, 0);

const longest = ({ spans }: SeamSegment): Span | undefined =>
  spans.reduce<Span | undefined>(
    (best, span) => (best && best.x1 - best.x0 >= span.x1 - span.x0 ? best : span),
    undefined,
  );

/** The middle of its longest span. */
export function segMidX(segment: SeamSegment): number {
  const span = longest(segment);
  return span ? (span.x0 + span.x1) / 2 : 0;
}

interface Stretch extends Span {
  segment: SeamSegment;
  /** Its place in the layout. */
  at: number;
}

/** The segments from left to right, by the key of their whole seam. They never overlap. */
const stretchesBySeam = oncePerVersion((segments: readonly SeamSegment[]): ReadonlyMap<string, Stretch[]> => {
  const stretches = segments.flatMap((segment, at) => segment.spans.map(({ x0, x1 }) => ({ x0, x1, segment, at })));
  return Map.groupBy(
    stretches.sort((a, b) => a.x0 - b.x0),
    ({ segment }) => segment.seam,
  );
});

const TOUCH = 1e-6;

/** The segment of a long seam at x; beside a gap the nearest one. */
export function segAt({ segments }: Pick<TankLayout, 'segments'>, seam: string, x: number): SeamSegment | undefined {
  const stretches = stretchesBySeam(segments).get(seam) ?? [];
  const next = countUpTo(stretches, x + TOUCH);
  const [left, right] = [stretches[next - 1], stretches[next]];
  if (!left || !right) return (left ?? right)?.segment;
  if (x < left.x1 - TOUCH) return left.segment;
  const nearer = x - left.x1 - (right.x0 - x);
  return (nearer || left.at - right.at) < 0 ? left.segment : right.segment;
}

/** How many begin at x or before. */
function countUpTo(stretches: readonly Stretch[], x: number): number {
  let [low, high] = [0, stretches.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((stretches[middle]?.x0 ?? 0) <= x) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** A segment as a seam of its own, between the plates that meet along it. */
export function segSeam(layout: TankLayout, key: string): LayoutSeam | undefined {
  const segment = segmentByKey(layout).get(key);
  const seam = segment && seamByKey(layout).get(segment.seam);
  if (!segment || !seam) return undefined;
  const { code, defaultCode, seq, plate, y } = segment;
  const { x0, x1 } = longest(segment) ?? { x0: 0, x1: 0 };
  const course = seam.kind === 'SB' ? 0 : seam.kind === 'RS' ? layout.courses.length - 1 : seam.course;
  return {
    ...{ key, code, defaultCode, seq, kind: seam.kind, thickness: seam.thickness, view: 'shell' },
    ...(course !== undefined && { course }),
    length: Math.round(segLength(segment)),
    plates: [plate, ...(seam.kind === 'H' ? platesAcross(layout, segment, seam) : [])],
    pts: [
      { x: x0, y },
      { x: x1, y },
    ],
    label: { x: (x0 + x1) / 2, y },
  };
}

/** A seam, or a segment seen as one. */
export const seamOrSegment = (layout: TankLayout, key: string): LayoutSeam | undefined =>
  seamByKey(layout).get(key) ?? segSeam(layout, key);

/** On the other side of a horizontal seam. */
function platesAcross(layout: TankLayout, { plate, spans }: SeamSegment, { course = 0 }: LayoutSeam): string[] {
  const other = plateByKey(layout).get(plate)?.course === course ? course + 1 : course;
  const overlaps = ({ x, w }: { x: number; w: number }) => spans.some(({ x0, x1 }) => x < x1 && x + w > x0);
  return layout.plates
    .filter(({ zone, course: at, rects }) => zone === 'shell' && at === other && rects?.some(overlaps))
    .map(({ key }) => key);
}

// One course of the shell as a ring of plates with vertical seams between them.
import { type RingItem, ringItems, ringLength, verticalSeamPositions, wrapSpans } from '../geometry/ring.ts';
import { normalizeCatalog } from '../record/catalog.ts';
import { fmtCode } from '../record/codes.ts';
import { buildSequence, courseNo } from '../record/courseNumbers.ts';
import { tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';
import { courseIssues } from './courseIssues.ts';
import { codedPlate, codedSeam, plateData } from './elementData.ts';
import type { LayoutCourse, LayoutIssue, LayoutPlate, LayoutSeam, Span } from './tankLayout.ts';

/**
 * Lays each course out as a flat strip, with x along the circumference and y upwards, and gathers
 * its plates, vertical seams and issues. The courses are taken from the lowest up, because each
 * begins at the height where the one before ends. Within a course the plates come first: laying
 * them fills in the gap that courseIssues reads, and their number is needed to join the last seam
 * back to the first plate.
 */
export interface CourseLayout {
  course: LayoutCourse;
  plates: LayoutPlate[];
  seams: LayoutSeam[];
  issues: LayoutIssue[];
}

/** All courses, the lowest one first. */
export function shellCourses(tank: TankDefinition): CourseLayout[] {
  const order = buildSequence(tank);
  let y0 = 0;
  return tank.courses.map((_, phys) => {
    // Heights of 2000, 2000 and 1800 begin at 0, 2000 and 4000. The place in the build order is -1
    // for a course that the sequence doesn't hold.
    const laid = courseLayout(tank, phys, order.indexOf(phys), y0);
    y0 += laid.course.height;
    return laid;
  });
}

function courseLayout(tank: TankDefinition, phys: number, buildOrder: number, y0: number): CourseLayout {
  const source = tank.courses[phys] as TankDefinition['courses'][number];
  const { height, thickness, closure, startOffset } = source;
  const ring = ringItems(tank.diameter, source);
  // A ring without items would have a length of 0, so the computed circumference stands in and
  // positions still have a ring to wrap around.
  const length = ringLength(ring.items) || ring.C;
  const no = courseNo(tank, phys);
  const course: LayoutCourse = { phys, no, buildOrder, height, thickness, y0, circumference: ring.C, length, closure };

  const isStocked = stockedIn(tank);
  const plates: LayoutPlate[] = [];
  let x = startOffset;
  for (const item of ring.items) {
    // x keeps growing past the end of the ring, so the spans have to be wrapped to its length. An
    // item may come back in more than one span.
    const spans = wrapSpans(x, item.len, length);
    x += item.len;
    if (item.kind === 'gap') {
      // A gap takes up its length on the ring but gets no plate and no number.
      course.gap = spans;
      course.gapLength = item.len;
    } else {
      const plate = shellPlate(tank, course, plates.length + 1, item, spans);
      // A closure isn't marked, whatever its size.
      if (item.kind === 'plate' && !isStocked(item.len, height)) plate.custom = true;
      // The course's material fills in where the user has entered none for the plate.
      plate.material ||= source.material;
      plates.push(plate);
    }
  }
  const seams = verticalSeams(tank, course, plates.length);
  return { course, plates, seams, issues: courseIssues(source, course, ring, plates) };
}

/**
 * Sizes that differ by less than half a millimetre count as equal: 5999.6 matches 6000.
 */
const inCatalog = (size: number, sizes: readonly number[]): boolean =>
  sizes.some((stocked) => Math.abs(stocked - size) < 0.5);

/** Most plates of a tank have one size. */
function stockedIn({ catalog }: TankDefinition) {
  // The catalogue is normalised once for a course, and the function returned is then used for each
  // of its plates.
  const { lengths, widths } = normalizeCatalog(catalog);
  return (length: number, height: number) => inCatalog(length, lengths) && inCatalog(height, widths);
}

const widthOf = ({ x0, x1 }: Span) => x1 - x0;

function shellPlate(
  tank: TankDefinition,
  { phys, no, y0, height, thickness }: LayoutCourse,
  n: number,
  { kind, len }: RingItem,
  spans: readonly Span[],
): LayoutPlate {
  const { codes } = tank;
  // The key is built on phys and the code on no, so another numbering of the courses changes the
  // default code but not the key.
  const key = tankKey.plate(phys, n);
  const isClosure = kind === 'closure';
  const code = fmtCode(codes.plate, { c: no, n }, codes.pad) + (isClosure ? codes.closureSuffix : '');
  // The label goes to the middle of the widest span, or the first of two equal ones, so a plate
  // split at the end of the strip is labelled on its larger part. At least one span is needed, as
  // reduce has no start value and throws on an empty list.
  const widest = spans.reduce((best, span) => (widthOf(span) > widthOf(best) ? span : best));
  return {
    ...codedPlate(tank, key, code),
    zone: 'shell',
    course: phys,
    seq: n,
    ...(isClosure && { closure: true }),
    length: Math.round(len),
    width: height,
    thickness,
    ...plateData(tank, key),
    view: 'shell',
    rects: spans.map((span) => ({ x: span.x0, y: y0, w: widthOf(span), h: height })),
    label: { x: (widest.x0 + widest.x1) / 2, y: y0 + height / 2 },
  };
}

function verticalSeams(tank: TankDefinition, course: LayoutCourse, plates: number): LayoutSeam[] {
  const { phys, no, y0, height, thickness } = course;
  const { codes, courses, diameter } = tank;
  const source = courses[phys];
  const places = source ? verticalSeamPositions(diameter, source) : [];
  const top = y0 + height;
  // Seam seq stands between plate seq and the next. Of 5 plates, seam 5 joins plates 5 and 1.
  return places.map(({ seq, x }) => ({
    ...codedSeam(tank, tankKey.vertical(phys, seq), fmtCode(codes.vertical, { c: no, n: seq }, codes.pad)),
    kind: 'V',
    seq,
    thickness,
    length: height,
    plates: [tankKey.plate(phys, seq), tankKey.plate(phys, (seq % plates) + 1)],
    view: 'shell',
    course: phys,
    pts: [
      { x, y: y0 },
      { x, y: top },
    ],
    label: { x, y: top },
  }));
}

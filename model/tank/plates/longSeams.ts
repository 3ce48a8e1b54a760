// The horizontal seams of the shell, and the segments into which the plates of a course part a seam around the tank.
import { fmtCode } from '../record/codes.ts';
import { tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codedSeam } from './elementData.ts';
import type { CourseLayout } from './shellCourse.ts';
import type { LayoutPlate, LayoutSeam, SeamSegment } from './tankLayout.ts';

/**
 * Builds the seam between each two neighbouring courses and parts seams around the tank into one
 * segment for each plate given. A segment takes its number from its plate's seq and its spans from
 * the plate's rects, so a plate drawn in two pieces yields one segment with two spans. The welds
 * at the foot and the top of the shell are parted by the same function, with their own keys and
 * codes.
 */
export function segmentsAlong(
  tank: TankDefinition,
  seam: string,
  y: number,
  plates: readonly LayoutPlate[],
  keyOf: (n: number) => string,
  codeOf: (n: number) => string,
): SeamSegment[] {
  return plates.map(({ key: plate, seq, rects = [] }) => ({
    ...codedSeam(tank, keyOf(seq), codeOf(seq)),
    seam,
    seq,
    plate,
    spans: rects.map(({ x, w }) => ({ x0: x, x1: x + w })),
    y,
  }));
}

/** "SB-01": the template's text, whatever code the whole seam has. */
export const numberedCode =
  ({ codes }: TankDefinition, template: string) =>
  (n: number): string =>
    `${template}-${String(n).padStart(codes.pad, '0')}`;

export function horizontalSeams(tank: TankDefinition, shell: readonly CourseLayout[]) {
  const seams: LayoutSeam[] = [];
  const segments: SeamSegment[] = [];
  const { codes, hSegRef } = tank;
  for (const [at, upper] of shell.entries()) {
    const lower = shell[at - 1];
    // The lowest course has none below it, so three courses give two seams.
    if (!lower) continue;
    const [a, b] = [lower.course, upper.course];
    // The smaller number of the two, whichever way the courses are numbered: between 2 and 3 it is
    // 2. The key uses the lower course's phys instead, so it doesn't depend on the numbering.
    const h = Math.min(a.no, b.no);
    const y = b.y0;
    // The line is drawn as long as the longer ring, while the seam's length is that of the
    // shorter.
    const right = { x: Math.max(a.length, b.length), y };
    const seam: LayoutSeam = {
      ...codedSeam(tank, tankKey.horizontal(a.phys), fmtCode(codes.horizontal, { h }, codes.pad)),
      kind: 'H',
      seq: h,
      thickness: Math.min(a.thickness, b.thickness),
      length: Math.round(Math.min(a.length, b.length)),
      plates: [],
      view: 'shell',
      course: a.phys,
      pts: [{ x: 0, y }, right],
      label: right,
    };
    seams.push(seam);
    // With 'lower' the plates below set the segments, otherwise those above. Their codes are built
    // on seam.code, so a user's code for the seam carries over to them.
    const along = segmentsAlong(
      tank,
      seam.key,
      y,
      (hSegRef === 'lower' ? lower : upper).plates,
      (n) => tankKey.horizontalSegment(a.phys, n),
      (n) => fmtCode(codes.hSegment, { H: seam.code, n, h }, codes.pad),
    );
    for (const segment of along) segments.push(segment);
  }
  return { seams, segments };
}

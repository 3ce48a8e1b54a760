// The annular ring under the shell, and the welds that join it to the shell and to the bottom plates.
import { arcPoly, polar } from '../geometry/plane.ts';
import { fmtCode } from '../record/codes.ts';
import { ANNULAR_BOTTOM, SHELL_BOTTOM, tankKey } from '../record/keys.ts';
import { MAX_PLATES } from '../record/sizing.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codedPlate, codedSeam, plateData } from './elementData.ts';
import { numberedCode, segmentsAlong } from './longSeams.ts';
import { iss, type LayoutIssue, type LayoutPlate, type LayoutSeam } from './tankLayout.ts';

/**
 * Lays out the ring as equal sectors in plan, with a radial joint after each, and adds two welds
 * that run full circle: one below the shell, one along the ring's inner edge. The two radii come
 * from annularRadii, which the inner weld and the grid in bottomPlates.ts also use, so the parts
 * meet at one edge. Both circular welds list plates that are passed in, so the ring has to be laid
 * out before them, and the lowest course before the shell's weld. The check of the width is
 * separate and doesn't hold back the drawing.
 */
const MIN_ANNULAR_WIDTH = 600;

/**
 * The lowest course stands first in the list. A tank without courses counts as 10 mm here, so the
 * radii remain usable numbers.
 */
const firstThickness = ({ courses }: TankDefinition): number => courses[0]?.thickness ?? 10;

/** The outer and the inner edge of the ring. */
export function annularRadii(tank: TankDefinition): { outer: number; inner: number } {
  const { projection, width } = tank.bottom.annular;
  // The shell's thickness is added outside half the diameter, so a thicker lowest course moves
  // both edges outwards. A diameter of 20000, a thickness of 10, a projection of 65 and a width of
  // 700 give 10075 outside and 9375 inside.
  const outer = tank.diameter / 2 + firstThickness(tank) + projection;
  return { outer, inner: outer - width };
}

export const keysOf = (elements: readonly { key: string }[]): string[] => elements.map(({ key }) => key);

/** Its first joint lies half a plate from the top of the plan. */
export function annularRing(tank: TankDefinition): { plates: LayoutPlate[]; seams: LayoutSeam[] } {
  const { codes } = tank;
  const { count, width, thickness } = tank.bottom.annular;
  const { outer, inner } = annularRadii(tank);
  const step = 360 / count;
  // A count above MAX_PLATES gives an empty ring and not a shortened one. A count of 0 is empty
  // too, so the infinite step is never used.
  const numbers = Array.from({ length: count > MAX_PLATES ? 0 : count }, (_, at) => at + 1);
  // Takes i from 1, and i + 1 gives the end of the same plate. With 12 plates the step is 30:
  // plate 1 spans 15 to 45 degrees, plate 12 spans 345 to 375.
  const startOf = (i: number) => step / 2 + (i - 1) * step;
  const plates = numbers.map((i): LayoutPlate => {
    const key = tankKey.annularPlate(i);
    return {
      ...codedPlate(tank, key, fmtCode(codes.annularPlate, { n: i }, codes.pad)),
      zone: 'annular',
      seq: i,
      length: Math.round((2 * Math.PI * outer) / count),
      width,
      thickness,
      ...plateData(tank, key),
      view: 'bottom',
      poly: arcPoly(inner, outer, startOf(i), startOf(i + 1)),
      label: polar((inner + outer) / 2, startOf(i) + step / 2),
    };
  });
  // Seam i lies where plate i ends. The remainder takes the last one back to the start: of 12,
  // seam 12 joins plates 12 and 1.
  const seams = numbers.map((i): LayoutSeam => {
    const end = polar(outer, startOf(i + 1));
    return {
      ...codedSeam(tank, tankKey.annularSeam(i), fmtCode(codes.annularSeam, { n: i }, codes.pad)),
      kind: 'A',
      seq: i,
      thickness,
      length: width,
      plates: [tankKey.annularPlate(i), tankKey.annularPlate((i % count) + 1)],
      view: 'bottom',
      pts: [polar(inner, startOf(i + 1)), end],
      label: end,
    };
  });
  return { plates, seams };
}

export function annularIssues({ bottom }: TankDefinition): LayoutIssue[] {
  const { width } = bottom.annular;
  // A width of exactly 600 passes.
  if (width >= MIN_ANNULAR_WIDTH) return [];
  const [tr, en] = [`Annular radyal genişliği ${width} mm`, `Annular radial width ${width} mm`];
  const cite = { standard: 'API 650', ref: '5.5.2', page: 63 };
  const least = `${MIN_ANNULAR_WIDTH} mm.`;
  return [iss('annularWidth', 'warning', `${tr} < ${least}`, `${en} < ${least}`, [], cite)];
}

/** With one segment for each plate of the lowest course. */
export function shellBottomSeam(tank: TankDefinition, lowest: readonly LayoutPlate[], annular: readonly LayoutPlate[]) {
  const { diameter, codes } = tank;
  const seam: LayoutSeam = {
    ...codedSeam(tank, SHELL_BOTTOM, codes.shellBottom),
    kind: 'SB',
    seq: 1,
    thickness: firstThickness(tank),
    length: Math.round(Math.PI * diameter),
    plates: [...keysOf(lowest), ...keysOf(annular)],
    view: 'bottom',
    pts: [],
    circle: { cx: 0, cy: 0, r: diameter / 2 },
    label: polar(diameter / 2, 135),
  };
  const codeOf = numberedCode(tank, codes.shellBottom);
  // The segments lie at height 0, the foot of the shell, and take their spans from the rects of
  // the lowest course.
  return { seam, segments: segmentsAlong(tank, SHELL_BOTTOM, 0, lowest, tankKey.shellBottomSegment, codeOf) };
}

export function annularBottomSeam(tank: TankDefinition, annular: readonly LayoutPlate[]): LayoutSeam {
  const { inner } = annularRadii(tank);
  const { bottom, codes } = tank;
  // The weld has the thickness of the thinner partner, ring or bottom plate, and is measured along
  // the inner edge.
  return {
    ...codedSeam(tank, ANNULAR_BOTTOM, codes.annularBottom),
    kind: 'AB',
    seq: 1,
    thickness: Math.min(bottom.annular.thickness, bottom.plates.thickness),
    length: Math.round(2 * Math.PI * inner),
    plates: keysOf(annular),
    view: 'bottom',
    pts: [],
    circle: { cx: 0, cy: 0, r: inner },
    label: polar(inner, 225),
  };
}

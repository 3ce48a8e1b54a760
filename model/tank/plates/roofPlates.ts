// The cone roof: sectors around the crown, and the weld that joins them to the shell.
import { arcPoly, polar } from '../geometry/plane.ts';
import { fmtCode } from '../record/codes.ts';
import { ROOF_SHELL, tankKey } from '../record/keys.ts';
import type { TankRoof } from '../record/roof.ts';
import { MAX_PLATES } from '../record/sizing.ts';
import type { TankDefinition } from '../record/tank.ts';
import { keysOf } from './annularRing.ts';
import { codedPlate, codedSeam, heatAndMaterial } from './elementData.ts';
import { numberedCode, segmentsAlong } from './longSeams.ts';
import type { LayoutPlate, LayoutSeam } from './tankLayout.ts';

/** Its first joint lies one plate from the top of the plan. */
export function roofPlates(tank: TankDefinition, roof: TankRoof): { plates: LayoutPlate[]; seams: LayoutSeam[] } {
  const { codes, diameter } = tank;
  const { plates: count, thickness, crownRadius } = roof;
  const radius = diameter / 2;
  // With 12 plates the step is 30: plate 1 covers 0 to 30 degrees, and seam 12 lies at 360, where
  // plate 1 begins.
  const step = 360 / count;
  // Above MAX_PLATES the roof stays empty, since a part of the sectors wouldn't close the circle.
  const numbers = Array.from({ length: count > MAX_PLATES ? 0 : count }, (_, at) => at + 1);
  // Measured in plan from the crown to the edge, without the slope: a radius of 10000 and a crown
  // of 1000 give 9000.
  const length = Math.round(radius - crownRadius);
  // The width is the arc at the outer edge, where the sector is widest. The label lies outwards of
  // the middle: with a radius of 10000 and a crown of 1000, at 5500 + 1500 = 7000.
  const plates = numbers.map((i): LayoutPlate => {
    const key = tankKey.roofPlate(i);
    const start = (i - 1) * step;
    return {
      ...codedPlate(tank, key, fmtCode(codes.roofPlate, { n: i }, codes.pad)),
      zone: 'roof',
      seq: i,
      length,
      width: Math.round((2 * Math.PI * radius) / count),
      thickness,
      ...heatAndMaterial(tank, key),
      view: 'roof',
      poly: arcPoly(crownRadius, radius, start, start + step),
      label: polar((crownRadius + radius) / 2 + 0.15 * radius, start + step / 2),
    };
  });
  // Seam i lies where plate i ends and joins it to the next; the last one joins back to plate 1.
  const seams = numbers.map((i): LayoutSeam => {
    const angle = i * step;
    return {
      ...codedSeam(tank, tankKey.roofSeam(i), fmtCode(codes.roofSeam, { n: i }, codes.pad)),
      kind: 'R',
      seq: i,
      thickness,
      length,
      plates: [tankKey.roofPlate(i), tankKey.roofPlate((i % count) + 1)],
      view: 'roof',
      pts: [polar(crownRadius, angle), polar(radius, angle)],
      label: polar(0.82 * radius, angle),
    };
  });
  return { plates, seams };
}

/** With one segment for each plate of the top course. */
export function roofShellSeam(tank: TankDefinition, roof: TankRoof, top: readonly LayoutPlate[], shellHeight: number) {
  const { codes, diameter, courses } = tank;
  const radius = diameter / 2;
  // The thinner of the roof and the top course, the last in the list, sets the thickness; without
  // courses it is the roof's. The label lies half a sector past 135 degrees: with 8 sectors at
  // 157.5, between the joints at 135 and 180.
  const seam: LayoutSeam = {
    ...codedSeam(tank, ROOF_SHELL, codes.roofShell),
    kind: 'RS',
    seq: 1,
    thickness: Math.min(roof.thickness, courses.at(-1)?.thickness ?? roof.thickness),
    length: Math.round(Math.PI * diameter),
    plates: keysOf(top),
    view: 'roof',
    pts: [],
    circle: { cx: 0, cy: 0, r: radius },
    label: polar(radius, 135 + 180 / roof.plates),
  };
  const codeOf = numberedCode(tank, codes.roofShell);
  // These segments lie at shellHeight and follow the plates in top, so the caller has to pass a
  // height and a course that belong together.
  return { seam, segments: segmentsAlong(tank, ROOF_SHELL, shellHeight, top, tankKey.roofShellSegment, codeOf) };
}

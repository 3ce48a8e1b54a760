/*
 * Builds the small tank on which a numbering scheme is demonstrated, and lists the first codes of
 * its layout.
 */
import { autoStagger } from '#model/tank/layout/stagger.ts';
import { schemeSample } from '#model/tank/numbering/schemeSample.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import { DEFAULT_CODES } from '#model/tank/record/codes.ts';
import type { NumberingScheme } from '#model/tank/record/scheme.ts';
import { coursesFromDiameter } from '#model/tank/record/sizing.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';

const DIAMETER = 6000;
/**
 * A height of 3000 in steps of 1500 makes two courses, with one thickness for each.
 */
const COURSES = coursesFromDiameter({
  ...{ diameter: DIAMETER, height: 3000, courseHeight: 1500, plateLength: 4800 },
  thicknesses: [10, 8],
});

/** A tank small enough to show all of its codes, numbered like the given one. */
export function previewTank(scheme?: NumberingScheme, base?: TankDefinition): TankDefinition {
  // Without a scheme the property is left out altogether, and the codes of `base`, or else the
  // defaults, apply.
  const tank = defaultTank({
    ...{ tag: 'P', diameter: DIAMETER, courses: COURSES },
    numbering: base?.numbering ?? 'bottom',
    hSegRef: base?.hSegRef ?? 'upper',
    codes: base?.codes ?? DEFAULT_CODES,
    roof: { type: 'cone', plates: 8, thickness: 5, crownRadius: 500 },
    ...(scheme && { scheme }),
  });
  // The stagger is worked out from a finished tank, so the courses are replaced afterwards.
  return { ...tank, courses: autoStagger(tank) };
}

/**
 * A group that reaches this number of codes gets the ellipsis.
 */
const SHOWN = 3;

/** "V1-01, V1-02, V1-03 …": the first codes of each kind. */
export const examplesOf = (layout: TankLayout): string[] =>
  schemeSample(layout, SHOWN).map(({ codes }) => codes.join(', ') + (codes.length === SHOWN ? ' …' : ''));

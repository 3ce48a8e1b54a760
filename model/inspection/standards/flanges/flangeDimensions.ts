// Dimensions that ASME B16.5 and B16.47 judge alike.
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { deg, mm, T } from '../../check/inputs.ts';
import { between, combine, digitsBeside, judged, SLACK, tolerance } from '../../check/limits.ts';
import { size } from '../../check/numbers.ts';
import type { CheckCite, CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';

/**
 * Compares with the id of an option in `TYPES`; any other type, or none, makes the hub check not
 * apply.
 */
export const isWN = ({ type }: Values): boolean => type === 'WN';
export const isRF = ({ facing }: Values): boolean => facing === 'RF';

/** The angle of a ring-joint groove, in degrees. */
const ANGLE = { nominal: 23, either: 0.5 };

/** The ring-joint groove. Its depth may exceed the nominal one by `ePlus` mm. */
export const rtjGroove = (cite: CheckCite, ePlus = 0.4): CheckDef => ({
  id: 'dim.rtj',
  label: T('RTJ kanal ölçüleri', 'Ring-joint groove dimensions'),
  help: T(
    `Yalnız ölçtüğünüz boyutları girin; her biri nominaline göre değerlendirilir. Açı nominali ${ANGLE.nominal}°.`,
    `Enter only the dimensions you measure; each is checked against its nominal. Angle nominal is ${ANGLE.nominal}°.`,
  ),
  inputs: [
    mm('e', 'Derinlik E (ölçülen)', 'Depth E (measured)'),
    mm('e0', 'Derinlik E (nominal)', 'Depth E (nominal)'),
    mm('f', 'Genişlik F (ölçülen)', 'Width F (measured)'),
    mm('f0', 'Genişlik F (nominal)', 'Width F (nominal)'),
    mm('p', 'Hatve çapı P (ölçülen)', 'Pitch dia. P (measured)'),
    mm('p0', 'Hatve çapı P (nominal)', 'Pitch dia. P (nominal)'),
    deg('ang', 'Kanal açısı', 'Groove angle'),
  ],
  cite,
  verified: true,
  applies: ({ facing }) => facing === 'RTJ',
  // Depth is the only one-sided tolerance: with a nominal E of 8 mm and the default `ePlus`, 8 to
  // 8.4 mm is accepted, and less than nominal is not. Width may differ by 0.2 mm and pitch
  // diameter by 0.13 mm either way; the angle runs from 22.5° to 23.5° and needs no entered
  // nominal.
  evaluate: (values) =>
    combine([
      { name: 'E', out: tolerance(values, 'e', 'e0', ePlus, 0) },
      { name: 'F', out: tolerance(values, 'f', 'f0', 0.2, 0.2) },
      { name: 'P', out: tolerance(values, 'p', 'p0', 0.13, 0.13) },
      {
        name: `${ANGLE.nominal}°`,
        out: between(values.ang, ANGLE.nominal - ANGLE.either, ANGLE.nominal + ANGLE.either, '°'),
      },
    ]),
});

/**
 * Least share of the nominal pipe wall that the hub must have. The limit text below spells it out
 * as 87.5 %, so the two have to change together.
 */
const HUB_SHARE = 0.875;

/**
 * For a nominal wall of 10 mm the hub needs 8.75 mm. Without a wall there is no minimum, and the
 * caller's `withoutWall` is returned whatever was measured.
 */
function hubThickness(values: Values, withoutWall: CheckOutcome): CheckOutcome {
  const wall = size(values.wall);
  if (Number.isNaN(wall)) return withoutWall;
  const min = HUB_SHARE * wall;
  const measured = size(values.measured);
  // The digits of the shown minimum depend on the measured value too; the comparison uses the
  // unrounded minimum.
  const digits = digitsBeside(measured, min);
  const [least, whole] = [inBoth((lang) => fx(min, digits, lang)), inBoth((lang) => fx(wall, 2, lang))];
  const limit = T(`≥ ${least.tr} mm (%87,5 × ${whole.tr})`, `≥ ${least.en} mm (87.5 % × ${whole.en})`);
  // A missing measurement still returns the limit, so the required thickness can be read before
  // measuring. `SLACK` keeps a value on the bound from failing through floating-point error.
  return { verdict: Number.isNaN(measured) ? 'incomplete' : judged(measured >= min - SLACK), limit };
}

/** The wall of a welding neck, against that of the pipe. */
export const hubCheck = (cite: CheckCite, withoutWall: CheckOutcome = { verdict: 'incomplete' }): CheckDef => ({
  id: 'dim.hub',
  label: T('WN boyun et kalınlığı (kaynak ucunda)', 'WN hub thickness at weld end'),
  inputs: [
    mm('measured', 'Ölçülen et kalınlığı', 'Measured thickness'),
    mm('wall', 'Nominal boru et kalınlığı', 'Nominal pipe wall'),
  ],
  cite,
  verified: true,
  applies: isWN,
  evaluate: (values) => hubThickness(values, withoutWall),
});

// How far line pipe may be off in diameter and wall.
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { atMost, tolerance } from '../../check/limits.ts';
import { mmText, size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { api, iso, isWelded, needSizes } from './linePipeClauses.ts';
import { diameterTol, type LinePipeKind, oorLimit, wallTol } from './linePipeTables.ts';

/**
 * Shared by the diameter and ovality checks. Both evaluators compare `loc` with 'end' only, so a
 * missing or different value is treated as the pipe body.
 */
const PLACE = sel(
  'loc',
  'Konum',
  'Location',
  [
    ['body', 'Gövde', 'Body'],
    ['end', 'Uç (100 mm)', 'End (100 mm)'],
  ],
  'body',
);

const LARGER = T('anlaşmaya bağlı (D > 1422 mm)', 'as agreed (D > 1422 mm)');
const INCLUDED = T('çap toleransına dahil', 'included in the diameter tolerance');
const THIN = T('anlaşmaya bağlı (D/t > 75)', 'as agreed (D/t > 75)');

/**
 * Looks up the allowance by nominal diameter, pipe type and place, then leaves the comparison to
 * `tolerance`. An API seamless body of 219.1 mm gets 0.75 %, about 1.64 mm each way. Above the
 * last table row there is no allowance, so the verdict is left to a person.
 */
function outsideDiameter(kind: LinePipeKind, values: Values, context: Values): CheckOutcome {
  const diameter = size(context.d);
  const missing = needSizes(diameter);
  if (missing) return missing;
  const allowed = diameterTol(kind, diameter, isWelded(context), values.loc === 'end');
  if (!allowed) return { verdict: 'manual', limit: LARGER };
  // The spread passes the pair in the order plus, minus, so `diameterTol` must keep that order.
  return tolerance({ measured: values.measured ?? '', d: context.d ?? '' }, 'measured', 'd', ...allowed);
}

/**
 * Judges largest minus smallest diameter. The limit depends on the nominal wall as well, because
 * D/t picks the column: 508 × 10 mm is 50.8, which gives 2 % of D, or 10.16 mm, on the body.
 */
function outOfRoundness(kind: LinePipeKind, { dmax, dmin, loc }: Values, context: Values): CheckOutcome {
  const [diameter, wall] = [size(context.d), size(context.t)];
  const missing = needSizes(diameter, wall);
  if (missing) return missing;
  const largest = oorLimit(kind, diameter, wall, loc === 'end');
  if (largest === undefined) {
    // Strictly below 60.3, to match the first ISO row, whose bound is excluded and whose ovality
    // entries are null. What remains without a limit is either above the table or too thin-walled.
    if (kind === 'iso' && diameter < 60.3) return { verdict: 'manual', limit: INCLUDED };
    return { verdict: 'manual', limit: diameter > 1422 ? LARGER : THIN };
  }
  // The absolute value lets the two readings be entered in either order. If one is missing the
  // result is NaN, which the next line catches while still showing the limit.
  const oval = Math.abs(size(dmax) - size(dmin));
  if (Number.isNaN(oval)) return { verdict: 'incomplete', limit: inBoth((lang) => `≤ ${mmText(largest, lang)}`) };
  const detail = inBoth((lang) => `${lang === 'tr' ? 'Ovallik' : 'OOR'} ${fx(oval, 2, lang)} mm`);
  return { ...atMost(oval, largest), detail };
}

/**
 * A 10 mm seamless wall may be 1.5 mm over and 1.25 mm under. `wallTol` runs only once the nominal
 * wall is known, since `??` skips it otherwise.
 */
function wallThickness(kind: LinePipeKind, { measured = '' }: Values, context: Values): CheckOutcome {
  const wall = size(context.t);
  return (
    needSizes(wall) ??
    tolerance({ measured, t: context.t ?? '' }, 'measured', 't', ...wallTol(kind, wall, isWelded(context)))
  );
}

export function sizeChecks(kind: LinePipeKind): CheckDef[] {
  const isIso = kind === 'iso';
  // Diameter and ovality come from the same table, so both checks spread the same citation and
  // figure.
  const diameter = {
    cite: isIso ? iso('Table A.3', 16) : api('Table 10', 49),
    verified: true,
    figures: [isIso ? 'iso3183-table-a3' : 'api5l-table-10'],
  };
  return [
    {
      id: 'pipe.od',
      label: T('Dış çap', 'Outside diameter'),
      help: T(
        'Uç = her iki uçtan 100 mm. Çap = çevre / π ile de ölçülebilir.',
        'End = 100 mm from each extremity. Diameter may be measured as circumference / π.',
      ),
      inputs: [mm('measured', 'Ölçülen çap', 'Measured diameter'), PLACE],
      ...diameter,
      evaluate: (values, context) => outsideDiameter(kind, values, context),
    },
    {
      id: 'pipe.oor',
      label: T('Ovallik (en büyük − en küçük çap)', 'Out-of-roundness (max − min diameter)'),
      inputs: [mm('dmax', 'En büyük çap', 'Max diameter'), mm('dmin', 'En küçük çap', 'Min diameter'), PLACE],
      ...diameter,
      evaluate: (values, context) => outOfRoundness(kind, values, context),
    },
    {
      id: 'pipe.wall',
      label: T('Et kalınlığı', 'Wall thickness'),
      help: T(
        'Artı tolerans kaynak bölgesine uygulanmaz. Siparişte daha küçük eksi tolerans istenmişse artı tolerans aralığı korunacak kadar artar.',
        'The plus tolerance does not apply to the weld area. If the PO asks for a smaller minus tolerance, the plus tolerance increases to keep the range.',
      ),
      inputs: [mm('measured', 'Ölçülen et (en ince)', 'Measured wall (thinnest)')],
      cite: isIso ? iso('Table A.4', 17) : api('Table 11', 50),
      verified: true,
      figures: [isIso ? 'iso3183-table-a4' : 'api5l-table-11'],
      evaluate: (values, context) => wallThickness(kind, values, context),
    },
  ];
}

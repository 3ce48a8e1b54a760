// Thickness and flatness of plates and the weight of shapes, by ASTM A20 and A6.
import { bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx, roundDecimal } from '#model/rounding.ts';
import { type Cell, UNKNOWN, unknownValue } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import { atMost, judged, SLACK } from '../../check/limits.ts';
import { tolNom } from '../../check/nominal.ts';
import { percent, signedPercent, size } from '../../check/numbers.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import {
  inInches,
  type Limit,
  limitText,
  MM_PER_INCH,
  type PlateSpec,
  plateSize,
  plUnder,
  u,
} from './astmPlateContext.ts';
import { A20_A1_1, A20_A1_9, A20_A2_1, A20_A2_9, type PlateTable, plateCell } from './astmPlateTables.ts';

/** A cell of a table in inches: its bounds lie at fractions that millimetres miss by a hair. */
function cellInMm(table: PlateTable, t: number, w: number): Cell {
  // Rows of the inch table stop just below their own thickness, so 12.7 mm must come out as
  // exactly 1/2: a quotient a hair lower would read the row before the right one. Nine decimals
  // remove that hair and still hold fractions such as 5/16 = 0.3125 in full.
  const cell = plateCell(table, roundDecimal(t / MM_PER_INCH, 9), roundDecimal(w / MM_PER_INCH, 9));
  return typeof cell === 'number' ? cell * MM_PER_INCH : cell;
}

/** In mm, as all that is handed in. */
export const a20ThicknessOver = (inches: boolean, t: number, w: number): Cell =>
  inches ? cellInMm(A20_A1_1, t, w) : plateCell(A20_A2_1, t, w);

const NARROWEST = 8 * MM_PER_INCH;

/**
 * In inches a plate of 8 in (203.2 mm) or narrower gets null before the table is read, since its
 * first column alone would take any width below 36 in. The metric table is read without such a
 * lower edge.
 */
export function a20FlatnessTab(inches: boolean, t: number, w: number): Cell {
  if (!inches) return plateCell(A20_A2_9, t, w);
  return w <= NARROWEST ? null : cellInMm(A20_A1_9, t, w);
}

const NO_VALUE: CheckOutcome = {
  verdict: 'manual',
  limit: T('tabloda değer yok (şart yok / tablo dışı)', 'no table value (no requirement / outside the table)'),
};

/** Only the lower limit is known: it can refuse a plate, but not accept it. */
function lowerOnly(measured: number, lowest: number, upper: Bilingual, open: CheckOutcome): CheckOutcome {
  const limit = inBoth((lang) => `≥ ${fx(lowest, 2, lang)} mm · ${upper[lang]}`);
  // NaN has to be caught before the comparison: `NaN < lowest` is false, so a plate without a
  // reading would end with the open outcome.
  if (Number.isNaN(measured)) return { verdict: 'incomplete', limit };
  if (measured < lowest - SLACK) {
    return { verdict: 'nok', limit, detail: T('Alt toleransın altında.', 'Below the under-tolerance.') };
  }
  // `limit` comes after the spread and so replaces any limit that `open` brings; the verdict and
  // detail of `open` stay.
  return { ...open, limit };
}

const A6M_THICKNESS = T('üst sınır A6M Tablo A1.1 (s. 33–34)', 'upper limit A6M Table A1.1 (p. 33–34)');

const CHECK_A6M: CheckOutcome = {
  verdict: 'manual',
  detail: T(
    'Alt sınır uygun; üst toleransı A6M SI Tablo A1.1’den kontrol edin (transkribe edilmedi) veya birimi inç seçin.',
    'Lower limit met; check the over-tolerance against A6M SI Table A1.1 (not transcribed) or select inch units.',
  ),
};

const BY_WEIGHT: CheckOutcome = {
  verdict: 'manual',
  limit: T('Tablo 2 (ağırlığa göre sipariş, parti %)', 'Table 2 (ordered to weight, lot %)'),
  detail: T('Ağırlığa göre sipariş tablosu transkribe edilmedi.', 'Ordered-to-weight table not transcribed.'),
};

/** Away from the edges a plate may be thicker; the result is rounded as the table is printed. */
export const ELSEWHERE = 1.75;
/**
 * The factor acts on the value in the table's own unit, and the product is rounded before it goes
 * back to mm. In inches 0.03 × 1.75 = 0.0525 becomes 0.05 in, or 1.27 mm; in the metric table 0.9
 * × 1.75 = 1.575 becomes 1.6 mm.
 */
const elsewhere = (over: number, inches: boolean): number =>
  inches ? roundDecimal((over / MM_PER_INCH) * ELSEWHERE, 2) * MM_PER_INCH : roundDecimal(over * ELSEWHERE, 1);

function overSource(spec: PlateSpec, inches: boolean, t: number): Bilingual {
  if (inches) return spec === 'a6' ? T('Tablo 1', 'Table 1') : T('A1.1', 'A1.1');
  // Tells which row was read when the thickness itself isn't listed: 23 mm takes the row of 25 mm
  // and says so, while 25 mm shows just the table.
  const row = bandOf(A20_A2_1.rows, t)?.upTo;
  if (row === undefined || row === t) return T('A2.1', 'A2.1');
  return T(`A2.1 (bir üst satır ${fx(row, 1, 'tr')} mm)`, `A2.1 (next higher row ${fx(row, 1, 'en')} mm)`);
}

/**
 * Cases without a full table leave first: a size that can't be used, an A6 order by weight, then
 * A6 in mm, where only the under-tolerance can be judged. What remains reads the over-tolerance
 * from the A20 tables, which serve A6 too when the unit is inches.
 */
export function plateThickness(spec: PlateSpec, values: Values, context: Values): CheckOutcome {
  const plate = plateSize(context);
  if ('verdict' in plate) return plate;
  const { t, w } = plate;
  if (spec === 'a6' && context.ordered === 'wt') return BY_WEIGHT;
  const inches = inInches(context);
  const under = plUnder(inches);
  const measured = size(values.measured);
  if (spec === 'a6' && !inches) return lowerOnly(measured, t - under, A6M_THICKNESS, CHECK_A6M);
  const over = a20ThicknessOver(inches, t, w);
  if (over === null) return NO_VALUE;
  // The lower limit doesn't depend on the unknown cell, so a plate that is too thin is still
  // refused; one that passes stays open.
  if (over === UNKNOWN) {
    return lowerOnly(measured, t - under, T(`üst sınır ${UNKNOWN}`, `upper limit ${UNKNOWN}`), unknownValue);
  }
  const isElsewhere = values.loc === 'other';
  const out = tolNom(values.measured, t, isElsewhere ? elsewhere(over, inches) : over, under);
  const source = overSource(spec, inches, t);
  const detail = inBoth((lang) => {
    const factor = isElsewhere ? ` × ${fx(ELSEWHERE, 2, lang)}` : '';
    const limit = `${lang === 'tr' ? 'üst' : 'over'} ${fx(over, 2, lang)} mm${factor}`;
    return [source[lang], limit, ...(out.detail ? [out.detail[lang]] : [])].join(' · ');
  });
  return { ...out, detail };
}

/** The flatness of strong steel may be so many times worse. */
export const STRONGER = 1.5;

/** Below this length a plate has a limit of its own; up to `medium` it keeps a share of the table's. */
export const FLAT_BY_LENGTH: Record<'short' | 'least' | 'medium', Limit> = {
  short: [900, 36],
  least: [6, 1 / 4],
  medium: [1800, 72],
};
export const MEDIUM_SHARE = 0.75;

/** `longer` is the longer side of the plate; when it isn't known, the plate counts as long. */
export function a20FlatnessLimit(inches: boolean, t: number, w: number, longer: number, strong: boolean): Cell {
  const least = u(inches, ...FLAT_BY_LENGTH.least);
  // Decided before the table is read, so a short plate gets its limit even where the cell is null
  // or unknown. A NaN length fails this comparison and the one for `medium`, which is how it ends
  // with the full limit.
  if (longer < u(inches, ...FLAT_BY_LENGTH.short) - SLACK) return least;
  const printed = a20FlatnessTab(inches, t, w);
  if (typeof printed !== 'number') return printed;
  const limit = strong ? printed * STRONGER : printed;
  // A metric plate of 40 × 800 mm has 10 mm in the table; at a length of 1500 mm that gives 7.5
  // mm, or 11.25 mm for strong steel. `least` keeps the share from falling under the limit of a
  // short plate.
  return longer <= u(inches, ...FLAT_BY_LENGTH.medium) + SLACK ? Math.max(MEDIUM_SHARE * limit, least) : limit;
}

export function plateFlatness(spec: PlateSpec, { dev, len }: Values, context: Values): CheckOutcome {
  const plate = plateSize(context);
  if ('verdict' in plate) return plate;
  const { t, w } = plate;
  const inches = inInches(context);
  if (spec === 'a6' && !inches) {
    return {
      verdict: 'manual',
      limit: T('A6M SI Tablo A1.13 (transkribe edilmedi)', 'A6M SI Table A1.13 (not transcribed)'),
      detail: T('Birimi inç seçerek Tablo 13 ile değerlendirin.', 'Select inch units to evaluate with Table 13.'),
    };
  }
  const strong = context.hts === 'yes';
  const limit = a20FlatnessLimit(inches, t, w, size(len), strong);
  if (limit === null) return NO_VALUE;
  if (limit === UNKNOWN) return { ...unknownValue, limit: inBoth(() => `≤ ${UNKNOWN}`) };
  const printed = a20FlatnessTab(inches, t, w);
  const detail = inBoth((lang) => {
    // A cell that isn't a number gets this far only for a short plate; with a longer one the
    // function has already returned for null or UNKNOWN.
    if (typeof printed !== 'number') {
      return `${lang === 'tr' ? 'Uzun kenar' : 'Longer dimension'} < ${limitText(FLAT_BY_LENGTH.short)[lang]}`;
    }
    const factor = strong ? ` × ${fx(STRONGER, 1, lang)}` : '';
    return `${lang === 'tr' ? 'Tablo' : 'Table'} ${fx(printed, 2, lang)} mm${factor}`;
  });
  return { ...atMost(dev, limit), detail };
}

/** In percent. */
export const SHAPE_WEIGHT = 2.5;

export function shapeWeight(values: Values): CheckOutcome {
  const limit = inBoth((lang) => `±${percent(SHAPE_WEIGHT, lang)}`);
  const [mass, theoretical] = [size(values.mass), size(values.theo)];
  // `!(theoretical > 0)` also catches NaN, and it keeps zero out of the division below.
  if (Number.isNaN(mass) || !(theoretical > 0)) return { verdict: 'incomplete', limit };
  const deviation = (100 * (mass - theoretical)) / theoretical;
  const detail = inBoth((lang) => `${lang === 'tr' ? 'Sapma' : 'Deviation'} ${signedPercent(deviation, lang)}`);
  // Judged on the size of the deviation, while the detail keeps its sign: a mass of 97 against 100
  // is −3 % and fails.
  return { verdict: judged(Math.abs(deviation) <= SHAPE_WEIGHT + SLACK), limit, detail };
}

/*
 * Pins down the plate limits at two levels. The first two tables call the thickness and flatness
 * lookups directly, mostly at or just past the edges of their bands. The third runs whole checks
 * through `judge` and compares the verdict with the English limit and detail texts, so a change of
 * wording fails here as well as a change of number. The last test makes sure that choosing one
 * specification switches off the checks of the other.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASTM_A20_A6 } from './astmPlate.ts';
import { a20FlatnessLimit, a20ThicknessOver } from './astmPlateSizes.ts';

/**
 * Tied to this one standard; each call then takes a check id, the entered values and the context.
 */
const judge = judging(ASTM_A20_A6);
/**
 * Names for the lookups' `inches` flag, which selects the table. Sizes and results are in mm in
 * either case.
 */
const [MM, INCH] = [false, true];
/**
 * The exact detail text that goes with a '?' limit, where a person has to decide.
 */
const NOT_HERE = 'This value is not in the program: check the standard and decide manually.';

// Two kinds of gap must stay distinct: null means the table gives no value, '?' that there is one
// the program does not hold. Neighbouring rows test both sides of a bound: 300 mm is still covered
// and 300.5 is not. Inch results are written as products with 25.4, since `toBe` compares the
// floating-point numbers exactly.
test.each([
  [MM, 4, 1000, 0.8],
  [MM, 25, 1200, 0.9],
  [MM, 25, 1800, 1],
  [MM, 25, 4200, 2.2],
  [MM, 26, 1200.5, 1],
  [MM, 5, 4000, null],
  [MM, 6, 2000, '?'],
  [MM, 300, 9000, 9],
  [MM, 300.5, 1000, null],
  // The third printed bound, 3/8 in, is the first thickness of its band.
  [INCH, 9.525, 144 * 25.4, 0.06 * 25.4],
  [INCH, 9.52, 144 * 25.4, 0.05 * 25.4],
  [INCH, 381, 48 * 25.4, 0.29 * 25.4],
  [INCH, 381.1, 1000, null],
])('inches: %s, a plate of %d mm, %d mm wide, may be thicker by %s', (inches, t, w, over) => {
  expect(a20ThicknessOver(inches, t, w)).toBe(over);
});

/**
 * An unknown length reaches the lookup as NaN, and the table value is then expected without a
 * reduction.
 */
const LONG = Number.NaN;

// The rows at 5 × 900 mm show how the factors combine. The table value is 19 mm; a length of 1500
// mm brings it to 75 %, or 14.25, and stronger steel multiplies that by 1.5 to 21.375. At 1801 mm
// the reduction is gone, leaving 28.5. At 800 mm the limit is a flat 6 mm, which strength does not
// raise.
test.each([
  [MM, 5, 899, LONG, false, 14],
  [MM, 5, 900, LONG, false, 19],
  [MM, 5, 900, 1500, false, 14.25],
  [MM, 5, 900, 1500, true, 21.375],
  [MM, 5, 900, 1801, true, 28.5],
  [MM, 5, 900, 800, true, 6],
  [MM, 20, 900, 800, false, 6],
  [MM, 20, 900, 1500, false, '?'],
  [MM, 5, 4000, LONG, false, null],
  [MM, 400, 900, LONG, false, 19],
  [MM, 400.5, 900, LONG, false, null],
  [INCH, 5, 200, LONG, false, null],
  [INCH, 5, 200, 900, false, 6.35],
  [INCH, 381, 1000, LONG, false, 0.75 * 25.4],
])('inches: %s, a plate of %d × %d × %d mm, stronger: %s, may be uneven by %s', (inches, t, w, len, strong, limit) => {
  expect(a20FlatnessLimit(inches, t, w, len, strong)).toBe(limit);
});

/**
 * Spread into a context to choose A6. Rows without it name no specification and are judged under
 * A20.
 */
const A6 = { spec: 'a6' };
/**
 * Sizes are strings, as the checks receive them. The thickness limit is known for this plate, but
 * the flatness limit is not.
 */
const size = { t: '20', w: '1000' };
/**
 * At this width the upper thickness limit is a '?', yet the lower one is fixed. So 19.69 mm can
 * still fail outright, while 19.7 mm, which meets the lower limit, has to go to manual.
 */
const unknown = { t: '20', w: '2000' };

// biome-ignore format: a table is read by columns
test.each([
  ['a20.thk', { measured: '21.6' }, { t: '21', w: '2200' }, 'ok', '+1 / −0.3 mm (+0.039 / −0.012 in)', 'A2.1 (next higher row 22 mm) · over 1 mm · Deviation +0.6 mm · range 20.7 … 22 mm'],
  // 1.4 × 1.75 = 2.45, and half goes up.
  ['a20.thk', { measured: '40.5', loc: 'other' }, { t: '38', w: '1000' }, 'ok', '+2.5 / −0.3 mm (+0.098 / −0.012 in)', 'A2.1 · over 1.4 mm × 1.75 · Deviation +2.5 mm · range 37.7 … 40.5 mm'],
  ['a20.thk', { measured: '20', loc: 'other' }, { ...size, unit: 'in' }, 'ok', '+1.27 / −0.25 mm (+0.050 / −0.010 in)', 'A1.1 · over 0.76 mm × 1.75 · Deviation +0 mm · range 19.75 … 21.27 mm'],
  ['a20.thk', { measured: '19.69' }, unknown, 'nok', '≥ 19.7 mm · upper limit ?', 'Below the under-tolerance.'],
  ['a20.thk', { measured: '19.7' }, unknown, 'manual', '≥ 19.7 mm · upper limit ?', NOT_HERE],
  ['a20.thk', {}, unknown, 'incomplete', '≥ 19.7 mm · upper limit ?'],
  ['a20.thk', { measured: '5' }, { t: '5', w: '4000' }, 'manual', 'no table value (no requirement / outside the table)'],
  ['a20.thk', { measured: '5' }, { t: '5' }, 'incomplete', undefined, 'Enter t and width in the context.'],
  ['a6.thk', { measured: '19.6' }, { ...size, ...A6 }, 'nok', '≥ 19.7 mm · upper limit A6M Table A1.1 (p. 33–34)'],
  ['a6.thk', { measured: '99' }, { ...size, ...A6 }, 'manual'],
  ['a6.thk', { measured: '19.6' }, { ...size, ...A6, ordered: 'wt' }, 'manual', 'Table 2 (ordered to weight, lot %)'],
  ['a6.thk', { measured: '22' }, { ...size, ...A6, unit: 'in' }, 'nok', '+0.76 / −0.25 mm (+0.030 / −0.010 in)', 'Table 1 · over 0.76 mm · Deviation +2 mm · range 19.75 … 20.76 mm'],
  ['a6.thk', { measured: '20' }, { ...size, ...A6, product: 'bar' }, 'na'],
  ['a20.flat', { dev: '6' }, { t: '5', w: '900' }, 'ok', '≤ 19 mm (0.75 in)', 'Table 19 mm'],
  ['a20.flat', { dev: '6', len: '800' }, { t: '5', w: '4000' }, 'ok', '≤ 6 mm (0.24 in)', 'Longer dimension < 900 mm (36 in)'],
  ['a20.flat', { dev: '99' }, size, 'manual', '≤ ?', NOT_HERE],
  ['a20.flat', { dev: '-9' }, { t: '5', w: '900' }, 'incomplete', '≤ 19 mm (0.75 in)'],
  ['a20.surface', { rem: '19.7' }, size, 'ok', '≥ 19.7 mm (t − 0.3)'],
  ['a20.surface', { rem: '19.6' }, size, 'nok', undefined, 'Below minimum thickness: reject (weld repair by agreement).'],
  ['a20.edge', { depth: '2', len: '40' }, {}, 'ok', '≤ 2 mm accept · 2–3 mm grind out (length > 25 mm)'],
  ['a20.edge', { depth: '2.5', len: '40' }, {}, 'manual'],
  ['a20.edge', { depth: '2.5' }, {}, 'incomplete', undefined, 'Enter the length.'],
  ['a20.edge', { depth: '3.5', len: '40' }, {}, 'nok'],
  ['a20.edge', { depth: '99', len: '25' }, {}, 'ok', undefined, 'Length ≤ 25 mm: acceptable, no exploration.'],
  ['a20.edge', { depth: '99', len: '-9' }, {}, 'incomplete'],
  ['a20.edge', { depth: '3', edge: 'fab' }, {}, 'ok', '≤ 3 mm (0.12 in)'],
  ['a20.edge', { depth: '3.1', edge: 'fab' }, {}, 'nok'],
  ['a20.edge', { depth: '1', len: '40' }, { t: '100', killed: 'k150p' }, 'manual', undefined, 'Thickness ≤ 150 mm: select "killed ≤ 150 mm" in the context.'],
  ['a20.edge', { depth: '1', len: '40' }, { t: '50.8', killed: 'semi' }, 'manual'],
  ['a20.edge', { depth: '1', len: '40' }, { t: '50.8', killed: 'semi', unit: 'in' }, 'ok'],
  ['a6.grind', { depth: '1.1' }, { ...A6, t: '9.9', product: 'shape' }, 'nok', '≤ 1 mm (0.039 in)'],
  ['a6.grind', { depth: '2' }, { ...A6, t: '50', product: 'shape' }, 'ok'],
  ['a6.grind', { rem: '18.6' }, { ...A6, t: '20', ordered: 'wt' }, 'ok', 'reduction ≤ 1.4 mm (lesser of 7 % × t; 3 mm) → ≥ 18.6 mm', 'Reduction 1.4 mm'],
  ['a6.grind', { rem: '18.6' }, { ...A6, t: '20' }, 'nok', '≥ 19.7 mm (t − 0.3)'],
  ['a6.repair', { done: 'yes', area: '1,5', red: '6', edge: '10' }, { ...A6, t: '20' }, 'ok', undefined, 'reduction ≤ 30 % × t'],
  ['a6.repair', { done: 'yes', area: '1,5', red: '6', a131: 'yes' }, { ...A6, t: '20' }, 'nok', undefined, 'Out of limit: reduction'],
  ['a6.repair', { done: 'yes', edge: '9', tbase: '8' }, { ...A6, t: '20', product: 'shape' }, 'nok', undefined, 'Out of limit: toe'],
  ['a6.weight', { mass: '97,5', theo: '100' }, { ...A6, product: 'shape' }, 'ok', '±2.5 %', 'Deviation −2.5 %'],
  ['a6.weight', { mass: '102.6', theo: '100' }, { ...A6, product: 'shape' }, 'nok', '±2.5 %', 'Deviation +2.6 %'],
  ['a6.weight', {}, A6, 'na'],
  ['a6.dims', {}, A6, 'na'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  // Values go in as typed, including a decimal comma: '97,5' against '100' is a deviation of −2.5
  // %, exactly on the limit and therefore 'ok'.
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row may leave out the limit or the detail, or put undefined to skip the limit and still test
  // the detail. Only the English half of a text is compared.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});

// No values are entered, so most outcomes say little; what counts is whether a check answers 'na'.
test('only the checks of the chosen specification apply', () => {
  // Reduces the applicable checks to the part of their id before the dot, which names the group
  // they belong to.
  const own = (spec: string) =>
    ASTM_A20_A6.checks.filter(({ id }) => judge(id, {}, { spec }).verdict !== 'na').map(({ id }) => id.split('.')[0]);
  // Sets ignore how many checks a group has, so adding one to a group does not break this. The
  // general group must appear under both specifications.
  expect(new Set(own('a20'))).toEqual(new Set(['a20', 'gen']));
  expect(new Set(own('a6'))).toEqual(new Set(['a6', 'gen']));
});

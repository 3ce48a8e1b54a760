/*
 * Checks the conversions of hardness, units and inch fractions against tables of expected values.
 * Hardness goes in by one scale and is compared in all the others at once, with gaps where a scale
 * doesn't reach. Units are looked up by group and id before they are converted, and inches are
 * tried both as written and as read. Values outside the tables and unreadable texts must give
 * undefined or NaN, not a guess.
 */
import { expect, test } from 'vitest';
import { convertHardness, type HardnessScale } from './hardness.ts';
import { mmToFraction, parseFraction } from './inchFraction.ts';
import { convertUnit, unitGroup, unitIn } from './units.ts';

const _ = undefined;

// biome-ignore format: a table is read by columns
test.each<[scale: HardnessScale, value: number, HV: number, HBW?: number, HRC?: number, HRB?: number, rm?: number]>([
  ['HV',  248, 248, 237, 22,   _,    818.4],
  ['HV',  107, 107, 107, _,    60,   353.1],
  ['HV',  900, 900, _,   67,   _,    2970],
  ['HV',  940, 940, _,   68,   _,    3102],
  ['HV',  240, 240, 240, 20.4, 100,  792],
  ['HRC', 20,  238, 226, 20,   99.7, 785.4],
  ['HRC', 30,  302, 286, 30,   _,    996.6],
  // The two tables meet here, and their columns for Brinell cross.
  ['HBW', 230, 238, 226, 20,   99.7, 785.4],
])('%s %d in the other scales', (scale, value, ...shown) => {
  // Without a result every scale is undefined, so the row fails on its HV instead of throwing.
  const { HV, HBW, HRC, HRB, rm } = convertHardness(scale, value) ?? {};
  // A gap in the row stays undefined and must be matched by undefined. Numbers may differ by less
  // than 0.05.
  expect([HV, HBW, HRC, HRB, rm]).toEqual(shown.map((number) => number && expect.closeTo(number, 1)));
});

test('a hardness outside the table has no other', () => {
  // Values just beyond either end of each scale: HV runs from 107 to 940, so 106.9 and 940.1 must
  // fail.
  const outside = { HV: [106.9, 940.1, Number.NaN], HRC: [19.5, 68.5], HRB: [59, 101], HBW: [100, 740] };
  for (const [scale, values] of Object.entries(outside))
    for (const value of values) expect(convertHardness(scale as HardnessScale, value)).toBeUndefined();
});

// biome-ignore format: a table is read by columns
test.each<[group: string, value: number, from: string, to: string, converted: number]>([
  ['length',      12.7, 'mm',   'in',    0.5],
  ['length',      12.7, 'mm',   'ft',    0.0417],
  ['pressure',    10,   'bar',  'psi',   145.0377],
  ['pressure',    10,   'bar',  'kgcm2', 10.1972],
  ['temperature', 100,  'C',    'F',     212],
  ['temperature', 100,  'C',    'K',     373.15],
  ['temperature', -40,  'F',    'C',     -40],
  ['temperature', 0,    'K',    'F',     -459.67],
  ['heat',        1.5,  'kJmm', 'kJin',  38.1],
  ['flow',        30,   'CFH',  'Lmin',  14.1584],
])('%s: %d %s in %s', (name, value, from, to, converted) => {
  const group = unitGroup(name);
  expect(convertUnit(value, unitIn(group, from), unitIn(group, to))).toBeCloseTo(converted, 4);
});

// biome-ignore format: a table is read by columns
test('inches are written and read as on a rule', () => {
  // 30 mm is 18.9 sixteenths, so 19, written 1 3/16. −0.5 mm rounds to 0 parts and must lose its
  // minus.
  const written = { '25.4': '1″', '30': '1 3/16″', '100': '3 15/16″', '38.1': '1 1/2″', '0': '0″', '-12.7': '-1/2″', '-0.5': '0″' };
  for (const [mm, text] of Object.entries(written)) expect(mmToFraction(Number(mm))).toBe(text);

  const read = { '1 1/2': 1.5, '1-1/2': 1.5, '1,5″': 1.5, ' 1  3/16" ': 1.1875, '3/16': 0.1875, '-1.5': -1.5 };
  for (const [text, inches] of Object.entries(read)) expect(parseFraction(text)).toBe(inches);
  for (const text of ['1/0', '1 1/0', '-1/2', 'abc', '']) expect(parseFraction(text)).toBeNaN();
});

/*
 * Checks that evalLimit turns a row of the ISO 5817 table and a quality level into the right text,
 * and that judge accepts or rejects measured values by the resulting limit. The first test covers
 * limits with a bound and bans, the second the cases in which only a formula or a description is
 * left.
 */
import { expect, test } from 'vitest';
import { evalLimit, ISO5817_IMPERFECTIONS, type Level } from './iso5817.ts';
import { judge } from './limit.ts';

/**
 * The thickness is above 3 mm, so formulas yield numbers. With b = 16, 502 at level B gives 1 +
 * 1.6 = 2.6, while 504 at level D would give 17 and is cut to 5.
 */
const DIMENSIONS = { t: 10, b: 16, a: 5, s: 10 };
const imperfection = (ref: string) =>
  ISO5817_IMPERFECTIONS.find((one) => one.ref === ref) as (typeof ISO5817_IMPERFECTIONS)[0];

// biome-ignore format: a table is read by columns
test.each<[ref: string, level: Level, limit: string, accepted: number[], rejected: number[]]>([
  ['5011/5012', 'B', '≤ 0,5 mm (0,05·t, maks 0,5)',                        [],         []],
  ['5011/5012', 'C', '≤ 0,5 mm (0,1·t, maks 0,5)',                         [0.4, 0.5], [0.6]],
  ['5011/5012', 'D', '≤ 1 mm (0,2·t, maks 1)',                             [],         []],
  ['502',       'B', '≤ 2,6 mm (1 + 0,1·b, maks 5)',                       [2.6],      [2.61]],
  ['504',       'D', '≤ 5 mm (1 + 1·b, maks 5)',                           [5],        [5.1]],
  ['512',       'B', '≤ 2,25 mm (1,5 + 0,15·a)',                           [2.25],     [2.26]],
  ['5213',      'C', '≤ 0,8 mm (0,3 + 0,1·a, maks 1) — yalnız kısa kusur', [0.8],      [0.81]],
  ['5214',      'D', 'Sınırsız',                                           [0, 1000],  []],
  ['100',       'C', 'İzin verilmez',                                      [0],        [0.1]],
])('%s at level %s: %s', (ref, level, text, accepted, rejected) => {
  const limit = evalLimit(imperfection(ref), level, DIMENSIONS);
  expect(limit.text.tr).toBe(text);
  expect(accepted.map((measured) => judge(limit, measured))).toEqual(accepted.map(() => 'accept'));
  expect(rejected.map((measured) => judge(limit, measured))).toEqual(rejected.map(() => 'reject'));
});

test('what has no number is left to the eye, also a limit whose dimension is missing or a thin plate', () => {
  const undercut = (t: number) => evalLimit(imperfection('5011/5012'), 'C', { ...DIMENSIONS, t });
  // Three ways to have no bound: a cell that is plain text, a missing thickness, and a thickness
  // of exactly 3, which still counts as thin.
  const limits = [evalLimit(imperfection('505'), 'C', DIMENSIONS), undercut(Number.NaN), undercut(3)];
  const formula = 'h ≤ 0.1·t, max 0.5';
  expect(limits.map(({ text }) => text.en)).toEqual(['α ≥ 110°', formula, `${formula} — t > 3 mm only`]);
  expect(limits.map((limit) => judge(limit, 0.1))).toEqual(['manual', 'manual', 'manual']);
});

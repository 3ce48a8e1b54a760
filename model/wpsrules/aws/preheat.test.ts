import { expect, test } from 'vitest';
import { awsPreheat } from './preheat.ts';
import { awsCategoryGuess, isLowHydrogenSmaw } from './steelCategory.ts';

test.each([
  ['B', 20, 0, 32],
  ['B', 20.5, 10, 50],
  ['C', 70, 150, 300],
  ['D', 100, 0, 32],
  ['E', 25, 10, 50],
  ['E', 26, 50, 120],
  ['F', 65, 0, 32],
  ['G', 40, 65, 150],
])('category %s, %d mm: %d °C, %d °F', (category, thickness, minC, minF) => {
  expect(awsPreheat(category, thickness)).toMatchObject({ minC, minF });
});

test('inches have limits of their own, and what the table leaves out has no preheat', () => {
  expect([0.124, 0.125, 0.75, 0.76].map((T) => awsPreheat('B', T, true)?.minC)).toEqual([undefined, 0, 0, 10]);
  expect([awsPreheat('A', 2.9), awsPreheat('A', Number.NaN), awsPreheat('H', 20)]).toEqual([null, null, null]);
});

test('the citation names category, thickness and result', () => {
  expect(awsPreheat('B', 25)?.citation().detail.en).toBe(
    'Table 5.11 · Category B (SMAW with low-hydrogen electrodes, SAW, GMAW, FCAW), row "over 3/4 in (20 mm) thru 1-1/2 in (38 mm) incl.". Minimum preheat and interpass temperature for a thickest part of 25 mm is 50 °F (10 °C). When welding base metals of different categories, see 5.7.2.',
  );
  expect(awsPreheat('D', 12.5)?.citation().detail.tr).toMatch(
    /"1\/8 in \(3 mm\) üstü tüm kalınlıklar" satırı\. En kalın parça 12,5 mm için .* 0 °C \(32 °F\)\. Esas metal 0 °C altındaysa .*\(dipnot a\)\. Farklı/,
  );
});

test.each([
  ['ASTM A572 Gr.65', '', '', 'C'],
  ['A709 HPS 70W', '', '', 'C'],
  ['a572 gr 50', '', '', 'B'],
  ['A992', '', '', 'B'],
  ['A709 GR 50W', '', '', 'B'],
  ['A36', 'SMAW', 'E7018', 'B'],
  ['A36', '111', 'E6013', 'A'],
  ['A36', 'SMAW', '', null],
  ['SA516 Gr.70', '135', '', 'B'],
  ['A36', '311', '', null],
  ['A709 GRADE 36', 'SAW', '', 'B'],
  ['API 5L X42', 'SMAW', 'E6010', 'A'],
  ['A572', '135', '', null],
  ['A5160', '135', '', null],
  ['S355J2', '135', '', null],
])('%s with "%s" and "%s" is category %s', (designation, process, filler, category) => {
  expect(awsCategoryGuess(designation, process, filler)).toBe(category);
});

test.each([
  ['E11018-M', true],
  ['AWS A5.1: e 7018 3.25 mm', true],
  ['E6013', false],
  ['E308L-16', null],
  ['ER70S-6', null],
])('low hydrogen: %s, %s', (filler, expected) => {
  expect(isLowHydrogenSmaw(filler)).toBe(expected);
});

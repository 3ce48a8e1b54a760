/*
 * Pins down how typed texts become numbers, and lists of numbers, for the different measures. A
 * row maps texts to expected results, undefined standing for a refusal. The measure decides
 * between thousands and decimals: 12,700 is 12.7 as a fine one, while 1,200 is 1200 as a plate.
 */
import { expect, test } from 'vitest';
import { type Measure, readList, readNumber } from './typedNumbers.ts';

// biome-ignore format: one line is one measure
test.each<[Measure, Record<string, number | undefined>]>([
  ['fine',     { '12,5': 12.5, '9.525': 9.525, '12,700': 12.7, '-1,5': -1.5, '8 mm': 8, '': 0, '1O': undefined, '1.000,5': undefined, '12 10 8': undefined }],
  ['count',    { '1.200': 1200, '12': 12, '12 m': undefined }],
  ['neck',     { '168.275': 168.275, '1.200': 1200, '0.610': undefined }],
  ['plate',    { '1.200': 1200, '1,200': 1200, '9 500,5': 9500.5, '2400 2400': undefined, '609.6': 609.6, '219.100': undefined, '0.900': undefined, '1.2000': undefined }],
  ['length',   { '24.000': 24_000, '24.000,5': 24_000.5, '24,000.5': 24_000.5, '-1.200': -1200, '18,000 mm': 18_000, '18,3 m': 18_300, '1.200 m': 1200, '24.000.5': undefined, '609.600': undefined, m: undefined }],
  ['capacity', { '3.000': 3000, '3,000 m³': 3000, '120.000': 120_000, '12,5 m3': 12.5, '3000 m': undefined }],
])('typed as %s', (measure, cases) => {
  // The keys are read again and compared as one object, so a failure shows the wrong texts of a
  // measure together. With a factor other than 1 the thousands are skipped: 1.200 m is 1.2 times
  // 1000.
  expect(Object.fromEntries(Object.keys(cases).map((text) => [text, readNumber(text, measure)]))).toEqual(cases);
});

// biome-ignore format: one line is one measure
test.each<[Measure, Record<string, number[] | undefined>]>([
  ['plate', {
    '10.000 9.500': [10_000, 9500], '10,000 9,500': [10_000, 9500], '10,000, 9,500': [10_000, 9500], '10.000;9.500,5': [10_000, 9500.5],
    '10000,9500 9000,': [10_000, 9500, 9000], '900,800': [900, 800], '2,5': [2, 5], '': [], '0 9000': [9000],
    '10,000,9,500': undefined, '9500,5 9000': undefined, '10000, 9S00': undefined,
  }],
  ['fine', { '9.525 12': [9.525, 12], '8,10,12': [8, 10, 12], '9,5; 12': undefined, '9,525': undefined }],
])('a list typed as %s', (measure, cases) => {
  // In 9500,5 9000 the blank already parts numbers, so the comma could be a decimal one and the
  // list is refused; 2,5 alone gives 2 and 5.
  expect(Object.fromEntries(Object.keys(cases).map((text) => [text, readList(text, measure)]))).toEqual(cases);
});

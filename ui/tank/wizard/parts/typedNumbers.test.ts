import { expect, test } from 'vitest';
import { isList, numberOrZero, parseList, parseLong } from './typedNumbers.ts';

test.each([
  ['2 400', 2400],
  ['12,5', 12.5],
  ['', 0],
  ['1.000,5', undefined],
  ['1O000', undefined],
])('"%s" is %s', (text, value) => expect(numberOrZero(text)).toBe(value));

test.each([
  ['24.000', 24_000],
  ['24,000', 24_000],
  ['12 000,5', 12_000.5],
  ['24.000,5', 24_000.5],
  ['1,234,000.25 mm', 1_234_000.25],
  ['24.000.5', undefined],
  ['609.6', 609.6],
  ['1.2000', 1.2],
  ['18,000 mm', 18_000],
  ['18,3 m', 18_300],
  ['m', undefined],
])('a tank of "%s" is %s mm wide', (text, value) => expect(parseLong(text)).toBe(value));

test('lengths are parted by commas, semicolons and blanks', () => {
  expect(parseList('10000; 9500 9000')).toEqual([10000, 9500, 9000]);
  expect(parseList('2,5')).toEqual([2, 5]);
  expect(isList('10000, 9S00')).toBe(false);
  expect([parseList('10.000 9.500', parseLong), parseList('9.525 12')]).toEqual([
    [10_000, 9500],
    [9.525, 12],
  ]);
});

import { expect, test } from 'vitest';
import { formatInch, formatInchFraction, formatLength, lengthToInput, parseLength } from './lengths.ts';

// biome-ignore format: a table is read by columns
test.each([
  [25.4,   'inFrac', 16, '1″'],
  [25.4,   'in',     16, '1″'],
  [3.175,  'inFrac', 16, '1/8″'],
  [79.375, 'inFrac', 32, '3 1/8″'],
  [-38.1,  'inFrac', 16, '-1 1/2″'],
  [12.345, 'mm',     16, '12.35'],
  [-0.001, 'mm',     16, '0'],
] as const)('%d mm shown in %s/%d is %s', (mm, units, den, text) => {
  expect(formatLength(mm, units, den)).toBe(text);
});

test('fractions carry into the whole inch, and a tiny value keeps its decimals', () => {
  const written = [0.999, 0.001, -0.001, 0, Number.NaN].map((inch) => formatInchFraction(inch));
  expect(written).toEqual(['1″', '0.001″', '-0.001″', '0″', '']);
  expect([0.0625, 0.125, 1.5, 1.999].map((inch) => formatInch(inch))).toEqual(['1/16″', '1/8″', '1-1/2″', '2″']);
});

test('an input field offers a fraction only where it is one', () => {
  expect([6.35, 6.4, 38.1, 0].map((mm) => lengthToInput(mm, 'inFrac'))).toEqual(['1/4', '0.252', '1 1/2', '0']);
  expect(lengthToInput(6.35, 'in')).toBe('0.25');
});

// biome-ignore format: a table is read by columns
test.each([
  ['1 1/2"',   'mm',     38.1],
  ['1-1/2',    'in',     38.1],
  ['1 - 1 / 2″', 'mm',   38.1],
  ['3/8',      'inFrac', 9.525],
  ['12,5 mm',  'in',     12.5],
  [' 2IN ',    'mm',     50.8],
  ['.5',       'mm',     0.5],
  ['1/0',      'in',     null],
  ['-5',       'mm',     null],
  ['5.',       'mm',     null],
  ['1e3',      'mm',     null],
  ['1,2,3',    'mm',     null],
  ['mm',       'mm',     null],
  ['',         'mm',     null],
] as const)('typed %j in a drawing in %s is %s mm', (text, units, mm) => {
  expect(parseLength(text, units)).toBe(mm);
});

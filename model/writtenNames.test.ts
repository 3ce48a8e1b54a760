import { expect, test } from 'vitest';
import { withNumber, withNumberInWords } from './writtenNames.ts';

test.each([
  ['WPS-1', 'WPS-01'],
  ['wps-1 Rev.2', 'WPS-01 Rev.2'],
  ['WPS-2/WPS-1, WPS-1', 'WPS-2/WPS-01, WPS-01'],
  ['WPS-10', 'WPS-10'],
  ['pWPS-1', 'pWPS-1'],
  ['WPS-1-A', 'WPS-1-A'],
  ['WPS-1/2027', 'WPS-1/2027'],
  ['X-WPS-1', 'X-WPS-1'],
])('in "%s" a number is written anew only where it stands whole', (text, expected) => {
  expect(withNumber(text, 'WPS-1', 'WPS-01')).toBe(expected);
});

test('what may mean something else stays', () => {
  expect(withNumber('-', '-', 'WPS-1')).toBe('-');
  expect(withNumberInWords('12 mm, W12', '12', '15')).toBe('12 mm, W12');
  expect(withNumberInWords('12 mm, W12', 'W12', 'W15')).toBe('12 mm, W15');
});

test('a number may hold signs of any kind', () => {
  expect(withNumber('A+B (1) + C', 'B (1)', '$&')).toBe('A+$& + C');
});

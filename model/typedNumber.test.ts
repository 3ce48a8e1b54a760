import { expect, test } from 'vitest';
import { withoutUnit } from './typedNumber.ts';

test.each([
  ['12 mm', 'mm', '12'],
  ['12,5°', '°', '12,5'],
  ['12 in', 'mm', '12 in'],
  ['1 3/4"', 'in', '1 3/4'],
  ['0.5 in', 'in', '0.5'],
  ['12', undefined, '12'],
])('"%s" in a box for %s is %s', (text, unit, number) => expect(withoutUnit(text, unit)).toBe(number));

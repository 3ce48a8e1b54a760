import { expect, test } from 'vitest';
import { firstNumber, isValidSizeInput, numbersIn, parseRange, scaleNumbersInText } from './typedNumbers.ts';

test.each([
  ['a decimal comma', ' 12,5 ', { min: 12.5, max: 12.5 }],
  ['ends in any order and any dash', '12,5 – 10', { min: 10, max: 12.5 }],
  ['a hyphen is no minus', '130-150', { min: 130, max: 150 }],
  ['no sign', '-5', null],
  ['no exponent', '1e3', null],
  ['no unit', '5 mm', null],
  ['no open range', '5-', null],
  ['no half number', '.5', null],
  ['nothing', '', null],
])('a range: %s', (_, text, range) => {
  expect(parseRange(text)).toEqual(range);
});

test.each([
  ['min. 1,5-3 mm (köşe 10)', 'min. 38.1-76.2 mm (köşe 254)'],
  ['≥4', '≥101.6'],
])('scaling keeps the words around the numbers: %s', (text, scaled) => {
  expect(scaleNumbersInText(text, 25.4, 2)).toBe(scaled);
});

test('only a dash before the first number is a minus sign', () => {
  expect(firstNumber('100-150 °C')).toBe(100);
  expect(firstNumber('en az -20 °C')).toBe(-20);
  expect(numbersIn('580-620 °C')).toEqual([580, 620]);
});

test.each(['', '5', '4-6', '≥3', ' <= 4,5 '])('"%s" is a weld size', (text) => {
  expect(isValidSizeInput(text)).toBe(true);
});
test.each(['5/16', '1 1/8', '1/4-5/16', '≥ 3/16'])('"%s" is a weld size in inches only', (text) => {
  expect([isValidSizeInput(text, 'inFrac'), isValidSizeInput(text)]).toEqual([true, false]);
});
test.each(['a5', '5 mm', '= 5', '>'])('"%s" is no weld size', (text) => {
  expect(isValidSizeInput(text)).toBe(false);
});

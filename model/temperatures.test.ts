import { expect, test } from 'vitest';
import { HUNDRED_F, tempDeltaText, tempFromInput, tempText, tempToInput } from './temperatures.ts';

test.each([
  ['100-150', '212-302', '100-150'],
  ['100 - 150', '212 - 302', '100 - 150'],
  ['100 150', '212 302', '100 150'],
  ['min. 20, max. 37,8', 'min. 68, max. 100', 'min. 20, max. 37.8'],
  ['1,5', '35', '1.7'],
  ['-20', '-4', '-20'],
  [undefined, '', ''],
])('%s °C are %s °F in the field, and come back', (celsius, fahrenheit, back) => {
  expect(tempToInput(celsius, 'inFrac')).toBe(fahrenheit);
  expect(tempFromInput(fahrenheit, 'in')).toBe(back);
  expect(tempToInput(celsius, 'mm')).toBe(celsius ?? '');
});

test('temperatures and their differences in words', () => {
  expect([tempText(37.75, false), tempText(37.75, false, 'en'), tempText(100, true)]).toEqual([
    '37,8 °C',
    '37.8 °C',
    '212 °F',
  ]);
  expect([50, HUNDRED_F].map((celsius) => tempDeltaText(celsius, true))).toEqual(['90 °F', '100 °F']);
});

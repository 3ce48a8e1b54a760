import { expect, test } from 'vitest';
import { normalizePolarity, processInfo, toAws } from './processes.ts';

test.each([
  [' 135 ', '135'],
  ['1351', '135'],
  ['151', '15'],
  ['mag', '135'],
  ['FCAW', '136'],
  ['FCAW-S', '114'],
  ['GMAW-P', '131'],
  ['SMAW', '111'],
  ['13', undefined],
  ['132', undefined],
  ['TIG 141', undefined],
  ['', undefined],
])('the process "%s" is %s', (label, iso) => {
  expect(processInfo(label)?.iso).toBe(iso);
});
test('an unknown process keeps its name', () => {
  expect(toAws(' Lazer ')).toBe(' Lazer ');
});

test.each([
  ['dcen', 'DC−'],
  ['DC -', 'DC−'],
  ['DC−', 'DC−'],
  ['EP', 'DC+'],
  ['reverse', 'DC+'],
  ['DC+ (pulsed)', 'pulsed'],
  ['Darbeli', 'pulsed'],
  ['AC (pulsed)', 'AC'],
  ['X', null],
  [' ', null],
])('the polarity "%s" is %s', (text, polarity) => {
  expect(normalizePolarity(text)).toBe(polarity);
});

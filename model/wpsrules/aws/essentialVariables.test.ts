import { expect, test } from 'vitest';
import {
  awsEssentialLimits,
  awsT66Detail,
  deviationPct,
  diameterChangeViolation,
  rangeCoverable,
} from './essentialVariables.ts';

test.each([
  ['114', 'FCAW'],
  ['136', 'FCAW'],
  ['138', 'GMAW'],
  ['gmaw-p', 'GMAW'],
  ['tig', 'GTAW'],
  ['121', 'SAW'],
  ['SAWX', undefined],
  ['PAW', undefined],
  ['', undefined],
])('process "%s" has the column %s', (text, process) => {
  expect(awsEssentialLimits(text)?.process).toBe(process);
});

test.each([
  ['SMAW', 3.2, 4, null],
  ['SMAW', 3.2, 4.8, 'increase'],
  ['SMAW', 4, 2.5, null],
  ['GMAW', 1.2, 1, 'decrease'],
  ['FCAW', 1.2, 1, null],
  ['SAW', 3.2, 4, 'increase'],
  ['GTAW', 2.4, 4, null],
  ['GTAW', 2.4, 4.1, 'increase'],
  ['PAW', 1, 5, null],
  ['GMAW', undefined, 1, null],
])('%s with %s mm on the PQR and %s mm on the WPS: %s', (process, pqr, wps, violation) => {
  expect(diameterChangeViolation(process, pqr, wps)).toBe(violation);
});

test('a diameter in inches is compared in mm', () => {
  expect(diameterChangeViolation('SMAW', 1 / 8, 5 / 32, true)).toBeNull();
  expect(diameterChangeViolation('SMAW', 1 / 8, 3 / 16, true)).toBe('increase');
  expect(diameterChangeViolation('GMAW', 1 / 16, 0.0626, true)).toBeNull(); // rounded
});

test('deviation and spread in percent', () => {
  expect([deviationPct(200, 220), deviationPct(200, 180), deviationPct(0, 5), deviationPct(5, Number.NaN)]).toEqual([
    10,
    10,
    null,
    null,
  ]);
  expect([rangeCoverable(180, 220, 10), rangeCoverable(180, 221, 10), rangeCoverable(0, 9, 10)]).toEqual([
    true,
    false,
    true,
  ]);
});

test('the citations name the column and the item', () => {
  expect(awsEssentialLimits('GTAW')?.citation().detail.en).toBe(
    'Table 6.6 · gas tungsten arc (GTAW) column. Permitted change: amperage ±25 %; travel speed ±50 %; filler diameter may change by at most 1/16 in (1.6 mm); gas flow +50 % / −20 % at most; preheat may decrease by at most 100 °F (55 °C).',
  );
  expect(awsT66Detail('SAW', '(9)', { tr: 'Artış', en: 'Increase' }).detail.tr).toBe(
    'Tablo 6.6 · tozaltı (SAW) sütunu, madde (9). Artış.',
  );
});

import { expect, test } from 'vitest';
import { heatInputRange, measuredArcEnergy, pointHeat } from './arcEnergy.ts';
import { formatHeat, heatInput } from './heatInput.ts';
import type { Regime } from './wps.ts';
import { newWpsRow, type WpsRow } from './wpsRows.ts';

const MAG: Partial<WpsRow> = { process: '135', current: '200', voltage: '25', travel: '30' };

// biome-ignore format: a table is read by columns
test.each<[string, Partial<WpsRow>, Regime, boolean, string]>([
  ['the process gives k under ISO',        {},                                       'ISO',  false, '0.80'],
  ['other regimes know no k',              { efficiency: '0,7' },                    'ASME', false, '1.00'],
  ['a range of k serves both ends',        { efficiency: '0.7-0.9' },                'ISO',  false, '0.70–0.90'],
  ['slow travel heats more',               { travel: '25-50' },                      'ISO',  false, '0.48–0.96'],
  ['inch drawings type in/min',            { travel: '12' },                         'ISO',  true,  '20.00'],
  ['a measured energy wins',               { lengthMm: '200', arcEnergyJ: '160000' }, 'ASME', false, '0.80'],
  ['measured power and time',              { lengthMm: '200', arcPowerW: '5000', timeSec: '32' }, 'ASME', false, '0.80'],
  ['the measured length is always mm',     { lengthMm: '254', arcEnergyJ: '160000' }, 'ASME', true,  '16.00'],
  ['power without time is no measurement', { lengthMm: '200', arcPowerW: '5000' },   'ASME', false, '1.00'],
  ['no travel, no heat input',             { travel: '0-30' },                       'ISO',  false, ''],
  ['halves go up',                         { process: '141', current: '100', voltage: '11', travel: '8' }, 'ISO', false, '0.50'],
  ['unreadable',                           { current: '~200' },                      'ISO',  false, ''],
])('heat input of a row: %s', (_, patch, regime, imperial, text) => {
  expect(formatHeat(heatInput(newWpsRow({ ...MAG, ...patch }), imperial, regime))).toBe(text);
});

test('the rules read a row with the lower k at both ends', () => {
  const range = heatInputRange('ISO', '135', '200', '25', '30', '0.7-0.9');
  expect(range?.min).toBeCloseTo(0.7);
  expect(range?.max).toBeCloseTo(0.7);
  expect(range?.k).toBe(0.7);
});

test('one operating point', () => {
  expect(pointHeat('ISO', '141', 10, 100, 60)).toEqual({ value: 0.6, k: 0.6, unit: 'kJ/mm' });
  expect(pointHeat('ISO', '141', 10, 100, 0)).toBeNull();
  expect(measuredArcEnergy({ energyJ: 1000 })).toBeNull();
});

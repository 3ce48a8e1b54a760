import { expect, test } from 'vitest';
import { emptyPqrRef, emptyPwht, emptyThermal } from './emptySections.ts';
import { pqrVariablesFromWps, thermalFromWps } from './pqrFromWps.ts';
import { defaultWps, newWpsMaterial } from './wps.ts';
import { newWpsRow } from './wpsRows.ts';

const pwht = { ...emptyPwht(), required: 'yes' as const, temp: '580-620', time: '60' };

test('the thermal conditions prefer the tested values', () => {
  expect(thermalFromWps(defaultWps())).toBeUndefined();
  const thermal = { ...emptyThermal(), preheatMin: '80-100 °C', interpassMax: '250' };
  const pqrRef = { ...emptyPqrRef(), interpass: '200' };
  expect(thermalFromWps({ ...defaultWps(), thermal, pqrRef, pwht })).toStrictEqual({
    preheatMin: 80,
    interpassMax: 200,
    pwht: { applied: true, temperature: 600, holdingMin: 60 },
  });
});

test('a qualification starts from what the procedure says', () => {
  const rows = [
    newWpsRow({ process: '135', polarity: 'DC+', current: '200', voltage: '25', travel: '30', preheat: '100-120' }),
    newWpsRow({ process: '135', polarity: 'DC+ (pulsed)', preheat: '80', interpass: '200-300' }),
  ];
  const materials = [newWpsMaterial({ group: '8.1' }), newWpsMaterial({ group: '1.2', thickness: '12' })];
  expect(pqrVariablesFromWps({ ...defaultWps(), rows, materials, pwht }, false)).toEqual({
    ...emptyPqrRef(),
    process: '135',
    polarity: 'DC+ / DC+ (pulsed)',
    currentType: 'DC (pulsed)',
    heatInputMin: '0.80',
    heatInputMax: '0.80',
    preheat: '80',
    interpass: '300',
    pwht: '580-620 °C, 60 min',
    pNo: '1.2',
    group: '1.2',
    thickness: '12',
  });
});

import { expect, test } from 'vitest';
import { emptyPqrRef, emptyPwht, emptyThermal } from './emptySections.ts';
import { pqrVariablesFromWps, thermalFromWps } from './pqrFromWps.ts';
import { defaultWps, newWpsMaterial } from './wps.ts';
import { newWpsRow } from './wpsRows.ts';

const pwht = { ...emptyPwht(), required: 'yes' as const, temp: '580-620', time: '60' };

test('the thermal conditions prefer the tested values', () => {
  expect(thermalFromWps(defaultWps())).toBeUndefined();
  const thermal = { ...emptyThermal(), preheatMin: '80-100 °C', interpassMax: '250' };
  const pqrRef = { ...emptyPqrRef(), interpass: '150-200 °C' };
  expect(thermalFromWps({ ...defaultWps(), thermal, pqrRef, pwht })).toStrictEqual({
    preheatMin: 80,
    interpassMax: 200,
    pwht: { applied: true, temperature: 600, holdingMin: 60 },
  });
});

test('a qualification starts from what the procedure says', () => {
  const rows = [
    newWpsRow({ process: '135', polarity: 'DC+', current: '200', voltage: '25', travel: '30', preheat: '100-120' }),
    newWpsRow({ process: '135', polarity: 'DC+ (pulsed)', preheat: '79.4', interpass: '200-300.4' }), // from 175 and 572.7 °F
  ];
  const materials = ['8.1', '', '1.2'].map((group, at) => newWpsMaterial({ group, thickness: at === 2 ? '12' : '' }));
  expect(pqrVariablesFromWps({ ...defaultWps(), rows, materials, pwht }, false)).toEqual({
    ...emptyPqrRef(),
    process: '135',
    polarity: 'DC+ / DC+ (pulsed)',
    currentType: 'DC (pulsed)',
    heatInputMin: '0.80',
    heatInputMax: '0.80',
    preheat: '79.4',
    interpass: '300.4',
    pwht: '580-620 °C, 60 min',
    pNo: '8.1 / 1.2',
    group: '8.1 / 1.2',
    thickness: '12',
    heatBasis: { regime: 'ISO' },
  });
});

test('the heat input is written under the rules of the drawing, one material as one group, and unequal parts with both thicknesses', () => {
  const rows = [newWpsRow({ process: '135', current: '200', voltage: '25', travel: '30' })];
  const materials = ['P1', 'P1', 'P8'].map((group, at) =>
    newWpsMaterial({ group, thickness: ['1/2', '2', '0.5'][at] }),
  );
  const variables = pqrVariablesFromWps({ ...defaultWps(), rows, materials }, false, 'ASME');
  expect(variables).toMatchObject({ heatInputMax: '1.00', group: 'P1', thickness: '1/2 / 2' });
});

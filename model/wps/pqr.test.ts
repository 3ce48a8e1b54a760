import { expect, test } from 'vitest';
import { defaultPqr, newImpact, newTensile, normalizePqr } from './pqr.ts';
import { hardnessMax, impactAverage, tensileArea, tensileRm } from './pqrResults.ts';

test('what is no record is no qualification', () => {
  expect(normalizePqr([])).toBeUndefined();
  expect(normalizePqr(null)).toBeUndefined();
});

test('a stored record is read member by member', () => {
  const pqr = normalizePqr({
    number: 7,
    result: 'PASS',
    unknown: 1,
    variables: { process: '135', thickness: 10 },
    bend: [{ id: 'b1', angle: null, result: 'fail', extra: 1 }, 'broken', { mandrel: 40 }],
    macro: { result: 'pass' },
    ndt: 'VT',
  });
  expect(pqr).toStrictEqual({
    ...defaultPqr(),
    number: '7',
    variables: { ...defaultPqr().variables, process: '135', thickness: '10' },
    bend: [
      { id: 'b1', specimen: '', type: '', mandrel: '', angle: '', result: 'fail', note: '' },
      { id: expect.any(String), specimen: '', type: '', mandrel: '40', angle: '180', result: null, note: '' },
    ],
    macro: { result: 'pass', note: '' },
  });
});

test('the strength follows from load and section unless it was typed', () => {
  const row = newTensile({ width: '20', thickness: '10,0', area: '0', maxLoad: '98' });
  expect([tensileArea(row), tensileRm(row)]).toEqual([200, 490]);
  expect(tensileRm({ ...row, rm: '505' })).toBe(505);
  expect(tensileRm(newTensile({ maxLoad: '98' }))).toBeNull();
});

test('the mean of the energies that were measured', () => {
  expect(impactAverage(newImpact({ e1: '40', e3: '50' }))).toBe(45);
  expect(impactAverage(newImpact())).toBeNull();
});

test.each([
  ['146, 150; 152', 152],
  ['146,352;150', 352], // a comma without a blank parts readings
  ['187,5 - 190', 190],
  ['', null],
])('the highest hardness of "%s"', (text, max) => {
  expect(hardnessMax(text)).toBe(max);
});

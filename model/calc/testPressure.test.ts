/*
 * Checks test pressure, factor, applied stress ratio and note for every code, with the stresses in
 * the order test, then design.
 */
import { expect, test } from 'vitest';
import { pressureCode, testPressure } from './testPressure.ts';

// biome-ignore format: a table is read by columns
test.each<[code: string, design: number, stresses: [number?, number?], test: number, factor: number, ratio: number, note?: string]>([
  ['B31.3-hydro',   10, [],         15,    1.5,  1],
  ['B31.3-hydro',   10, [138, 120], 17.25, 1.5,  1.15],
  ['B31.3-hydro',   10, [100, 200], 15,    1.5,  1,   'ST/S < 1: minimum 1.5·P applies (345.4.2(a)).'],
  ['B31.3-hydro',   10, [138],      15,    1.5,  1],
  ['B31.3-pneu',    10, [138, 120], 11,    1.1,  1],
  ['VIII-hydro',    10, [100, 200], 6.5,   1.3,  0.5],
  ['VIII-pneu',     10, [],         11,    1.1,  1],
  ['EN13445-hydro', 10, [],         14.3,  1.43, 1,   '1.43·Pd governs.'],
  ['EN13445-hydro', 10, [120, 100], 15,    1.25, 1.2],
])('%s at %d with the stresses %j', (id, design, stresses, test, factor, ratio, note) => {
  // Spreading a short list leaves the missing stresses at their default NaN, so [138] alone gives
  // the ratio 1.
  const result = testPressure(pressureCode(id), design, ...stresses);
  // The list of notes is compared whole, so a row without a note also proves that none was added.
  expect(result).toEqual({ test: expect.closeTo(test, 9), factor, ratio, notes: note ? [expect.objectContaining({ en: note })] : [] });
});

// The empty id falls back to the first code, so it is the design pressure alone that leaves no
// result.
test('without a design pressure there is no test pressure', () => {
  for (const design of [Number.NaN, 0, -10]) expect(testPressure(pressureCode(''), design)).toBeUndefined();
});

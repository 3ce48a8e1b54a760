import { expect, test } from 'vitest';
import { newWeld, normalizeWeld } from './weld.ts';

test('a weld of an early or foreign file gets what the log relies on', () => {
  const weld = normalizeWeld({
    id: 'w1',
    diameter: '12.7',
    heat1: 4711,
    ndtRequired: ['RT', 'XR', 'VT'],
    ndt: [{ id: 'n1', method: 'RT', cycle: '2', company: 'A' }, 'broken'],
    repairs: [{}, { cycle: 2 }, { cycle: 'x' }],
    approvalHistory: [1],
  });
  expect(weld).toMatchObject({ diameter: 12.7, heat1: '4711', ndtRequired: ['RT', 'VT'], approvalHistory: [1] });
  expect(weld.ndt).toStrictEqual([{ id: 'n1', method: 'RT', cycle: 2, company: 'A', result: 'pending' }]);
  expect(weld.repairs.map(({ cycle }) => cycle)).toEqual([1, 2, 3]);
  expect(normalizeWeld(weld)).toBe(weld);
});

test('a verdict that only a newer version knows is not lost', () => {
  const weld = newWeld({ hardnessVerdict: 'waived' as 'accept' });
  expect(normalizeWeld(weld)).toBe(weld);
});

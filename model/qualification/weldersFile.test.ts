import { expect, test } from 'vitest';
import { readWelders } from './weldersFile.ts';

test('a damaged register keeps all that is sound, and what a newer version wrote', () => {
  const stored = {
    welders: [
      null,
      {
        id: 'w1',
        stamp: 7,
        name: null,
        badge: 'new',
        qualifications: [
          null,
          { id: 'q1', standard: 'ISO9606-9', testDate: ' 2024-01-15 ', continuity: [null, { id: 'c1' }] },
        ],
        exams: 'none',
        employment: [3],
      },
      'broken',
    ],
    cardSeq: { 2024: 12, 2025: '3', 2026: null, 2027: 1.5 },
    later: true,
  };
  const { welders, cardSeq, ...rest } = readWelders(stored);
  expect(rest).toEqual({ version: 1, later: true });
  expect(cardSeq).toEqual({ 2024: 12, 2025: 3 });
  expect(welders).toHaveLength(1);
  expect(welders[0]).toMatchObject({ stamp: '7', name: '', badge: 'new', exams: [], employment: [] });
  expect(welders[0]?.qualifications).toHaveLength(1);
  expect(welders[0]?.qualifications[0]).toMatchObject({
    standard: 'ISO9606-9',
    testDate: '2024-01-15',
    process: '135',
    revalidation: 'b',
    continuity: [{ id: 'c1', date: '' }],
  });
});

test.each([null, 'broken', { welders: {} }])('no register: %j', (stored) => {
  expect(readWelders(stored)).toEqual({ version: 1, welders: [], cardSeq: {} });
});

test('a sound register is read as it is', () => {
  const file = readWelders({ welders: [{ name: 'Işık', qualifications: [{}] }], cardSeq: { 2026: 1 } });
  expect(readWelders(file)).toBe(file);
});

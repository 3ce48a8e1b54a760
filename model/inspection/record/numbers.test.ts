/*
 * Checks how the next inspection and lot numbers are found. The larger of the year's counter and
 * the highest number given counts: after 0007 with a counter of 12 comes 0013.
 */
import { expect, test } from 'vitest';
import { nextLotId, nextNo } from './numbers.ts';

/**
 * Expected where the date does not begin with four digits, as in "15.03.2025".
 */
const thisYear = String(new Date().getFullYear());

// biome-ignore format: a table is read by columns
test.each([
  [[],                                       {},            '2025-03-15', 'MM-2025-0001'],
  [['MM-2025-0007'],                         { 2025: 12 },  '2025-03-15', 'MM-2025-0013'],
  [['MM-2025-10000'],                        { 2025: 12 },  '2025-03-15', 'MM-2025-10001'],
  [['mm-2025-0030', 'MM-2025-0030-A', 'MM-2024-9'], {},     '2025-03-15', 'MM-2025-0001'],
  [[],                                       {},            '',           `MM-${thisYear}-0001`],
  [[],                                       {},            '15.03.2025', `MM-${thisYear}-0001`],
])('after %j with %j, on "%s": %s', (given, seq, date, no) =>
  expect(nextNo({ records: given.map((no) => ({ no })), seq }, date).no).toBe(no));

// 0009 belongs to 2024 and the lower-case id does not match the form, so 0002 is the last of 2025.
test('lots count by themselves, and each year anew', () => {
  const lots = ['P-2024-0009', 'P-2025-0002', 'p-2025-0005'].map((id) => ({ lot: { id } }));
  expect(nextLotId([...lots, {}], '2025-01-01')).toBe('P-2025-0003');
});

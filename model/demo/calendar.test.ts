/*
 * Checks the example's calendar at the edges of months, years and days, and the form of its ids
 * and file names.
 */
import { expect, test } from 'vitest';
import { dayAdd, dayRel, demoId, monthRel, stampOf } from './calendar.ts';
import { fileOf } from './procedures.ts';

test('days of the example follow the local day on which it is built', () => {
  // One minute before midnight, as 0:30 below is just after it: a day taken in UTC instead of
  // local time would be wrong in zones on one side or the other.
  const march = new Date(2025, 2, 31, 23, 59);
  const days = {
    'the leap day': [dayRel(new Date(2024, 2, 1, 0, 30), -1), '2024-02-29'],
    'over New Year': [dayAdd('2024-12-31', 1), '2025-01-01'],
    'a shorter month': [monthRel(march, -1), '2025-02-28'],
    'moved after that': [monthRel(march, -1, 1), '2025-03-01'],
    'a leap February': [monthRel(new Date(2024, 0, 31), 1), '2024-02-29'],
    'more than a year ago': [monthRel(new Date(2025, 0, 15), -14), '2023-11-15'],
  };
  for (const [name, [day, expected]] of Object.entries(days)) expect(day, name).toBe(expected);
});

test('timestamps name a local time in UTC', () => {
  // The expected value is built from local parts too, so the test holds in any time zone.
  expect(stampOf('2025-03-10')).toBe(new Date(2025, 2, 10, 9).toISOString());
  expect(stampOf('2025-03-10', 23, 30)).toBe(new Date(2025, 2, 10, 23, 30).toISOString());
});

test('ids and files have the form that the records of the example name', () => {
  expect(demoId('doc', 'singleV')).toBe('demo-doc-singleV');
  expect(fileOf(7, 'Soket kaynağı 1 inç', 'socket')).toBe('07 Soket kaynağı 1 inç (WPS-ÖM-007).velkor');
});

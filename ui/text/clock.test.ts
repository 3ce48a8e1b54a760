/*
 * Checks how times are written, building each from local parts so that the results hold in
 * whichever time zone the tests run.
 */
import { expect, test } from 'vitest';
import { clock, moment, stampText } from './clock.ts';

test.each([
  [0, 5, '00:05'],
  [9, 30, '09:30'],
  [17, 5, '17:05'],
])('%d h %d min is written without AM and PM', (hours, minutes, text) => {
  expect(clock(new Date(2026, 0, 31, hours, minutes).toISOString())).toBe(text);
});

test('a day and its time read the same wherever they stand', () => {
  // Months count from 0, so 2 is March.
  const at = new Date(2026, 2, 5, 17, 5, 33).toISOString();
  // The empty string gives an invalid date, hence the dash.
  expect([moment(at, 'tr'), moment(at, 'en'), moment(at, 'en', 'seconds'), moment('', 'en')]).toEqual([
    ...['05.03.2026 17:05', '2026-03-05 17:05', '2026-03-05 17:05:33', '—'],
  ]);
  expect(stampText('yedek 2026-03-05_17-05-33', 'tr')).toBe('yedek 05.03.2026 17:05:33');
});

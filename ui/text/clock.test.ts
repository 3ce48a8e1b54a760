import { expect, test } from 'vitest';
import { clock } from './clock.ts';

test.each([
  [0, 5, '00:05'],
  [9, 30, '09:30'],
  [17, 5, '17:05'],
])('%d h %d min is written without AM and PM', (hours, minutes, text) => {
  expect(clock(new Date(2026, 0, 31, hours, minutes).toISOString())).toBe(text);
});

/*
 * Feeds lists of typed weld numbers to the detection and compares the preset, matches and prefix
 * found, or undefined with too few matches.
 */
import { expect, test } from 'vitest';
import { detectScheme } from './detectScheme.ts';

test.each([
  [['s-vw-1', 'S-VW-2 ', 'X-T-5', 'P-12'], { preset: 'sequential', matches: 3, prefix: 'S-' }],
  [['VW-1', 'HAW-2', 'T-5', 'V1-01', 'H2'], { preset: 'sequential', matches: 3, prefix: '' }],
  [['V1-01', 'H2', 'V3-2'], { preset: 'course', matches: 3 }],
  [['V1-01', 'S-VW-2', 'H2'], undefined],
])('%j', (numbers, detected) => {
  expect(detectScheme(numbers)).toEqual(detected);
});

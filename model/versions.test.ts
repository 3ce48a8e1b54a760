import { expect, test } from 'vitest';
import { compareVersions } from './versions.ts';

test.each([
  ['1.2.0', ' V1.2', 0],
  ['1.10.0', '1.9.9', 1],
  ['1.2.3-beta', '1.2.3', -1],
  ['1.2.3-alpha', '1.2.3-beta', -1],
  ['1.2.3-rc.10', '1.2.3-rc.9', -1], // as texts
  ['1.2.3-beta-2', '1.2.3-beta-1', 0],
  ['x', '0.0.1', -1],
] as const)('%s and %s', (a, b, order) => {
  expect([compareVersions(a, b), compareVersions(b, a)]).toEqual([order, 0 - order]);
});

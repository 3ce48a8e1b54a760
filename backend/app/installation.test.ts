import { expect, test } from 'vitest';
import { channel } from './installation.ts';

const STORE = 'C:\\Program Files\\WindowsApps\\Trivane_1.0.0.0_x64\\node.exe';

test.each([
  [STORE, { PORTABLE_EXECUTABLE_DIR: 'D:\\' }, true, 'store'],
  ['D:\\Trivane\\node.exe', { PORTABLE_EXECUTABLE_DIR: 'D:\\' }, true, 'portable'],
  ['C:\\Program Files\\Trivane\\node.exe', {}, true, 'setup'],
  ['/usr/bin/node', {}, false, 'dev'],
] as const)('%s %o, packaged %s: %s', (program, env, packaged, expected) => {
  expect(channel(program, env, packaged)).toBe(expected);
});

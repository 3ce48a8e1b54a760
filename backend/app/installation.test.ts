import { expect, test } from 'vitest';
import { channel } from './installation.ts';

const STORE = 'C:\\Program Files\\WindowsApps\\Trivane_1.0.0.0_x64\\node.exe';

test.each([
  [STORE, { PORTABLE_EXECUTABLE_DIR: 'D:\\' }, 'store'],
  ['D:\\Trivane\\node.exe', { PORTABLE_EXECUTABLE_DIR: 'D:\\' }, 'portable'],
  ['C:\\Program Files\\Trivane\\node.exe', {}, 'setup'],
  ['/usr/bin/node', { TRIVANE_PAGE_SERVER: 'http://localhost:5173' }, 'dev'],
] as const)('%s %o: %s', (program, env, expected) => {
  expect(channel(program, env)).toBe(expected);
});

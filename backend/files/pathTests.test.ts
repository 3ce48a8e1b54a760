import { expect, test, vi } from 'vitest';
import { insideRoot } from './pathTests.ts';

vi.mock('node:path', async (original) => ({ default: (await original<typeof import('node:path')>()).win32 }));

test.each([
  ['welders/1/a.pdf', 'C:\\data\\ekler\\welders\\1\\a.pdf'],
  ['..\\weldlog.json', null],
  ['D:\\a.exe', null],
  ['a.pdf:stream', null],
  ['\\\\server\\share\\a.exe', null],
  ['//server/share/a.exe', null],
])('on Windows %s leads to %s', (rel, full) => {
  expect(insideRoot('C:\\data\\ekler', rel)).toBe(full);
});

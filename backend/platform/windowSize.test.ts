import { expect, test } from 'vitest';
import { grown } from './windowSize.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['normal',     1440, 900, undefined],
  ['normal',     1024, 600, undefined],
  ['normal',      800, 700, { width: 1024, height: 700 }],
  ['normal',     1300,  20, { width: 1300, height: 600 }],
  ['minimized',    10,  10, undefined],
  ['maximized',   800, 500, undefined], // the screen is no larger
] as const)('a %s window of %i × %i', (windowState, width, height, size) => {
  expect(grown({ windowState, width, height })).toEqual(size);
});

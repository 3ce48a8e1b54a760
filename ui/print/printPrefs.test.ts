import { expect, test } from 'vitest';
import { resolvePrintPrefs } from './printPrefs.ts';

// biome-ignore format: a table is read by columns
test.each([
  [null,                                     'mm',     false, 'A4',     false],
  ['A3',                                     'inFrac', true,  'Letter', true],
  [{ paper: 'Tabloid', landscape: 'yes' },   'mm',     true,  'A4',     true],
  [{ paper: 'A3', landscape: false },        'in',     true,  'A3',     false],
] as const)('%j, %s', (stored, units, way, paper, landscape) => {
  expect(resolvePrintPrefs(stored, units, way)).toEqual({ paper, landscape });
});

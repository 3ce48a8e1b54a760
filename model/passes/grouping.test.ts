import { expect, test } from 'vitest';
import { groupingLabels, parseCounts, parseGrouping, passLayerIndex } from './grouping.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['1, 2;3  4', [1, 2, 3, 4]],
  ['1,,2',      [1, 2]],
  ['060',       [60]],
  ['',          undefined],
  [' , ',       undefined],
  ['1, 0',      undefined],
  ['61',        undefined],
  ['2.5',       undefined],
  ['+2',        undefined],
  ['1a',        undefined],
])('the counts "%s" are read as %j', (text, counts) => {
  expect(parseCounts(text)).toEqual(counts);
});

test('a blank grouping is valid, a wrong one is not', () => {
  expect(parseGrouping('  ')).toEqual([]);
  expect(parseGrouping('1, x')).toBeUndefined();
});

test('passes belong to layers; those beyond the grouping to the last', () => {
  expect([1, 2, 3, 4, 6, 99].map((pass) => passLayerIndex([1, 2, 3], pass))).toEqual([0, 1, 1, 2, 2, 2]);
  expect(passLayerIndex([], 1)).toBeUndefined();
  expect(groupingLabels([1, 2, 3], 'P')).toEqual(['P1', 'P2–P3', 'P4–P6']);
});

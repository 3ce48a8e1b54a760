/*
 * Runs sampleSize and progressiveSampling against tables of worked cases. In both, NaN stands for
 * a value that is not known, as an input and in the expected columns. The sampling table follows
 * one lot from the first sample through the two further steps.
 */
import { expect, test } from 'vitest';
import { progressiveSampling, sampleSize } from './sampling.ts';

/**
 * Short, to keep the tables in columns. toEqual takes NaN as equal to NaN, so it can also be
 * expected.
 */
const _ = Number.NaN;

// biome-ignore format: a table is read by columns
test.each<[mode: 'count' | 'length', total: number, percent: number, required: number, actual: number]>([
  ['count',  40,   5, 2,    5],
  ['count',  41,   5, 3,    7.3],
  ['count',  10,   5, 1,    10],
  ['count',  40,   0, 0,    0],
  ['length', 12.5, 5, 0.63, 5],
  ['length', 1,    7, 0.07, 7],
  ['length', 10,   0, 0,    0],
  ['length', 0.004, 50, 0.004, 100],
])('%s of %d at %d %%', (mode, total, percent, required, actual) => {
  // For 12.5 at 5 %, 0.625 goes up to 0.63, which is 5.04 % and so close enough to 5. For 0.004 at
  // 50 %, one step of 0.01 would exceed the total, so the total itself is required.
  const sample = sampleSize(mode, total, percent);
  expect([sample?.required, sample?.actualPercent]).toEqual([required, expect.closeTo(actual, 1)]);
});

test('what is no total or no percentage has no sample', () => {
  for (const [total, percent] of [
    [40.5, 5],
    [0, 5],
    [40, 101],
    [40, -1],
    [_, 5],
    [40, _],
  ] as const)
    expect(sampleSize('count', total, percent)).toBeUndefined();
});

// biome-ignore format: a table is read by columns
test.each<[found: number[], counted: (number | undefined)[], outcome: string, extraJoints: number]>([
  [[],         [_],             'continue', 0],
  [[_, 1],     [_],             'continue', 0],
  [[0, 3],     [0],             'accept',   0],
  [[-1],       [0],             'accept',   0],
  [[1],        [1, _],          'continue', 2],
  [[1, 0],     [1, 0],          'accept',   2],
  [[2.7],      [2, _],          'continue', 4],
  [[3, 10],    [3, 6, _],       'continue', 18],
  [[1, 1, 0],  [1, 1, 0],       'accept',   4],
  [[1, 1, 1],  [1, 1, 1, _],    'full',     4],
])('of the defective joints %j count %j: %s', (found, counted, outcome, extraJoints) => {
  // With [3, 10], 3 rejects ask for 6 joints. The 10 is cut to those 6, which ask for 12 more: 18
  // in all.
  const sampling = progressiveSampling(found);
  expect(sampling).toMatchObject({ outcome, extraJoints });
  // The step that still waits has no rejects; the default turns that into NaN.
  expect(sampling.steps.map(({ rejects = _ }) => rejects)).toEqual(counted);
});

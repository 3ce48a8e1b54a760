import { expect, test } from 'vitest';
import {
  defaultExtent,
  extentLabel,
  extentRanges,
  extentSymbolFields,
  normalizeExtent,
  partRange,
  staggerShifted,
  type ZExtent,
} from './extent.ts';

const chain = (n: number, l: number, e: number, start = 0): ZExtent => ({
  kind: 'intermittent',
  n,
  l,
  e,
  start,
  pattern: 'chain',
});
const staggered: ZExtent = { kind: 'intermittent', n: 2, l: 50, e: 50, start: 0, pattern: 'staggered' };
const spots: ZExtent = { kind: 'spot', points: [35, 10, 60], size: 10 };

// biome-ignore format: a table is read by columns
test.each<[string, ZExtent | undefined, number, number[][], string[]]>([
  ['no extent runs over the whole range',   undefined,                                 60,   [[0, 60]],               []],
  ['the excess of a segment is cut off',    { kind: 'segment', start: 40, length: 30 }, 60,   [[40, 60]],              ['tooLong']],
  ['an element beyond the end is left out', chain(3, 50, 50),                          200,  [[0, 50], [100, 150]],   ['tooLong']],
  ['a sum of decimals fits exactly',        chain(3, 0.1, 0),                          0.3,  [[0, 0.1], [0.1, 0.2], [0.2, 0.3]], []],
  ['spots are sorted',                      spots,                                     100,  [[5, 15], [30, 40], [55, 65]], []],
  ['a spot before the start',               { kind: 'spot', points: [2], size: 10 },   100,  [[0, 7]],                ['tooLong']],
  ['spots on one place are one',            { kind: 'spot', n: 1e9, pitch: 0, start: 20, size: 10 }, 60, [[15, 25]], []],
  ['a count beyond all measure',            chain(1e9, 10, 20),                        60,   [[0, 10], [30, 40]],     ['tooLong']],
  ['no length, no weld',                    spots,                                     0,    [],                      ['tooLong', 'empty']],
  ['no length for a full weld',             { kind: 'full' },                          0,    [],                      ['empty']],
])('%s', (_, extent, length, ranges, warnings) => {
  const found = extentRanges(extent, [100, 100 + length]);
  expect(found.ranges.map((range) => range.map((z) => Number((z - 100).toFixed(6))))).toEqual(ranges);
  expect(found.warnings).toEqual(warnings);
});

test('a shifted weld starts half a pitch later and may lose its end', () => {
  expect(extentRanges(staggered, [0, 150]).ranges).toEqual([
    [0, 50],
    [100, 150],
  ]);
  expect(extentRanges(staggered, [0, 150], true)).toEqual({ ranges: [[50, 100]], warnings: ['clipped'] });
});

test('no file can fill the memory with spots', () => {
  const dense: ZExtent = { kind: 'spot', n: 1e9, pitch: 1e-7, start: 50, size: 10 };
  expect(extentRanges(dense, [0, 200]).warnings).toEqual(['clipped']);
});

// biome-ignore format: a table is read by columns
test.each<[unknown, unknown]>([
  [{ kind: 'intermittent', n: 2.6, l: 0, e: -3, alt: 'yes' }, { ...chain(3, 0.1, 0) }],
  [{ kind: 'intermittent', alt: false, pattern: 'staggered' }, { ...staggered, alt: false }],
  [{ kind: 'spot', size: 0.1, points: [] },                    { kind: 'spot', n: 1, pitch: 0, start: 0, size: 0.5 }],
  [{ kind: 'spot', points: [5, null, '7'], n: 4 },             { kind: 'spot', points: [5], size: 10 }],
  [{ kind: 'segment', start: 'x' },                            { kind: 'segment', start: 0, length: 30 }],
  [{ kind: 'full' },                                           undefined],
  ['spot',                                                     undefined],
])('%j is read as %j', (stored, extent) => {
  expect(normalizeExtent(stored)).toStrictEqual(extent);
});

test('defaults follow the length of the joint', () => {
  expect(defaultExtent('segment', 20)).toEqual({ kind: 'segment', start: 0, length: 20 });
  expect([defaultExtent('intermittent', 100), defaultExtent('intermittent', 350)]).toEqual([
    chain(3, 20, 20),
    chain(3, 50, 100),
  ]);
  expect(defaultExtent('spot', 30)).toEqual({ kind: 'spot', n: 3, pitch: 8, start: 4, size: 3 });
});

test('an extent is named as on the symbol', () => {
  expect([staggered, spots, defaultExtent('segment'), undefined].map((extent) => extentLabel(extent))).toEqual([
    '2 × 50 (50) Z',
    '3 × ⌀10 (25)',
    'l = 30',
    '',
  ]);
  expect(extentSymbolFields(staggered)).toStrictEqual({ n: 2, l: 50, e: 50, staggered: true });
  expect(extentSymbolFields(spots)).toStrictEqual({ n: 3, e: 25 });
});

test('a part without a length of its own ends with the drawing', () => {
  expect([partRange({ zStart: 20 }, 60), partRange({ zStart: 80 }, 60), partRange({ length: 10 }, 60)]).toEqual([
    [20, 60],
    [80, 80],
    [0, 10],
  ]);
});

test('the two sides of a staggered joint alternate', () => {
  const at = (id: string, x: number, y: number, more = {}) => ({ id, c: { x, y }, ...more });
  expect([...staggerShifted([at('left', 0, 9), at('right', 10, 0)])]).toEqual(['right']);
  expect([...staggerShifted([at('front', 5, 0), at('back', 0, 0, { side: 'B' })])]).toEqual(['back']);
  expect([...staggerShifted([at('told', 0, 0, { alt: true }), at('right', 10, 0, { alt: false })])]).toEqual(['told']);
  expect(staggerShifted([]).size).toBe(0);
});

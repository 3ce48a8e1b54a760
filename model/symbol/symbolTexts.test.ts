import { expect, test } from 'vitest';
import {
  asSizeText,
  awsLengthText,
  awsSizeText,
  formatFraction,
  formatNumber,
  isoLengthText,
  isoSizeText,
} from './symbolTexts.ts';

const intermittent = { weldType: 'fillet', l: 50, e: 100, n: 3 };
const small = { weldType: 'fillet', l: 2, e: 6, n: 4 };

// biome-ignore format: a table is read by columns
test.each([
  ['s8a6',        isoSizeText({ s: 8, a: 6 })],
  ['c2a5',        isoSizeText({ a: 5 }, undefined, 2)],
  ['a4',          isoSizeText({ throat: 4 })],
  ['s6',          isoSizeText({ depth: 6, throat: 4 })],
  ['a5z7.07',     isoSizeText({ a: 5, z: 7.071, leg1: 9 })],
  ['z6×8',        isoSizeText({ leg1: 6, leg2: 8 })],
  ['',            isoSizeText(undefined)],
  ['3×50(100)',   isoLengthText(intermittent)],
  ['1/4×3/8',     awsSizeText({ leg1: 0.25, leg2: 0.375 })],
  ['3/8(5/16)',   awsSizeText({ depth: 0.375, throat: 0.3125 })],
  ['(1/4)',       awsSizeText({ a: 0.25 })],
  ['6×8.5',       asSizeText({ leg1: 6, leg2: 8.5 })],
  ['2-6 (4)',     awsLengthText(small)],
  ['-6',          awsLengthText({ weldType: 'spot', e: 6 })],
  ['(4)',         awsLengthText({ weldType: 'spot', n: 4 })],
])('%s', (text, written) => {
  expect(written).toBe(text);
});

test.each([
  [0.375, undefined, '3/8'],
  [1.5, undefined, '1 1/2'],
  [0.999995, undefined, '1'],
  [0.3, undefined, '0.3'],
  [-0.25, undefined, '-1/4'],
  [-0.0001, undefined, '0'],
  [0.3, 16, '5/16'],
  [0.01, 16, '0.01'],
  [-0.01, 16, '-0.01'],
  [Number.NaN, 16, ''],
])('%d inches in parts of %s are %s', (value, den, text) => {
  expect(formatFraction(value, den)).toBe(text);
});

test('halves are rounded up', () => {
  expect([formatNumber(-2.5, 0), formatNumber(2.345)]).toEqual(['-2', '2.35']);
});

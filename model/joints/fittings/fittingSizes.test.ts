import { expect, test } from 'vitest';
import { NPS_LIST } from '../pipeSizes.ts';
import { capLength, elbowRadius, flangeDims, pipeFor, reducerLength, socketDims, teeLength } from './fittingSizes.ts';

test.each([
  ['3', 1.5, 88.9, 114],
  ['3', 1, 88.9, 76],
  ['1/2', 1, 21.3, 13],
  ['3', 2, 88.9, 152],
  ['3', 1.25, 88.9, 95],
  ['', 1.5, 100, 150],
  ['', 0.2, 100, 52],
])('an elbow of size %j and %d diameters', (nps, factor, od, radius) => {
  expect(elbowRadius(nps, factor, od)).toBe(radius);
});

test('the printed sizes add up', () => {
  const sizes = NPS_LIST.slice(2).map((nps) => [
    elbowRadius(nps, 1.5, 0),
    elbowRadius(nps, 1, 0),
    reducerLength(nps, 0),
    capLength(nps, 0),
    teeLength(nps, 0),
    ...Object.values(flangeDims(nps, 0)),
  ]);
  const sums = sizes.reduce((total, row) => total.map((sum, i) => sum + (row[i] ?? 0)));
  expect(sums).toEqual([5647, 3766, 3405, 1893, 3129, 6150, expect.closeTo(451.6), 4440, 1612, 723]);
});

test('sizes that no table has follow from the pipe', () => {
  expect([reducerLength('', 100), reducerLength('1/2', 21.3), capLength('', 100), teeLength('', 100)]).toEqual([
    90, 38, 45, 75,
  ]);
  expect(flangeDims('', 100)).toEqual({ O: 230, C: 15, X: 125, Y: 60, Ys: 25 });
  expect(socketDims('', 100, 6)).toEqual({ J: 20, C: 7.5, bore: 101.2 });
  expect(socketDims('5', 141.3, 6.55)).toEqual({ J: 28, C: 8.2, bore: 143 });
  expect(socketDims('1', 33.4, 4.55)).toEqual({ J: 13, C: 5.69, bore: 33.9 });
  expect([pipeFor('3', '20'), pipeFor('14', 'XXS'), pipeFor('', '40')]).toEqual([
    { od: 88.9, t: 5.49, sch: 'STD' },
    { od: 355.6, t: 9.53, sch: 'STD' },
    undefined,
  ]);
});

import { expect, test } from 'vitest';
import { newVec, type Vec } from './geometry.ts';
import { distToPolygon, polygonCentroid, simple } from './polygon.ts';
import { offsetPolygon } from './polygonOffset.ts';

const polygon = (...xy: [number, number][]): Vec[] => xy.map(([x, y]) => newVec(x, y));
const SQUARE = polygon([0, 0], [10, 0], [10, 10], [0, 10]);
const GROWN = polygon([-1, -1], [11, -1], [11, 11], [-1, 11]);

// biome-ignore format: a table is read by columns
test.each<[string, Vec[], boolean]>([
  ['a square',                        SQUARE,                                                   true],
  ['a triangle',                      SQUARE.slice(1),                                          true],
  ['a notch',                         polygon([0, 0], [10, 0], [10, 10], [5, 2], [0, 10]),      true],
  ['a bow tie',                       polygon([0, 0], [10, 10], [10, 0], [0, 10]),              false],
  ['a closing side across another',   polygon([0, 0], [10, 0], [10, 10], [5, -5], [8, 12]),     false],
  ['two points',                      SQUARE.slice(2),                                          false],
])('simple: %s', (_, pts, expected) => {
  expect(simple(pts)).toBe(expected);
});

test('the centroid is that of the area, and of the box when there is none', () => {
  const corner = polygon([0, 0], [20, 0], [20, 10], [10, 10], [10, 20], [0, 20]);
  const center = { x: expect.closeTo(25 / 3, 9), y: expect.closeTo(25 / 3, 9) };
  expect(polygonCentroid(corner)).toEqual(center);
  expect(polygonCentroid(corner.toReversed())).toEqual(center);
  expect(polygonCentroid(polygon([0, 0], [10, 4]))).toEqual({ x: 5, y: 2 });
});

test('the distance to a polygon is 0 inside and counts its closing side', () => {
  expect(distToPolygon(newVec(5, 5), SQUARE)).toBe(0);
  expect(distToPolygon(newVec(-3, 5), SQUARE)).toBe(3);
  expect(distToPolygon(newVec(13, 14), SQUARE)).toBe(5);
  expect(distToPolygon(newVec(0, 0), SQUARE.slice(2))).toBe(Infinity);
});

test.each<[string, Vec[], number, Vec[]]>([
  ['grows', SQUARE, 1, GROWN],
  ['grows whichever way it runs', SQUARE.toReversed(), 1, GROWN.toReversed()],
  ['shrinks', GROWN, -1, SQUARE],
  ['drops repeated points', [...SQUARE, newVec(0, 10), newVec(0, 0)], 1, GROWN],
  ['stays without a distance', SQUARE, 0, SQUARE],
  ['stays without an area', polygon([0, 0], [5, 5], [10, 10]), 1, polygon([0, 0], [5, 5], [10, 10])],
])('an offset polygon %s', (_, pts, d, expected) => {
  expect(offsetPolygon(pts, d)).toEqual(
    expected.map(({ x, y }) => ({ x: expect.closeTo(x, 9), y: expect.closeTo(y, 9) })),
  );
});

test('a sharp corner moves three times the offset at most', () => {
  const spike = polygon([0, 0], [100, 1], [0, 2]);
  expect(offsetPolygon(spike, 2)[1]).toEqual({ x: expect.closeTo(106, 9), y: expect.closeTo(1, 9) });
});

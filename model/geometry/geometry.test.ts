import { expect, test } from 'vitest';
import {
  allToWorld,
  bboxIntersects,
  bboxOf,
  circleCenter,
  clean,
  closestOnSegment,
  distToSegment,
  inflate,
  lineIntersection,
  norm,
  pointInPolygon,
  rotate,
  signedArea,
  toLocal,
  toWorld,
  unionBBox,
} from './geometry.ts';

const SQUARE = [
  { x: 0, y: 0 },
  { x: 10, y: 0 },
  { x: 10, y: 10 },
  { x: 0, y: 10 },
];

test.each([
  [90, { x: 0, y: 1 }],
  [-90, { x: 0, y: -1 }],
  [450, { x: 0, y: 1 }],
  [89.6, { x: 0, y: 1 }],
  [-180, { x: -1, y: 0 }],
  [270.4, { x: 0, y: -1 }],
  [-0.2, { x: 1, y: 0 }],
])('(1, 0) turned by %d° is exact', (degrees, turned) => {
  expect(rotate({ x: 1, y: 0 }, degrees)).toEqual(turned);
});

test('an angle off the quarter turns is applied as it is', () => {
  expect(rotate({ x: 1, y: 0 }, 90.6).x).toBeCloseTo(-0.010472, 6);
  expect(rotate({ x: 2, y: 0 }, 30)).toEqual({ x: expect.closeTo(Math.sqrt(3), 9), y: expect.closeTo(1, 9) });
});

// Half degrees next to a quarter turn once snapped one way and not the other.
test.each([0, 0.5, 30, 89.5, 90.5, 179.5, 269.5, 359.5, -0.5, -89.5, 1234.5])(
  'toLocal undoes toWorld at %d°',
  (rot) => {
    for (const flipX of [false, true]) {
      const placement = { x: 120, y: -35, rot, flipX };
      const back = toLocal(placement, toWorld(placement, { x: 7, y: 3 }));
      expect(back).toEqual({ x: expect.closeTo(7, 9), y: expect.closeTo(3, 9) });
      expect(allToWorld(placement, [{ x: 7, y: 3 }])).toEqual([toWorld(placement, { x: 7, y: 3 })]);
    }
  },
);

test('a part is mirrored first, then rotated, then moved', () => {
  expect(toWorld({ x: 100, y: 50, rot: 90, flipX: true }, { x: 3, y: 1 })).toEqual({ x: 99, y: 47 });
});

test('boxes: the box of nothing holds nothing, and a shared border counts as overlap', () => {
  const [empty, box] = [bboxOf([]), bboxOf(SQUARE)];
  expect(unionBBox(empty, box)).toEqual(box);
  expect(unionBBox(undefined, box)).toBe(box);
  expect(bboxIntersects(empty, box)).toBe(false);
  expect(bboxIntersects(box, { minX: 10, minY: 0, maxX: 20, maxY: 10 })).toBe(true);
  expect(bboxIntersects(box, { minX: 11, minY: 0, maxX: 20, maxY: 10 })).toBe(false);
  expect(inflate(box, 1)).toEqual({ minX: -1, minY: -1, maxX: 11, maxY: 11 });
});

test('a point near a segment is measured to its foot or to the nearer end', () => {
  const [a, b] = [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
  ];
  expect(closestOnSegment({ x: 4, y: 3 }, a, b)).toEqual({ x: 4, y: 0 });
  expect(distToSegment({ x: 13, y: 4 }, a, b)).toBe(5);
  expect(distToSegment({ x: 3, y: 4 }, a, a)).toBe(5);
});

test('what has no answer says so', () => {
  expect(norm({ x: 0, y: 0 })).toEqual({ x: 1, y: 0 });
  expect(lineIntersection({ x: 0, y: 0 }, { x: 1, y: 1 }, { x: 5, y: 0 }, { x: -2, y: -2 })).toBeUndefined();
  expect(circleCenter({ x: 0, y: 0 }, { x: 1, y: 1 }, { x: 2, y: 2 })).toBeUndefined();
});

test('lines meet, and three points give their circle', () => {
  expect(lineIntersection({ x: 0, y: 2 }, { x: 3, y: 0 }, { x: 5, y: 0 }, { x: 0, y: 7 })).toEqual({ x: 5, y: 2 });
  expect(circleCenter({ x: 15, y: 7 }, { x: 10, y: 12 }, { x: 5, y: 7 })).toEqual({ x: 10, y: 7 });
});

test('inside and area of a polygon, whichever way it runs', () => {
  expect(pointInPolygon({ x: 5, y: 5 }, SQUARE)).toBe(true);
  expect(pointInPolygon({ x: 11, y: 5 }, SQUARE)).toBe(false);
  expect(signedArea(SQUARE)).toBe(100);
  expect(signedArea(SQUARE.toReversed())).toBe(-100);
});

test.each([
  [1.23456, 4, 1.2346],
  [2.5, 0, 3],
  [-2.5, 0, -2],
  [0.00005, 4, 0.0001],
  [-0.00005, 4, 0],
])('%d cleaned to %d decimals is %d', (n, digits, cleaned) => {
  expect(clean(n, digits)).toBe(cleaned);
});

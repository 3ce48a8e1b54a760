import { expect, test } from 'vitest';
import { coordinate, parsePath, pathBounds, sampleArc, transformPath } from './svgPath.ts';

test('numbers beyond a command’s own begin the next one', () => {
  expect(parsePath('M1 2 3 4H-5.5,6e-1Z9')).toEqual([
    { cmd: 'M', args: [1, 2] },
    { cmd: 'L', args: [3, 4] },
    { cmd: 'H', args: [-5.5] },
    { cmd: 'H', args: [0.6] },
    { cmd: 'Z', args: [] },
  ]);
  expect(() => parsePath('M0 0 L1 2 3')).toThrow('Bozuk path komutu: L1 2 3');
});

test('a mirrored arc turns the other way', () => {
  const mirror = { ox: 1, oy: 6, sx: 0.2, sy: -0.2 };
  expect(transformPath('M6 30 A9 12 0 0 1 24 30 V10 H1 Z', mirror)).toBe('M2.2 0 A1.8 2.4 0 0 0 5.8 0 V4 H1.2 Z');
});

test.each([
  [1 / 3, '0.333'],
  [2, '2'],
  [1.25, '1.25'],
  [-0.0004, '0'],
])('%d is written %s', (value, text) => {
  expect(coordinate(value)).toBe(text);
});

test('arcs run on the side that their flags say, and grow when their radii are too small', () => {
  const points = (...arc: [number, number, number, number, number, number, number, number]) => {
    const found: number[][] = [];
    sampleArc(...arc, (x, y) => found.push([x, y]));
    return found;
  };
  const half = points(0, 0, 1, 1, 0, 1, 10, 0);
  expect(half).toHaveLength(25);
  expect(half[12]?.[1]).toBeCloseTo(-5, 9);
  expect(half[24]?.[0]).toBeCloseTo(10, 9);
  expect(points(0, 0, 5, 5, 1, 0, 5, 5)[12]?.[1]).toBeGreaterThan(5);
  expect(points(0, 0, 0, 5, 0, 1, 10, 0)).toEqual([[10, 0]]);
  expect(pathBounds('M0 0 A5 5 0 0 1 10 0')).toEqual({ minX: 0, minY: -5, maxX: 10, maxY: expect.closeTo(0, 9) });
});

import { expect, test } from 'vitest';
import type { PartEdge } from './edge.ts';
import { arcFrame, edgeDistance, edgePolyline } from './edgeShape.ts';

const arc = (sweep: number, full?: boolean): PartEdge => ({
  name: 'e1',
  kind: 'solid',
  a: { x: -10, y: 0 },
  b: { x: 10, y: 0 },
  arc: { c: { x: 0, y: 0 }, r: 10, sweep, full },
});

test.each([
  ['through the top', Math.PI, -10],
  ['through the bottom', -Math.PI, 10],
])('a half circle %s is measured and picked there', (_, sweep, y) => {
  const half = arc(sweep);
  expect(edgePolyline(half)).toHaveLength(17);
  expect(edgePolyline(half)[8]?.y).toBeCloseTo(y);
  expect(arcFrame(half)?.m.y).toBeCloseTo(y);
  expect(edgeDistance(half, { x: 0, y })).toBeCloseTo(0);
  expect(edgeDistance(half, { x: 0, y: -y })).toBeCloseTo(Math.hypot(10, 10)); // to the nearer end
});

test('a full circle is near from every side, and its leader can be turned', () => {
  const circle = arc(Math.PI, true);
  expect(edgePolyline(circle)).toHaveLength(33);
  expect([12, -12].map((y) => edgeDistance(circle, { x: 0, y }))).toEqual([2, 2]);
  expect(arcFrame(circle, 90)?.m.y).toBeCloseTo(10);
  expect(arcFrame(circle)?.m.x).toBeCloseTo(Math.SQRT1_2 * 10);
});

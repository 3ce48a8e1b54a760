/*
 * Tests picking, hiding and the arrow keys on a small tank made of plain numbers, without drawing
 * anything. `seen` sends a ray from a viewer at z = 20000 and lets `seamAt` choose among three
 * upright tubes, refusing places that are cut away or covered by a plate. The tubes stand at 5006,
 * just outside the radius of 5000. The list `tubes` is shared by the tests, so one that changes it
 * has to restore it.
 */
import { Plane, Ray, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { type Drum, firstPlate, isCovered } from './drum.ts';
import { type SeamTube, seamAt } from './pick.ts';
import { nextStops } from './stops.ts';

/** 10 m across: a course that stands, one above it that is only planned, and a bottom. */
const drum: Drum = { R: 5000, rings: [[0, 2000]], hasBottom: true };
const tube = (key: string, x: number, z: number): SeamTube => {
  const pts = [0, 4000].map((y) => ({ x, y, z }));
  return { key, code: key, pts, radius: 45, label: { x, y: 1000, z } };
};
const south = tube('south', 0, 5006);
const tubes = [tube('north', 0, -5006), south, tube('east', 5006, 0)];
/**
 * The normal points to -z, so the south tube at z = 5006 has the distance -5006 and is cut away,
 * while the north one has +5006 and stays.
 */
const openSouth = new Plane(new Vector3(0, 0, -1), 0);

const from = new Vector3(0, 1000, 20_000);
/**
 * `x` and `y` are aimed at in the plane z = 5000, about 15 m from the viewer. With x = 200 the ray
 * passes some 200 mm beside the south tube: too far for its radius of 45, but within 45 + 0.02 *
 * 15000 = 345.
 */
function seen(x: number, y: number, cut?: Plane, slack = 0) {
  const ray = new Ray(from, new Vector3(x, y, 5000).sub(from).normalize());
  const isSeen = (at: Vector3) => !(cut && cut.distanceToPoint(at) < 0) && !isCovered(drum, from, at, cut);
  return seamAt(tubes, ray, slack, isSeen)?.tube.key;
}

test.each<[string, string | undefined, ...Parameters<typeof seen>]>([
  ['the nearest seam under the pointer', 'south', 0, 1000],
  ['none beside it', undefined, 200, 1000],
  ['one that is missed by little', 'south', 200, 1000, undefined, 0.02],
  ['the far one where the tank is cut open', 'north', 0, 1000, openSouth],
])('%s', (_, key, ...at) => expect(seen(...at)).toBe(key));

test('a plate hides the seams behind it, unless it is only planned', () => {
  // Without the south tube only the north one is in line. Aimed at y = 2600, the ray clears the
  // standing course, which ends at 2000, and reaches the north side at about 3670, still below the
  // tube's end at 4000.
  tubes.splice(1, 1);
  expect([seen(0, 1000), seen(0, 2600)]).toEqual([undefined, 'north']);
  tubes.splice(1, 0, south);
});

test('a way into the tank ends at its first plate', () => {
  const way = (start: Vector3, end: Vector3, roof?: Drum['roof']) =>
    Math.round(firstPlate({ ...drum, ...(roof && { roof }) }, start, end));
  // At x = 2500, half the radius, the roof from 4000 to 5000 is expected at 4500, which leaves
  // 5500 of the way down.
  const above = new Vector3(2500, 10_000, 0);
  expect(way(from, new Vector3(0, 1000, 0))).toBe(15_000);
  expect(way(new Vector3(0, 1000, 0), from)).toBe(5000);
  expect(way(above, new Vector3(2500, 0, 0))).toBe(10_000);
  expect(way(above, new Vector3(2500, 0, 0), [4000, 5000])).toBe(5500);
  expect(way(above, new Vector3(2500, 20_000, 0))).toBe(Infinity);
});

test('an arrow key leads to what lies in its direction, rather straight ahead than near', () => {
  const stops = [
    { tube: tube('aside', 0, 0), x: 0.05, y: 0.2 },
    { tube: tube('ahead', 0, 0), x: 0.2, y: 0.01 },
    { tube: tube('behind', 0, 0), x: -0.01, y: 0 },
  ];
  const keys = (...way: [step?: { x: number; y: number }]) =>
    nextStops(stops, { x: 0, y: 0 }, ...way).map((stop) => stop.tube.key);
  // 'aside' drops out because its 0.05 along the step is not more than half of its 0.2 beside it.
  expect(keys({ x: 1, y: 0 })).toEqual(['ahead']);
  expect(keys()).toEqual(['behind', 'ahead', 'aside']);
});

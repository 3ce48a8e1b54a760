import { expect, test } from 'vitest';
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import { createDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { distToPolygon } from '#model/geometry/polygon.ts';
import { readings } from './readings.fixture.ts';
import { makeSeam, SEAM_KINDS, type SeamKind, type SeamSizes } from './seams.ts';

const outline = (o: DrawingObject | undefined) =>
  o?.type === 'shape' ? o.pts.map(({ x, y }, i) => `${o.names[i]} ${x} ${y}`) : [];

// biome-ignore format: a table is read by columns
test.each<[SeamKind, SeamSizes, number[]]>([
  ['fillet',       {},                      [6, 6]],
  ['fillet',       { a: 5, a2: 8 },         [5, 8]],
  ['filletAround', {},                      [42]],
  ['butt',         {},                      [13.55, 10]],
  ['butt',         { t: 20, rootFace: 4 },  [20.48, 20]],
  ['butt12',       {},                      [12, 10]],
  ['butt12',       { gap: 4, rootFace: 2 }, [12, 10]],
  ['spot',         {},                      [16, 8]],
  ['rectangle',    { w: 30 },               [30, 6]],
])('the seam %s with %j measures %j', (kind, sizes, values) => {
  expect(readings(makeSeam(kind, { x: 7, y: 9 }, sizes))).toEqual(values);
});

test.each(SEAM_KINDS)('the dimensions of the seam %s stand beside it', (kind) => {
  const { objects } = makeSeam(kind);
  const [seam, ...dimensions] = objects;
  const outline = seam && isPart(seam) ? worldOutline(seam) : [];
  for (const dimension of dimensions.filter((o) => o.type === 'dimension')) {
    const drawn = resolveDimension({ ...createDocument(), objects }, dimension);
    expect(distToPolygon(drawn?.text.at ?? newVec(0, 0), outline)).toBeGreaterThan(2);
  }
});

test('a seam lies around its point', () => {
  const at = { x: 7, y: 9 };
  for (const kind of SEAM_KINDS) expect(makeSeam(kind, at).objects[0]).toMatchObject({ ...at, seam: true });
  expect(outline(makeSeam('butt').objects[0])).toEqual([
    'top -6.7735 -5',
    'flankR 6.7735 -5',
    'bottom 1 5',
    'flankL -1 5',
  ]);
});

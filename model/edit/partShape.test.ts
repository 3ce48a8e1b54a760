import { expect, test } from 'vitest';
import { makeSection } from '#model/drawing/objects.ts';
import { bevelOfShape, NEW_BEVEL, sectionOfShape } from './partShape.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['a U groove gets a radius',          { angle: 30 },             'u', { angle: 30, radius: 6 }],
  ['a wide V is no U groove',           { angle: 45, radius: 8 },  'u', { angle: 12, radius: 8 }],
  ['a V groove keeps the radius',       { angle: 12, radius: 6 },  'v', { angle: 12, radius: 6 }],
  ['what the fields do not show stays', { split: 0.3, angle2: 40 }, 'u', { radius: 6, split: 0.3, angle2: 40 }],
] as const)('%s', (_, bevel, shape, expected) => {
  expect(bevelOfShape({ ...NEW_BEVEL, ...bevel }, shape)).toEqual({ ...NEW_BEVEL, ...expected, shape });
});

// biome-ignore format: a table is read by columns
test.each([
  [40, 40, 'ellipse', 26],
  [40, 30, 'ellipse', 30],
  [33, 33, 'rect',    21.5],
  [40, 30, 'square',  40],
  [40, 30, 'circle',  40],
] as const)('a section of %d × %d as %s is %d high', (w, h, shape, high) => {
  expect(sectionOfShape(makeSection({ w, h }), shape)).toEqual({ shape, h: high });
});

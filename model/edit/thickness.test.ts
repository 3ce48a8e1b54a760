import { expect, test } from 'vitest';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart, makePlate, makeTube, type Part, type PlatePart } from '#model/drawing/objects.ts';
import { partBBox, worldOutline } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { regenerateFitting } from '#model/joints/fittings/regenerateFitting.ts';
import { makePipeJoint } from '#model/joints/pipeJoints.ts';
import { makeSpecialJoint } from '#model/joints/special/specialJoints.ts';
import { roundTo } from '#model/rounding.ts';
import { resizePart } from './drag/resize.ts';
import { edited } from './edited.fixture.ts';
import { assignGroup } from './groups.ts';
import { setLength, setPlate, setThickness } from './thickness.ts';

/** The height of the part's axis, then how far from it the part begins and ends. */
function wallOf(part: Part) {
  const axis = worldEdges(part).find(({ kind }) => kind === 'axis');
  const y = axis?.a.y ?? NaN;
  const radii = worldOutline(part).map((p) => Math.abs(p.y - y));
  return [y, Math.min(...radii), Math.max(...radii)].map((value) => roundTo(value, 3));
}
const wall = makePlate({ y: -40.64, t: 7.62, axisY: 40.64 });

// biome-ignore format: a table is read by columns
test.each([
  ['a pipe',                wall,                                         11,  [0, 33.45, 44.45]],
  ['its lower wall',        { ...wall, y: 40.64, rot: 180, flipX: true }, 3.2, [0, 41.25, 44.45]],
  ['a pipe, far too thick', wall,                                         60,  [0, 0.2, 44.45]],
  ['a pipe on its side',    makeTube({ y: 7, rot: 90, od: 60, t: 5 }),     8,  [-20.5, 22, 30]],
  ['a bar drawn by halves', makePlate({ y: -10, t: 20, axisY: 10 }),      25,  [0, 0, 25]],
])('%s of a new thickness keeps its axis', (_, part, t, measured) => {
  expect(edited([part], (doc) => setThickness(doc, part.id, t)).filter(isPart).map(wallOf)).toEqual([measured]);
});

test.each<[string, (doc: DrawingDocument, wall: string) => void]>([
  ['typed', (doc, wall) => setThickness(doc, wall, 9)],
  ['dragged', (doc, wall) => resizePart(doc, wall, 't+', newVec(0, 1.38))],
])('both walls of a pipe change together when one is %s, the next pipe stays', (_, change) => {
  const { objects, selectIds } = makePipeJoint('completeV');
  const changed = edited(objects, (doc) => change(doc, selectIds[0] ?? '')).filter((o) => o.type === 'plate');
  expect(changed.map(({ t }) => t)).toEqual([9, 7.62, 9, 7.62]);
  expect(changed.map((wall) => wallOf(wall)[2])).toEqual([44.45, 44.45, 44.45, 44.45]);
});

/** Left, top, right and bottom of each plate. */
const boxes = (parts: readonly { type: string }[]) =>
  parts
    .filter((o): o is PlatePart => o.type === 'plate')
    .map((plate) => {
      const { minX, minY, maxX, maxY } = partBBox(plate);
      return [minX, minY, maxX, maxY].map((value) => roundTo(value, 3));
    });

// biome-ignore format: a table is read by columns
test.each([
  ['the flange of a T-joint',    'tee',            0, [[-30, 15, 30, 40], [-5, -25, 5, 15]]],
  ['its web',                    'tee',            1, [[-30, 15, 30, 25], [-12.5, -25, 12.5, 15]]],
  ['the upright of a corner',    'corner',         1, [[-25, 15, 25, 25], [0, -25, 25, 15]]],
  ['the lower plate of a lap',   'lap',            0, [[-45, 0, 25, 25], [-25, -10, 45, 0]]],
] as const)('%s grows away from the other plate', (_, kind, at, expected) => {
  const { objects } = makeSpecialJoint(kind);
  const plate = objects.filter((o) => o.type === 'plate')[at];
  expect(boxes(edited(objects, (doc) => setThickness(doc, plate?.id ?? '', 25)))).toEqual(expected);
});

test('a longer plate keeps its root gap, and its thickness is measured beside it', () => {
  const { objects } = makeJoint('singleV', newVec(0, 0));
  const [plate] = objects.filter((o) => o.type === 'plate');
  const longer = edited(objects, (doc) => setLength(doc, plate?.id ?? '', 60));
  expect(boxes(longer).map(([left, , right]) => [left, right])).toEqual([[-61, -1], [1, 31]]); // biome-ignore format: from, to
  const thickness = (among: DrawingObject[]) => among.find((o) => o.type === 'dimension' && o.kind === 'distance');
  expect(thickness(longer)).toMatchObject({ offset: Number(Reflect.get(thickness(objects) ?? {}, 'offset')) - 15 });
});

test.each<[string, (doc: DrawingDocument, plate: string) => void, number]>([
  ['a typed thickness', (doc, plate) => setThickness(doc, plate, 40), 40],
  ['a dragged thickness', (doc, plate) => resizePart(doc, plate, 't-', newVec(0, -30)), 40],
  ['a flat groove', (doc, plate) => setPlate(doc, plate, { bevelR: { angle: 70, rootFace: 1 } }), 10],
])('%s makes a plate longer behind its break line when the groove needs it', (_, change, t) => {
  const { objects } = makeJoint('singleHV', newVec(0, 0));
  const [plate] = objects.filter((o) => o.type === 'plate');
  const [left, top, right, bottom] = boxes(edited(objects, (doc) => change(doc, plate?.id ?? '')))[0] ?? [];
  expect([Number(bottom) - Number(top), right]).toEqual([t, -1]);
  expect(left).toBeLessThan(-35);
});

test('a pipe has one groove all around', () => {
  const { objects, selectIds } = makePipeJoint('completeV');
  const bevelR = { angle: 37.5, rootFace: 1.6 };
  const pipes = edited(objects, (doc) => setPlate(doc, selectIds[0] ?? '', { bevelR })).filter(
    (o) => o.type === 'plate',
  );
  expect(pipes.map((wall) => wall.bevelR?.angle)).toEqual([37.5, undefined, 37.5, undefined]);
});

test('a fitting stays where it stands when it is built anew after its pipe was lengthened', () => {
  const objects = assignGroup(makeFitting('elbow90LR').objects);
  const pipe = objects.find((o) => o.type === 'plate')?.id ?? '';
  const rebuilt = (lengthened: boolean) =>
    boxes(
      edited(objects, (doc) => {
        if (lengthened) setLength(doc, pipe, 90);
        regenerateFitting(doc, pipe, { gap: 3 });
      }),
    );
  expect(rebuilt(true)).toEqual(rebuilt(false));
});

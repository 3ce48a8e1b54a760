import { expect, test } from 'vitest';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, makePlate, makeTube, type Part } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makePipeJoint } from '#model/joints/pipeJoints.ts';
import { roundTo } from '#model/rounding.ts';
import { resizePart } from './drag/resize.ts';
import { edited } from './edited.ts';
import { setThickness } from './thickness.ts';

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

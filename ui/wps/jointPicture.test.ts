import { expect, test } from 'vitest';
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import { createDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart, makeText } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { bboxIntersects, bboxOf } from '#model/geometry/geometry.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { makePipeJoint } from '#model/joints/pipeJoints.ts';
import { fillGrooves } from '#model/templates/builtin/weldPasses.ts';
import { jointPicture } from './jointPicture.ts';

function frames(objects: DrawingObject[], welded = false) {
  const doc = { ...createDocument(), objects };
  if (welded) fillGrooves(doc, [1, 1, 2]);
  return ([1, 2] as const).map((view) => {
    const { region: box } = jointPicture(doc, view);
    return box && [box.maxX - box.minX, box.maxY - box.minY].map(Math.round);
  });
}

test('the joint of a pipe is shown as large whatever the diameter, that of plates with all that is drawn', () => {
  const pipe = (od: number) => makePipeJoint('completeV', undefined, { od, t: 10 }).objects;
  const [prepared, passes] = frames(pipe(100));
  expect(prepared?.[1]).toBeLessThan(60);
  expect(passes?.[1]).toBeLessThan(30);
  expect(frames(pipe(1000))).toEqual([prepared, passes]);
  expect(frames(pipe(1000), true)).toEqual([prepared, passes]);
  expect(frames(makeJoint('singleV').objects, true)).toEqual([undefined, undefined]);
});

test.each(['flangeWN', 'elbow90LR', 'cap'] as const)(
  'gap, wall and angle of the joint at a %s are in its picture',
  (tile) => {
    const { objects } = makeFitting(tile, undefined, { od: 168.3, t: 10.97 });
    const doc = { ...createDocument(), objects };
    fillGrooves(doc, [1, 1, 2]);
    const picture = jointPicture(doc, 1);
    const sizes = picture.doc.objects.flatMap((object) => {
      if (object.type !== 'dimension' || !object.visible[1]) return [];
      const drawing = resolveDimension(picture.doc, object);
      return drawing ? [Math.round(drawing.value * 100) / 100] : [];
    });
    expect(sizes).toEqual(expect.arrayContaining([10.97, 2, 75]));
    expect((picture.region?.maxY ?? 0) - (picture.region?.minY ?? 0)).toBeLessThan(120);
  },
);

test('what is written far from the weld is read beneath its picture', () => {
  const { objects } = makePipeJoint('detailV', undefined, { od: 500, t: 10 });
  const [near, far] = [makeText({ text: 'near', y: -252 }), makeText({ text: 'far', y: 20 })];
  const picture = jointPicture({ ...createDocument(), objects: [...objects, near, far] }, 1);
  expect(picture.notes).toEqual(['far']);
  expect(picture.doc.objects.slice(-2).map(({ visible }) => visible[1])).toEqual([true, false]);
});

test('the edge of the picture cuts through no weld of a branch', () => {
  const shares = [70, 80, 84, 88, 92, 96, 120].map((d) => {
    const { objects } = makeBranchJoint('long', undefined, { D: 170, T: 7, d, t: 5, theta: 60, fill: true });
    const { region } = jointPicture({ ...createDocument(), objects }, 1);
    const passes = objects.filter(isPart).filter(({ type }) => type === 'pass');
    return passes.map((pass) => {
      const outline = worldOutline(pass);
      return outline.filter((p) => region && bboxIntersects(bboxOf([p]), region)).length / outline.length;
    });
  });
  expect(new Set(shares.map(String))).toEqual(new Set(['1,1', '1,0']));
});

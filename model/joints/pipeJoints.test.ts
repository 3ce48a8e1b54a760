import { expect, test } from 'vitest';
import { makePipeJoint, type PipeJointKind, type PipeJointOptions } from './pipeJoints.ts';
import { readings } from './readings.fixture.ts';

// biome-ignore format: a table is read by columns
test.each<[PipeJointKind, PipeJointOptions, number, number[]]>([
  ['detailII',   {},               2, [3.91, 3, 60.3]],
  ['completeV',  {},               4, [7.62, 2, 2, 60, 88.9]],
  ['detailII',   { solid: true },  2, [15, 3, 30]],
  ['completeU',  { solid: true },  4, [25, 2, 2, 50]],
  ['detailV',    { od: 50, t: 5 }, 2, [5, 2, 2, 60, 50]],
])('the joint %s with %j has %d walls and measures %j', (kind, options, walls, values) => {
  const joint = makePipeJoint(kind, { x: 100, y: 50 }, options);
  expect(joint.selectIds).toHaveLength(walls);
  expect(readings(joint)).toEqual(values);
});

test('the lower walls of a pipe mirror the upper ones about the axis', () => {
  const { objects } = makePipeJoint('completeV', { x: 100, y: 50 });
  const walls = objects.filter((o) => o.type === 'plate');
  expect(walls.map(({ y, rot, flipX, hatch, axisY }) => [y, rot, flipX, hatch, axisY])).toEqual([
    [9.36, 0, false, 'up', 40.64],
    [9.36, 0, false, 'down', 40.64],
    [90.64, 180, true, 'up', 40.64],
    [90.64, 180, true, 'down', 40.64],
  ]);
});

import { expect, test } from 'vitest';
import { BoxIndex } from './boxIndex.ts';
import { bboxOf, newVec } from './geometry.ts';

const box = (x1: number, y1: number, x2: number, y2: number) => bboxOf([newVec(x1, y1), newVec(x2, y2)]);

// biome-ignore format: a table is read by columns
test.each([
  ['beside it',       box(-6, -6, 1, 1),          ['near', 'endless']],
  ['far away',        box(900, 900, 901, 901),    ['endless']],
  ['all round',       box(-1e9, -1e9, 1e9, 1e9),  ['near', 'far', 'endless']],
])('a box %s is compared with what lies there', (_, place, names) => {
  const index = new BoxIndex<string>(10);
  index.add(box(0, 0, 15, 3), 'near');
  index.add(box(500, 0, 515, 3), 'far');
  index.add(box(0, 0, 1e12, 1e12), 'endless');
  const asked = new Set<string>();
  index.someNear(place, (name) => !asked.add(name));
  expect([...asked].toSorted()).toEqual(names.toSorted());
});

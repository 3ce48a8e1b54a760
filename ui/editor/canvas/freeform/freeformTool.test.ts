import { beforeEach, expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import type { ShapePart } from '#model/drawing/objects.ts';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useFreeform } from './freeformStore.ts';
import { finishFreeform, freeformClick, freeformEdit, freeformPick, freeformPop } from './freeformTool.ts';

const { getState: state } = useStore;
const SQUARE = [newVec(0, 0), newVec(40, 0), newVec(40, 40), newVec(0, 40)];
const CROSSED = [newVec(0, 0), newVec(40, 40), newVec(40, 0), newVec(0, 40)];

beforeEach(() => {
  state().loadDocument(createDocument(), null);
  state().setTool('freeform');
  useFreeform.setState({ arcMode: false, sel: null });
});

const click = (p: Vec, { alt = false, free = false } = {}) => freeformClick(state().doc, 1, p, 1, alt, free);
function newest(): ShapePart {
  const [shape] = state().doc.objects;
  if (shape?.type !== 'shape') throw new Error('There is no shape.');
  return shape;
}
function drawSquare(): ShapePart {
  for (const corner of SQUARE) click(corner);
  click(newVec(1.2, 0.6));
  return newest();
}

test('a press near the first corner closes the outline, which is selected then', () => {
  const { id, x, y, pts, segs, names } = drawSquare();
  expect([x, y, pts.length, names]).toEqual([20, 20, 4, ['e1', 'e2', 'e3', 'e4']]);
  expect(segs).toEqual(Array(4).fill({ kind: 'line' }));
  expect([id.slice(0, 2), state().selection, state().tool, useFreeform.getState().pts]).toEqual(['ff', [id], null, []]);
});

test('corners land on the grid, never on each other, and can be taken back', () => {
  for (const corner of [newVec(0.2, 0), newVec(40.3, 0.1), newVec(40, 0.4), newVec(39.7, 40.2)]) click(corner);
  expect(useFreeform.getState().pts).toEqual(SQUARE.slice(0, 3));
  freeformPop();
  click(newVec(10.123, 20.456), { free: true, alt: true });
  expect(useFreeform.getState()).toMatchObject({
    pts: [...SQUARE.slice(0, 2), newVec(10.123, 20.456)],
    segs: [{ kind: 'line' }, { kind: 'arc', bulge: 0.35 }],
  });
});

test.each([
  ['by a press with Alt', false, () => click(newVec(0, 0), { alt: true }), 'line line line arc'],
  ['by a press in arc mode', true, () => click(newVec(0, 0)), 'line line line arc'],
  ['by Enter', false, () => finishFreeform(), 'line line line line'],
  ['by Enter in arc mode', true, () => finishFreeform(), 'line line line arc'],
])('closed %s', (_, arcMode, close, kinds) => {
  for (const corner of SQUARE) click(corner);
  useFreeform.setState({ arcMode });
  close();
  expect(
    newest()
      .segs?.map(({ kind }) => kind)
      .join(' '),
  ).toBe(kinds);
});

test('an outline that crosses itself is refused, and stays to be mended', () => {
  for (const corner of CROSSED) click(corner);
  expect(finishFreeform()).toBe(false);
  expect([state().doc.objects, state().toast?.error]).toEqual([[], true]);
  expect(useFreeform.getState().pts).toHaveLength(4);
  state().setTool(null);
  expect(useFreeform.getState().pts).toEqual([]);
});

test('what is picked can be edited, until another object is selected', () => {
  const shape = drawSquare();
  freeformPick(shape, newVec(39, 25), 1);
  expect(useFreeform.getState().sel).toEqual({ obj: shape.id, kind: 's', i: 1 });
  freeformEdit(shape.id, { op: 'split', seg: 1 }, 'Kenarı böl');
  expect(useFreeform.getState().sel).toEqual({ obj: shape.id, kind: 'v', i: 2 });
  expect(newest().pts[2]).toEqual({ x: 20, y: 0 });
  freeformPick(newest(), newVec(20, 20), 1);
  expect(useFreeform.getState().sel).toBeNull();
  freeformPick(newest(), newVec(0, 0), 1, 'v:0');
  state().select([]);
  expect(useFreeform.getState().sel).toBeNull();
});

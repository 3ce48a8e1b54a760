import { expect, test } from 'vitest';
import { createDocument, type DrawingDocument } from './document.ts';
import { History } from './history.ts';
import { type DrawingObject, makeRod } from './objects.ts';

const rename = (title: string) => (draft: DrawingDocument) => {
  draft.meta.title = title;
};
const rods = (count: number): DrawingObject[] => Array.from({ length: count }, (_, i) => makeRod({ id: `r${i}` }));

test('an edit that changes nothing leaves both stacks alone', () => {
  const history = new History(createDocument());
  history.exec('name', rename('A'));
  history.undo();
  const { present } = history;
  const thereAndBack = (draft: DrawingDocument) => {
    draft.settings.gridStep = 5;
    draft.settings.gridStep = 2;
  };
  expect([history.exec('none', () => {}), history.exec('none', thereAndBack)]).toEqual([false, false]);
  expect(history.present).toBe(present);
  expect([history.canUndo, history.redoLabel]).toEqual([false, 'name']);
});

test('a run of edits with one key is one step, until a pause of a second', () => {
  let time = 0;
  const history = new History(createDocument(), 200, () => time);
  const nudge = (pause: number) => {
    time += pause;
    history.exec(`at ${time}`, rename(`at ${time}`), { mergeKey: 'nudge:a' });
  };
  for (const pause of [0, 900, 900, 1100]) nudge(pause);
  expect(history.undoStack.map(({ label }) => label)).toEqual(['at 0', 'at 2900']);
  history.undo();
  expect(history.present.meta.title).toBe('at 1800');
  nudge(10); // neither joins what was undone nor the step before it
  expect([history.undoStack.length, history.canRedo]).toEqual([2, false]);
  history.undo();
  history.undo();
  expect([history.present.meta.title, history.canUndo]).toEqual(['', false]);
});

test('the oldest step is dropped beyond the limit', () => {
  const history = new History(createDocument(), 3);
  for (const title of ['A', 'B', 'C', 'D']) history.exec(title, rename(title));
  while (history.undo());
  expect(history.present.meta.title).toBe('A');
});

test('every kind of edit is undone and redone exactly, and untouched objects stay the same records', () => {
  const doc = { ...createDocument(), objects: rods(40) };
  const history = new History(doc);
  const states = [history.present];
  const edits: ((draft: DrawingDocument) => void)[] = [
    (draft) => void draft.objects.unshift(makeRod({ id: 'new' })),
    (draft) => void draft.objects.map((object, i) => i % 3 === 0 && Object.assign(object, { x: i })),
    (draft) => void Object.assign(draft, { objects: draft.objects.filter((_, i) => i % 4 !== 1) }),
    (draft) => void draft.objects.push(...draft.objects.splice(2, 3)), // to the back
    (draft) => void draft.objects.unshift(...draft.objects.splice(9, 1)), // to the front
    (draft) => void draft.objects.reverse(),
    (draft) => void draft.objects.splice(0),
    (draft) => void Object.assign(draft, { objects: rods(2), pqr: { number: '1' } }),
  ];
  for (const edit of edits) {
    history.exec('edit', edit);
    states.push(history.present);
  }
  for (const state of states.slice(0, -1).reverse()) {
    history.undo();
    expect(history.present).toStrictEqual(state);
    expect(history.present.objects.every((object, i) => object === state.objects[i])).toBe(true);
  }
  while (history.redo());
  expect(history.present).toStrictEqual(states.at(-1));
});

test('a step of a large drawing holds only what it changed', () => {
  const history = new History({ ...createDocument(), objects: rods(1000) });
  history.exec('insert', (draft) => void draft.objects.unshift(makeRod()));
  history.exec('delete', (draft) => void draft.objects.splice(500, 1));
  history.exec('move', (draft) => {
    for (const i of [7, 90, 900]) Object.assign(draft.objects[i] ?? {}, { x: 1 });
  });
  const held = history.undoStack
    .flatMap(({ patches, inverse }) => [patches, inverse])
    .flatMap(({ objects }) => objects);
  expect(held.flatMap(({ added }) => added)).toHaveLength(1 + 1 + 3 + 3);
});

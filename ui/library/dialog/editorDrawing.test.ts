/*
 * Checks how the open drawing is captured, linked to its saved item and fitted into the window.
 * The linking tests work on the real store: they take a snapshot, maybe draw on, and hand it to
 * linkSaved. All tests share that store, so a new document is opened before each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { isDirty, useStore } from '#ui/drawing/store.ts';
import type { DrawingMeta } from '../provider/records.ts';
import { drawingSnapshot, fitFrameViewport, linkSaved } from './editorDrawing.ts';

vi.mock('#bridge/api.ts', () => ({ api: { demo: { initial: { active: false } } } }));

const meta: DrawingMeta = {
  id: 'a',
  title: 'Flanş',
  tags: ['DN 50'],
  standard: null,
  ownerId: 'ada',
  createdAt: '',
  updatedAt: 'now',
  deleted: false,
};
const draw = (title: string) => useStore.getState().exec('', (doc) => void Object.assign(doc.meta, { title }));

beforeEach(() => {
  // The edit after it leaves the drawing unsaved, with a title unlike the one in meta.
  useStore.getState().newDocument();
  draw('drawn');
});

test('a drawing is known by the title and tags under which it was saved, and counts as saved', async () => {
  linkSaved({ meta, snapshot: await drawingSnapshot(), docId: 'copy' });
  const { doc, libRef, undo } = useStore.getState();
  expect(doc).toMatchObject({ id: 'copy', meta: { title: 'Flanş', tags: ['DN 50'] } });
  expect(libRef).toEqual({ id: 'a', baseUpdatedAt: 'now', title: 'Flanş', ownerId: 'ada' });
  expect(isDirty(useStore.getState())).toBe(false);
  // Taking over the title is a step that can be undone.
  undo();
  expect(useStore.getState().doc.meta.title).toBe('drawn');
});

test('what was drawn during the save stays unsaved, and another drawing is left alone', async () => {
  const snapshot = await drawingSnapshot();
  // Moves the revision past the snapshot's, so linkSaved sets the reference but not the saved
  // revision.
  draw('drawn on');
  linkSaved({ meta, snapshot });
  expect([isDirty(useStore.getState()), useStore.getState().libRef?.id]).toEqual([true, 'a']);
  useStore.getState().newDocument();
  // The snapshot is now older than the loaded revision, and linkSaved returns without touching
  // anything.
  linkSaved({ meta, snapshot });
  expect([useStore.getState().doc.meta.title, useStore.getState().libRef]).toEqual(['', null]);
});

test('symbols to the AS standard have no standard in the library', async () => {
  const standards = { ISO2553: 'ISO', 'AWSA2.4': 'AWS', AS: null } as const;
  for (const standard of ['ISO2553', 'AWSA2.4', 'AS'] as const) {
    useStore.getState().exec('', ({ settings }) => void Object.assign(settings, { standard }));
    expect((await drawingSnapshot()).standard).toBe(standards[standard]);
  }
});

test.each([
  [1440, 900, { zoom: 1, cx: 0, cy: 0.5 }],
  [10, 10, { zoom: 0.1, cx: 0, cy: 5 }],
])('a template fits between the bars of a window of %i by %i px', (w, h, viewport) => {
  // For 1440 by 900 the height decides: 730 / 700 is about 1.04, rounded down to 1. For 10 by 10
  // the minimum of 100 px applies, and 100 / 1000 gives 0.1.
  expect(fitFrameViewport({ w: 100, h: 70 }, { w, h }, 10)).toEqual(viewport);
});

/*
 * Checks how the entries of the save form and a snapshot become the input for the provider, and
 * how asCopy turns that input into a separate drawing.
 */
import { expect, test } from 'vitest';
import type { DrawingSnapshot } from './editorDrawing.ts';
import { asCopy, buildInput, parseTags, type SaveEntries } from './saveInput.ts';

const snapshot: DrawingSnapshot = { title: '', vnl: '{"id":"doc"}', standard: null, tags: [], revision: 1 };
const entries: SaveEntries = { title: ' Flanş ', tags: 'weld, V, , weld ,Weld', standard: 'auto', note: ' ' };
const target = { id: 'a', baseUpdatedAt: 'then', title: 'Flanş', ownerId: 'ada' };

test('tags are taken once each, as they were written first', () => {
  // Blanks around a tag and empty parts drop out, but case counts: weld and Weld both stay.
  expect(parseTags(entries.tags)).toEqual(['weld', 'V', 'Weld']);
});

test('a save is the next revision of its drawing, or a new one; a copy has a document id of its own', () => {
  // The target wins over the id 'new', auto takes the snapshot's null, and the blank note becomes
  // undefined.
  const input = buildInput(entries, snapshot, target, 'new');
  expect(input).toMatchObject({ id: 'a', baseUpdatedAt: 'then', title: 'Flanş', standard: null, vnl: snapshot.vnl });
  expect([input.newId, input.note]).toEqual([undefined, undefined]);
  expect(buildInput({ ...entries, standard: 'AWS' }, snapshot, null, 'new')).toMatchObject({
    newId: 'new',
    standard: 'AWS',
  });
  const copy = asCopy(input, 'copy');
  expect(copy).toMatchObject({ id: undefined, baseUpdatedAt: undefined, newId: 'copy', title: 'Flanş' });
  // The id inside the file has to change along with newId.
  expect(JSON.parse(copy.vnl)).toEqual({ id: 'copy' });
});

import { expect, test } from 'vitest';
import { type DrawingObject, makeDimension, makeNote, makePlate } from '#model/drawing/objects.ts';
import { edited } from './edited.fixture.ts';
import { removeObjects } from './remove.ts';

const top = { obj: 'plate', edge: 'top' };
const offset = { x: 5, y: -5 };

test.each([
  ['a plate takes along what follows it', false, 'other free broken'],
  ['a locked plate keeps it', true, 'plate other length distance note inside free broken'],
])('%s', (_, locked, left) => {
  const objects: DrawingObject[] = [
    makePlate({ id: 'plate', locked }),
    makePlate({ id: 'other' }),
    makeDimension({ id: 'length', kind: 'length', refs: [top], offset: -8, locked: true }),
    makeDimension({ id: 'distance', kind: 'distance', refs: [{ obj: 'other', edge: 'left' }, top], offset: 0 }),
    makeNote({ id: 'note', anchor: { kind: 'edge', ref: top, t: 0.5 }, offset }),
    makeNote({ id: 'inside', anchor: { kind: 'obj', obj: 'plate', local: { x: 0, y: 0 } }, offset }),
    makeNote({ id: 'free', anchor: { kind: 'point', p: { x: 0, y: 0 }, marker: 'none' }, offset }),
    // As a damaged file may hold it.
    { ...makeDimension({ id: 'broken', kind: 'length', refs: [], offset: 0 }), refs: undefined as never },
  ];
  const after = edited(objects, (doc) => removeObjects(doc, new Set(['plate', 'unknown'])));
  expect(after.map(({ id }) => id).join(' ')).toBe(left);
});

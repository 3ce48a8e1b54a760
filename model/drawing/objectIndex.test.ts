import { freeze, produce } from 'immer';
import { expect, test } from 'vitest';
import { createDocument } from './document.ts';
import { findObject } from './objectIndex.ts';
import { makeRod } from './objects.ts';

const [a, b, c] = ['a', 'b', 'c'].map((id) => makeRod({ id }));

test('finds what a document holds, also while it is edited', () => {
  const doc = freeze({ ...createDocument(), objects: [a, b, c].filter((rod) => rod !== undefined) }, true);
  expect([findObject(doc, 'b'), findObject(doc, 'x')]).toEqual([b, undefined]);

  const next = produce(doc, (draft) => {
    Object.assign(findObject(draft, 'b') ?? {}, { x: 5 });
    draft.objects.unshift(makeRod({ id: 'new' }));
    expect(findObject(draft, 'new')?.id).toBe('new');
    Object.assign(findObject(draft, 'c') ?? {}, { x: 7 }); // stands one place further on now
    draft.objects = draft.objects.filter((object) => object.id !== 'a');
    expect(findObject(draft, 'a')).toBeUndefined();
    draft.objects.push(makeRod({ id: 'last' }));
    expect(findObject(draft, 'last')?.id).toBe('last');
  });
  expect(next.objects.map((object) => ('x' in object ? `${object.id} ${object.x}` : ''))).toEqual([
    'new 0',
    'b 5',
    'c 7',
    'last 0',
  ]);
  expect([findObject(doc, 'a')?.id, findObject(next, 'a'), findObject(next, 'c')]).toEqual([
    'a',
    undefined,
    next.objects[2],
  ]);
});

import { expect, test } from 'vitest';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { type LibraryItem, openedDocument } from './openedDocument.ts';

const stored = createDocument('ISO2553', 'in the file');
stored.meta.createdAt = '2020-01-01';
const vnl = serializeDocument(stored);
const untitled = serializeDocument({ ...stored, meta: { ...stored.meta, title: '' } });
const meta = {
  id: 'a',
  title: 'in the library',
  tags: ['DN 50'],
  ownerId: 'ada',
  updatedAt: '2026-01-01 10:00:00.123Z',
};
const libRef = { id: 'a', title: 'in the library', ownerId: 'ada', baseUpdatedAt: '2026-01-01 10:00:00.123Z' };

test.each<[string, LibraryItem, id: string, title: string, ref: object | null]>([
  ['a drawing', { vnl, meta }, stored.id, 'in the library', libRef],
  [
    'a drawing without a title',
    { vnl, meta: { ...meta, title: '' } },
    stored.id,
    'in the file',
    { ...libRef, title: '' },
  ],
  ['an earlier text', { vnl, revision: {}, title: 'now' }, 'new', 'in the file', null],
  ['the text of the first save', { vnl: untitled, revision: {}, title: 'now' }, 'new', 'now', null],
  ['a template', { vnl, template: { title: 'Tank' } }, 'new', 'Tank', null],
])('%s opens as the drawing that it is', (_, item, id, title, ref) => {
  const { doc, libRef } = openedDocument(item, () => 'new');
  expect([doc.id, doc.meta.title, libRef]).toEqual([id, title, ref]);
  expect(doc.meta.tags).toEqual('meta' in item ? ['DN 50'] : []);
  expect(doc.meta.createdAt === stored.meta.createdAt).toBe(!('template' in item));
});

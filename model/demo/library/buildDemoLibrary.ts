// The example's drawing library, as a shared folder holds one.
import { serializeDocument } from '#model/drawing/document.ts';
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_PERSON } from '../firm.ts';
import { libraryChat } from './chat.ts';
import { libraryComments, libraryNotifications } from './comments.ts';
import { drawingThumbSvg } from './drawingThumb.ts';
import { by, type LibraryItem, libraryItems } from './libraryItems.ts';

/** Texts by their path in the library's folder. */
export function buildDemoLibrary(drawings: readonly DemoDrawing[], now: Date): Record<string, string> {
  // The order of the items counts: the first two become favourites, and the first is also the one
  // with an earlier revision.
  const items = libraryItems(drawings, now);
  const starred = items.slice(0, 2).map(({ meta }) => meta.id);
  const comments = libraryComments(items, now).map(({ id, comments }) => [`drawings/${id}/comments.json`, comments]);
  // These are still objects and are turned into JSON below. The results of `filesOf` are texts
  // already and are kept apart, as a second `JSON.stringify` would put them in quotes.
  const records: Record<string, unknown> = {
    'index.json': { version: 1, items: items.map(({ meta }) => meta) },
    [`favorites/${DEMO_PERSON}.json`]: starred,
    ...Object.fromEntries(comments),
    'notifications.json': libraryNotifications(items, now),
    'chat.json': libraryChat(items, now),
  };
  return {
    ...Object.fromEntries(items.flatMap((item, place) => filesOf(item, place === 0))),
    ...Object.fromEntries(Object.entries(records).map(([path, stored]) => [path, JSON.stringify(stored)])),
  };
}

/**
 * For a revised item the current text is also stored as revision 1, and `nextRev` becomes 2. Other
 * items have an empty list and start at 1.
 */
function filesOf({ drawing, meta }: LibraryItem, isRevised: boolean): [path: string, text: string][] {
  const { doc, title } = drawing;
  const folder = `drawings/${meta.id}`;
  // The library's title goes into a copy of the document, so the drawing that was passed in keeps
  // its own.
  const text = serializeDocument({ ...doc, meta: { ...doc.meta, title } });
  const first = {
    id: `${meta.id}:1`,
    drawingId: meta.id,
    rev: 1,
    ...by('editedBy', DEMO_PERSON),
    note: 'İlk paylaşım',
    createdAt: meta.createdAt,
  };
  const revisions = isRevised ? [first] : [];
  return [
    [`${folder}/drawing.vnl`, text],
    [`${folder}/thumb.svg`, drawingThumbSvg(doc)],
    [`${folder}/meta.json`, JSON.stringify({ meta, revisions, nextRev: revisions.length + 1 })],
    ...(isRevised ? [[`${folder}/rev/1.vnl`, text] as [string, string]] : []),
  ];
}

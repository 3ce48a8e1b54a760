import type { DrawingDocument } from '#model/drawing/document.ts';
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { newUuid } from '#model/randomId.ts';
import type { LibraryDrawing } from '../libraryProvider.ts';
import type { LibraryRef } from '../state/library.ts';

/** What the library has answered: a drawing, an earlier text of one, or a template. */
export type LibraryItem = { vnl: string } & (
  | { meta: Omit<LibraryDrawing, 'deleted'> }
  | { revision: object; title?: string }
  | { template: { title: string } }
);

export interface OpenedDocument {
  doc: DrawingDocument;
  /** Only a drawing stays linked to the library: saved again, an earlier text or a template makes a new one. */
  libRef: LibraryRef | null;
}

export const refTo = ({ id, updatedAt, title, ownerId }: Omit<LibraryDrawing, 'deleted' | 'tags'>): LibraryRef => ({
  id,
  baseUpdatedAt: updatedAt,
  title,
  ownerId,
});

/** The drawing that the editor makes of it. Fails with a `DocumentFormatError`. */
export function openedDocument(item: LibraryItem, newId = newUuid): OpenedDocument {
  const doc = parseDocument(item.vnl);
  if ('meta' in item) {
    const { meta, ...rest } = titled(doc, item.meta.title);
    // Its text was taken before the tags were entered, and the next save proposes those of the drawing.
    return { doc: { ...rest, meta: { ...meta, tags: [...item.meta.tags] } }, libRef: refTo(item.meta) };
  }
  // What belongs to the drawing, such as its field tests, finds it by that id: it must not find the earlier text, too.
  // The text of the first save was taken before the title was entered.
  if ('revision' in item)
    return { doc: { ...titled(doc, doc.meta.title || (item.title ?? '')), id: newId() }, libRef: null };
  const now = new Date().toISOString();
  const { meta, ...rest } = titled(doc, item.template.title);
  return { doc: { ...rest, id: newId(), meta: { ...meta, createdAt: now, updatedAt: now } }, libRef: null };
}

const titled = (doc: DrawingDocument, title: string): DrawingDocument => ({
  ...doc,
  meta: { ...doc.meta, title: title || doc.meta.title },
});

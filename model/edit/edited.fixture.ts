// For the tests of this folder: runs an edit the way the editor does, on a draft of frozen records.
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { History } from '#model/drawing/history.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';

/** The objects after the edit. */
export function edited(objects: DrawingObject[], edit: (doc: DrawingDocument) => void): DrawingObject[] {
  const history = new History({ ...createDocument(), objects });
  history.exec('edit', edit);
  return history.present.objects;
}

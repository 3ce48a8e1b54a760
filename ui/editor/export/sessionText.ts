// The session as JSON. The text of every object is kept as long as the object is: after an edit only what it has changed
// is written anew, however large the drawing is.
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import type { DrawingObject } from '../../../model/drawing/objects.ts';

interface Session {
  doc: DrawingDocument;
  filePath: string | null;
  dirty: boolean;
}

/** Objects are replaced, never changed in place. */
const texts = new WeakMap<DrawingObject, string>();

/** Can be interrupted after each object that had to be written anew. */
export function* sessionText({ doc, ...rest }: Session): Generator<void, string> {
  const { objects, ...others } = doc;
  const written: string[] = [];
  for (const object of objects) {
    const kept = texts.get(object);
    const text = kept ?? JSON.stringify(object);
    written.push(text);
    if (kept !== undefined) continue;
    texts.set(object, text);
    yield;
  }
  const open = JSON.stringify({ ...rest, doc: others }).slice(0, -2); // without the two closing braces
  return `${open},"objects":[${written}]}}`;
}

// Finds the objects of a document by their id.
import { current, isDraft, original } from 'immer';
import { oncePerRecord } from '#model/perRecord.ts';
import type { DrawingDocument } from './document.ts';
import type { DrawingObject } from './objects.ts';

const positionsIn = oncePerRecord((objects: readonly DrawingObject[]) => {
  const positions = new Map<string, number>();
  for (const [i, { id }] of objects.entries()) if (!positions.has(id)) positions.set(id, i);
  return positions;
});

/** The index of the last list. Most edits leave the order alone, so that it holds for the next list as well. */
let latest: ReadonlyMap<string, number> = new Map();

function positionOf(objects: readonly DrawingObject[], id: string): number {
  const at = latest.get(id) ?? -1;
  if (objects[at]?.id === id) return at;
  latest = positionsIn(objects);
  return latest.get(id) ?? -1;
}

/** The object with the id. Inside an edit it answers for the draft as it is now, with a draft of the object. */
export function findObject(doc: Pick<DrawingDocument, 'objects'>, id: string): DrawingObject | undefined {
  const { objects } = doc;
  const settled = isDraft(objects) ? original(objects) : objects;
  if (settled && Object.isFrozen(settled)) {
    const at = positionOf(settled, id);
    // Most edits leave the order alone, so that a draft still has the object where it was.
    if (settled === objects || objects[at]?.id === id) return objects[at];
  }
  // A draft is searched as a plain list: to look at an entry of the draft would make a draft of that too.
  const at = (isDraft(objects) ? current(objects) : objects).findIndex((object) => object.id === id);
  return objects[at];
}

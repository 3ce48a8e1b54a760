// The object list of a drawing under edit. It may be an immer draft with thousands of entries, and to look at an entry
// there makes a draft of it: these functions touch only what an edit changes.
import { current, isDraft } from 'immer';
import type { DrawingDocument } from './document.ts';
import { findObject } from './objectIndex.ts';
import type { DrawingObject } from './objects.ts';

/** The objects as they are now, only for reading. */
export function plainObjects({ objects }: Pick<DrawingDocument, 'objects'>): readonly DrawingObject[] {
  return isDraft(objects) ? current(objects) : objects;
}

/** The listed objects in their order, to be changed. */
export function listedObjects({ objects }: DrawingDocument, ids: ReadonlySet<string>): DrawingObject[] {
  return objects.filter(({ id }) => ids.has(id));
}

/** Puts the objects on top, in their order. */
export function addObject(doc: DrawingDocument, ...objects: readonly DrawingObject[]): void {
  doc.objects.unshift(...objects);
}

/** Brings the list into the order of the given entries of it. Entries that are not given leave the drawing. */
export function arrange({ objects }: DrawingDocument, ordered: readonly DrawingObject[]): void {
  const places = new Map(ordered.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: DrawingObject) => places.get(id) ?? ordered.length;
  // Sorted in place: a new list in its stead would hold frozen records that the rest of the edit could not change.
  objects.sort((a, b) => placeOf(a) - placeOf(b));
  objects.length = ordered.length;
}

/** The fields of any kind of object, without those that tell objects apart. */
type Fields<O> = O extends DrawingObject ? Partial<Omit<O, 'id' | 'type'>> : never;

export function setPartParam(doc: DrawingDocument, id: string, patch: Fields<DrawingObject>): void {
  const object = findObject(doc, id);
  if (object) Object.assign(object, patch);
}

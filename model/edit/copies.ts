// Copies of objects in their own drawing: clones and mirror images. Copies hold together as the originals do: what
// followed a part follows its copy, and groups become new groups.
import { current, type Draft, isDraft } from 'immer';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { type DrawingObject, isAnnotation, isPart, newObjectId } from '#model/drawing/objects.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { followsOnly, partRefs } from './edgeReferences.ts';
import { freePoints, reflectFreePoints } from './freePoints.ts';
import { renewGroups } from './groups.ts';
import { shiftTogether } from './move.ts';
import { nextPassNumber, numberPasses } from './passNumbers.ts';
import { reflectLength, reflectPlacement } from './turn.ts';

// Pages and Node both have it, but model/ has the types of neither.
declare function structuredClone<T>(value: T): T;

/** A deep copy that can be changed. */
export const deepCopy = <T extends DrawingObject>(o: T): T => structuredClone(isDraft(o) ? current(o as Draft<T>) : o);

export const cloneOne = <T extends DrawingObject>(object: T, prefix: string): T => ({
  ...deepCopy(object),
  id: newObjectId(prefix),
});

/** Copies in the order of the originals; passes are numbered on from those in the drawing. */
function copiesOf(originals: readonly DrawingObject[], prefix: string, drawing: readonly DrawingObject[]) {
  const copyIds = new Map<string, string>();
  const copies = originals.map((original) => {
    const copy = cloneOne(original, original.type === 'dimension' ? 'dm' : prefix);
    if (copy.type !== 'dimension') copy.locked = false;
    copyIds.set(original.id, copy.id);
    return copy;
  });
  for (const ref of copies.flatMap(partRefs)) ref.obj = copyIds.get(ref.obj) ?? ref.obj;
  numberPasses(copies, nextPassNumber(drawing));
  renewGroups(copies);
  return copies;
}

/** Clones of those objects of the drawing that are listed, moved by the offset. They are not in the drawing yet. */
export function clonesOf(drawing: readonly DrawingObject[], ids: ReadonlySet<string>, offset: Vec): DrawingObject[] {
  const listed = drawing.filter(({ id }) => ids.has(id));
  const parts = listed.filter(isPart);
  const partIds = new Set(parts.map(({ id }) => id));
  // A dimension between a clone and a part that was left behind would measure how far the clone was moved.
  const dimensions = listed.filter((o) => o.type === 'dimension' && partRefs(o).every(({ obj }) => partIds.has(obj)));
  const clones = copiesOf([...parts, ...listed.filter(isAnnotation), ...dimensions], 'cl', drawing);
  shiftTogether(clones, offset);
  return clones;
}

/** The clones lie on top. The result is their ids. */
export function cloneObjects(doc: DrawingDocument, ids: ReadonlySet<string>, offset: Vec): string[] {
  const clones = clonesOf(plainObjects(doc), ids, offset);
  doc.objects.unshift(...clones);
  return clones.map(({ id }) => id);
}

/**
 * Adds mirror images of the parts about the drawing's vertical middle line, with all dimensions between them and the listed
 * free ones.
 */
export function mirrorObjects(doc: DrawingDocument, ids: ReadonlySet<string>): string[] {
  const objects = plainObjects(doc);
  const parts = objects.filter(isPart).filter(({ id }) => ids.has(id));
  const partIds = new Set(parts.map(({ id }) => id));
  const isMirrored = (o: DrawingObject) => followsOnly(o, partIds) || (ids.has(o.id) && freePoints(o).length > 0);
  const dimensions = objects.filter((o) => o.type === 'dimension' && isMirrored(o));
  const copies = copiesOf([...parts, ...dimensions], 'mr', objects);
  for (const copy of copies) {
    if (isPart(copy)) reflectPlacement(copy, 'x', 0);
    reflectLength(copy);
    reflectFreePoints(copy, 'x', 0);
  }
  doc.objects.unshift(...copies);
  return copies.map(({ id }) => id);
}

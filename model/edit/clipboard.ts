// Copying objects out of a drawing and pasting them into the same or another one.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { clonesOf, deepCopy } from './copies.ts';
import { followsAny, followsOnly, partRefs } from './edgeReferences.ts';
import { canBeMoved } from './move.ts';
import { nextPassNumber, numberPasses } from './passNumbers.ts';

/**
 * The listed objects with the weld symbols and notes on the parts among them and the dimensions between these. A listed
 * dimension of other parts stays.
 */
export function copyObjects(doc: DrawingDocument, ids: ReadonlySet<string>): DrawingObject[] {
  const objects = plainObjects(doc);
  const parts = new Set(objects.filter((o) => ids.has(o.id) && isPart(o)).map(({ id }) => id));
  const isTaken = (o: DrawingObject) => (o.type === 'dimension' ? followsOnly(o, parts) : followsAny(o, parts));
  return objects.filter((o) => isTaken(o) || (ids.has(o.id) && canBeMoved(o))).map(deepCopy);
}

/** A drawing without passes takes over the sequence as it is. Both are in the same order. */
function keepNumbers(clones: readonly DrawingObject[], copied: readonly DrawingObject[]): void {
  const originals = copied.filter((o) => o.type === 'pass');
  clones.forEach((clone, i) => {
    if (clone.type === 'pass') clone.number = originals[i]?.number ?? clone.number;
  });
}

/** Puts clones of the copied objects on top. The result is the ids of those that are attached to none of them. */
export function pasteObjects(doc: DrawingDocument, copied: readonly DrawingObject[], offset: Vec): string[] {
  const copiedIds = new Set(copied.map(({ id }) => id));
  // A note copied without its part stays on that part. Another drawing has no such part, and nothing would show there.
  const drawable = copied.filter((o) =>
    partRefs(o).every(({ obj }) => copiedIds.has(obj) || findObject(doc, obj) !== undefined),
  );
  const pasted = clonesOf(drawable, copiedIds, offset);
  const passes = pasted.filter(({ type }) => type === 'pass');
  if (plainObjects(doc).some(({ type }) => type === 'pass'))
    numberPasses(pasted, nextPassNumber([...plainObjects(doc), ...passes.slice(1)]));
  else keepNumbers(passes, drawable);
  doc.objects.unshift(...pasted);
  const ids = new Set(pasted.map(({ id }) => id));
  return pasted.filter((o) => !followsAny(o, ids)).map(({ id }) => id);
}

// The stacking order: the first object of the list lies on top.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { arrange, plainObjects } from '#model/drawing/objectList.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { clamp } from '#model/geometry/geometry.ts';

export type OrderMove = 'front' | 'back' | 'forward' | 'backward';

/** Locked objects keep their place among the others. */
export function orderObjects(doc: DrawingDocument, ids: ReadonlySet<string>, move: OrderMove): void {
  const objects = plainObjects(doc);
  const moves = (o: DrawingObject) => ids.has(o.id) && !o.locked;
  const [moving, others] = [objects.filter(moves), objects.filter((o) => !moves(o))];
  if (moving.length === 0) return;
  if (move === 'front') arrange(doc, [...moving, ...others]);
  else if (move === 'back') arrange(doc, [...others, ...moving]);
  else if (move === 'forward') arrange(doc, oneAhead(objects, moves));
  else arrange(doc, oneAhead(objects.toReversed(), moves).reverse());
}

/** Each moving object changes places with the one before it, unless that moves as well: blocks stay together. */
function oneAhead(objects: readonly DrawingObject[], moves: (o: DrawingObject) => boolean): DrawingObject[] {
  const ordered: DrawingObject[] = [];
  for (const object of objects) {
    const before = ordered.at(-1);
    if (before && moves(object) && !moves(before)) ordered.splice(-1, 0, object);
    else ordered.push(object);
  }
  return ordered;
}

/** Moves a whole group to stand right before an object, or to the end of the list. */
export function reorderGroup(doc: DrawingDocument, group: string, beforeId?: string): void {
  const objects = plainObjects(doc);
  const members = objects.filter((o) => o.group === group);
  const others = objects.filter((o) => o.group !== group);
  const at = beforeId === undefined ? others.length : others.findIndex(({ id }) => id === beforeId);
  if (members.length > 0 && at >= 0) arrange(doc, others.toSpliced(at, 0, ...members));
}

export function reorderObject(doc: DrawingDocument, id: string, index: number): void {
  const objects = plainObjects(doc);
  const others = objects.filter((o) => o.id !== id);
  const moved = objects.filter((o) => o.id === id);
  if (moved.length > 0) arrange(doc, others.toSpliced(clamp(index, 0, others.length), 0, ...moved));
}

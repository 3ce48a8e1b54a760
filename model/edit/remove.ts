// Removing objects together with what depends on them.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { arrange, plainObjects } from '#model/drawing/objectList.ts';
import { followsAny } from './edgeReferences.ts';

/** A listed object that is locked stays. What follows a part goes with it, even when locked itself. */
export function removeObjects(doc: DrawingDocument, ids: ReadonlySet<string>): void {
  const objects = plainObjects(doc);
  const gone = new Set(objects.filter((o) => ids.has(o.id) && !o.locked).map((o) => o.id));
  const staying = objects.filter((o) => !gone.has(o.id) && !followsAny(o, gone));
  if (gone.size > 0) arrange(doc, staying);
}

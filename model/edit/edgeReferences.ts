// How dimensions, weld symbols and notes name the parts and edges that they follow.
import type { EdgeRef } from '#model/drawing/annotations/dimension.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { isRecord } from '#model/read.ts';

/** The records inside an object that name a part. An anchor on a whole part names no edge. */
export function partRefs(o: DrawingObject): (EdgeRef | { obj: string })[] {
  if (o.type === 'dimension') return Array.isArray(o.refs) ? o.refs.filter((ref) => isRecord(ref)) : [];
  if (o.type !== 'weld' && o.type !== 'note') return [];
  if (o.anchor?.kind === 'obj') return [o.anchor];
  return o.anchor?.kind === 'edge' && isRecord(o.anchor.ref) ? [o.anchor.ref] : [];
}

export const followsAny = (o: DrawingObject, parts: ReadonlySet<string>): boolean =>
  partRefs(o).some(({ obj }) => parts.has(obj));

/** Whether the object follows parts, and none but these. */
export function followsOnly(o: DrawingObject, parts: ReadonlySet<string>): boolean {
  const refs = partRefs(o);
  return refs.length > 0 && refs.every(({ obj }) => parts.has(obj));
}

/** Gives every reference to an edge of the part the edge's new name. */
export function renameRefs(doc: DrawingDocument, part: string, rename: (edge: string) => string): void {
  const only = new Set([part]);
  for (const ref of doc.objects.filter((o) => followsAny(o, only)).flatMap(partRefs))
    if (ref.obj === part && 'edge' in ref) ref.edge = rename(ref.edge);
}

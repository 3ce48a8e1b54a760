// Edits of a freeform outline inside its drawing: what refers to an edge stays on its stretch of the outline.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import type { FreeformSegment } from '#model/drawing/objects.ts';
import {
  deleteVertex,
  renameAfterDelete,
  renameAfterSplit,
  setSegKind,
  splitSeg,
} from '#model/drawing/parts/freeformEdits.ts';
import { renameRefs } from './edgeReferences.ts';

export type FreeformEdit =
  | { op: 'split'; seg: number }
  | { op: 'kind'; seg: number; kind: FreeformSegment['kind'] }
  | { op: 'deleteVertex'; vertex: number };

/** A vertex or a segment of a freeform shape, counted from 0. */
export interface FreeformPlace {
  kind: 'v' | 's';
  i: number;
}

/** What is to be selected after the edit. A locked shape and a place outside the outline change nothing. */
export function editFreeform(doc: DrawingDocument, id: string, edit: FreeformEdit): FreeformPlace | undefined {
  const shape = findObject(doc, id);
  if (shape?.type !== 'shape' || shape.locked || !shape.segs) return undefined;
  if (edit.op === 'deleteVertex') {
    const corners = shape.pts.length;
    if (deleteVertex(shape, edit.vertex)) renameRefs(doc, id, renameAfterDelete(edit.vertex, corners));
    return undefined;
  }
  if (!shape.pts[edit.seg]) return undefined;
  if (edit.op === 'kind') {
    setSegKind(shape, edit.seg, edit.kind);
    return { kind: 's', i: edit.seg };
  }
  const i = splitSeg(shape, edit.seg);
  if (i === undefined) return undefined;
  renameRefs(doc, id, renameAfterSplit(edit.seg));
  return { kind: 'v', i };
}

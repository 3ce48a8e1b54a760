// The weld symbol or note that a click would place at a picked anchor: preview and placing must agree.
import { type AnnotationAnchor, anchoredPassLabel, resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { clampWeldOffset } from '#model/drawing/annotations/annotationWeld.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import {
  makeNote,
  makeWeldSymbol,
  type NoteAnnotation,
  type ViewNumber,
  visibleOnlyIn,
  type WeldAnnotation,
} from '#model/drawing/objects.ts';
import { sub, type Vec } from '#model/geometry/geometry.ts';
import { defaultWeldSymbol } from '#model/symbol/weldSymbol.ts';
import { nextNumber } from './passNumbers.ts';

/** None when the anchor no longer resolves. */
export function placedWeld(
  doc: DrawingDocument,
  view: ViewNumber,
  anchor: AnnotationAnchor,
  at: Vec,
): WeldAnnotation | undefined {
  const tip = resolveAnchor(doc, anchor);
  if (!tip) return undefined;
  const symbol = defaultWeldSymbol(doc.settings.standard);
  return makeWeldSymbol({ anchor, offset: clampWeldOffset(sub(at, tip)), symbol, visible: visibleOnlyIn(view) });
}

/** An empty text becomes the label of the pass that the note points at, else the default one. */
export function placedNote(
  doc: DrawingDocument,
  view: ViewNumber,
  anchor: AnnotationAnchor,
  at: Vec,
  text: string,
  defaultText: string,
): NoteAnnotation | undefined {
  const note = emptyNote(doc, view, anchor, at);
  return note && { ...note, text: text.trim() || anchoredPassLabel(doc, anchor) || defaultText };
}

/** Numbered on from the drawing's other balloons. */
export function placedBalloon(
  doc: DrawingDocument,
  view: ViewNumber,
  anchor: AnnotationAnchor,
  at: Vec,
): NoteAnnotation | undefined {
  const note = emptyNote(doc, view, anchor, at);
  const number = nextNumber(doc.objects.map((o) => (o.type === 'note' && o.balloon ? o.number : 0)));
  return note && { ...note, balloon: true, number };
}

function emptyNote(doc: DrawingDocument, view: ViewNumber, anchor: AnnotationAnchor, at: Vec) {
  const tip = resolveAnchor(doc, anchor);
  return tip ? makeNote({ anchor, offset: sub(at, tip), visible: visibleOnlyIn(view) }) : undefined;
}

// Annotations on a sheet that shows the parts small. They stay large enough to be read, so they lie in a frame of their
// own, in which the parts are that many times smaller than in the drawing.
import { type BBox, dot, len, mul, scaleBox, unionBBox } from '#model/geometry/geometry.ts';
import type { DrawingDocument } from '../document.ts';
import { type Annotation, type DimensionObject, type DrawingObject, isPart, type TextAnnotation } from '../objects.ts';
import { axisFirst, middleAlong, sharedDirection } from '../parts/edgePair.ts';
import { partBBox } from '../parts/outline.ts';
import { anchorMarker, resolveAnchor } from './anchor.ts';
import { textBBox } from './annotationText.ts';
import { standClear } from './clearance.ts';
import { findEdges } from './dimension.ts';

export type Marking = DimensionObject | Annotation;

/** What stands beside and on the objects' parts, in the same order. What no longer has a place is left out. */
export function paperAnnotations(
  doc: DrawingDocument,
  objects: readonly DrawingObject[],
  smaller: number,
): readonly Marking[] {
  const parts = objects.filter(isPart);
  const markings = objects.filter((object) => !isPart(object));
  if (smaller === 1) return markings;
  const around = parts.map(partBBox).reduce<BBox | null>(unionBBox, null);
  const placed = markings.flatMap((marking) => inFrame(doc, marking, smaller, around) ?? []);
  const passes = parts.filter(({ type }) => type === 'pass').map((pass) => scaleBox(partBBox(pass), 1 / smaller));
  return standClear(
    doc,
    placed.toSorted((one, other) => rank(one) - rank(other)),
    passes,
    smaller,
  );
}

/** Ranks markings: those with the fewest places to go to come first, and the lines of a longer text in their order. */
function rank(marking: Marking): number {
  if (marking.type === 'dimension') return 0;
  return marking.type === 'text' ? 2 + Math.abs(marking.y) : 1;
}

function inFrame(doc: DrawingDocument, marking: Marking, smaller: number, parts: BBox | null): Marking | null {
  if (marking.type === 'dimension') return { ...marking, offset: paperOffset(doc, marking, smaller) };
  if (marking.type === 'text') return beside(marking, smaller, parts);
  const tip = resolveAnchor(doc, marking.anchor);
  if (!tip) return null;
  // It grows as a whole from its tip.
  const anchor = { kind: 'point', p: mul(tip, 1 / smaller), marker: anchorMarker(marking.anchor) } as const;
  const reach = len(marking.offset);
  const offset = reach > 0 ? mul(marking.offset, onPaper(reach, ARROW, smaller) / reach) : marking.offset;
  return { ...marking, anchor, offset };
}

/** So far dimensions keep their distance from the parts, and arrows their length. What is beyond shrinks with the parts. */
const [BESIDE, ARROW] = [30, 60];

const onPaper = (distance: number, kept: number, smaller: number): number =>
  Math.sign(distance) * (Math.min(Math.abs(distance), kept) + Math.max(0, Math.abs(distance) - kept) / smaller);

/** An arc of this radius has room for its arrows. */
const ARC_ROOM = 10;

function paperOffset(doc: DrawingDocument, { kind, refs, offset }: DimensionObject, smaller: number): number {
  if (kind === 'angle') return Math.max(offset / smaller, Math.min(offset, ARC_ROOM));
  const [first, second] = findEdges(doc, refs) ?? [];
  if (!first || !second) return onPaper(offset, BESIDE, smaller);
  const [leading, other] = kind === 'diameter' ? axisFirst(first, second) : [first, second];
  const direction = sharedDirection(leading, other);
  const ends = [first.a, first.b, second.a, second.b].map((end) => dot(end, direction));
  const middle = middleAlong(direction, first, second);
  const place = middle + offset;
  // Between the ends of its edges it stays where it is, beyond them it keeps its distance.
  const nearest = Math.max(Math.min(...ends), Math.min(Math.max(...ends), place));
  return (nearest - middle) / smaller + onPaper(place - nearest, BESIDE, smaller);
}

/** The place by which a text holds on to the parts, as a share of its width from the left. */
const HELD = { left: 0, center: 0.5, right: 1 };

/** A text beside, above or below the parts grows away from them. */
function beside(text: TextAnnotation, smaller: number, parts: BBox | null): TextAnnotation | null {
  const box = textBBox(text);
  if (!box) return null;
  const [w, h] = [box.maxX - box.minX, box.maxY - box.minY];
  const held = (low: number, high: number, first = low, last = high, among = 0.5) =>
    high <= first ? 1 : low >= last ? 0 : among;
  const x = w * held(box.minX, box.maxX, parts?.minX, parts?.maxX, HELD[text.align]);
  const y = h * held(box.minY, box.maxY, parts?.minY, parts?.maxY);
  return { ...text, x: (box.minX + x) / smaller - x, y: (box.minY + y) / smaller - y };
}

// What a view shows, drawn for paper. However small the parts are there, what is written beside them can be read: it lies
// in a group of its own, whose lengths are as many times larger as its transform says.
import { annotationBBox } from '#model/drawing/annotations/annotations.ts';
import { drawDimension } from '#model/drawing/annotations/dimension.ts';
import { dimensionPoints } from '#model/drawing/annotations/dimensionHit.ts';
import { objectBox } from '#model/drawing/annotations/objectBox.ts';
import { type Marking, paperAnnotations } from '#model/drawing/annotations/paperAnnotations.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, type ViewNumber } from '#model/drawing/objects.ts';
import { type BBox, bboxOf, mul, scaleBox, unionBBox, type Vec } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';
import { projectionFor } from '#model/projection/buildProjection.ts';
import type { ProjectionKind } from '#model/projection/prism.ts';
import { AnnotationShape } from './annotation.ts';
import { dimensionText, measureLines } from './dimension.ts';
import { bodyLines, laneTexts } from './projection.ts';
import { drawnObjects, objectSvg } from './scene.ts';
import type { Theme } from './theme.ts';

export interface PaperScene {
  markup: string;
  /** In mm of the drawing; null when there is nothing to see. */
  box: BBox | null;
}
export interface PaperLook {
  theme: Theme;
  /** What the names of the scene's definitions begin with. */
  prefix: string;
  /** How many times smaller on paper the parts are than what is written beside them. */
  smaller: number;
}

/** The class of the group beside the parts. */
export const MARKINGS = 'markings';
/** No text is printed smaller, but for indices and the numbers of passes (mm). */
export const SMALLEST_PRINT = 1.8;
/** The smallest texts in a drawing of true size (mm). */
export const SMALLEST_TEXT = 2.6;

/** How many times smaller the parts have to be for every text to be readable at this scale. */
export const readableAt = (scale: number): number => Math.max(1, SMALLEST_PRINT / (SMALLEST_TEXT * scale));

const markingsGroup = (smaller: number, content: string): string =>
  element('g', { class: MARKINGS, transform: `scale(${smaller})` }, content);

export function paperScene(doc: DrawingDocument, view: ViewNumber, { theme, prefix, smaller }: PaperLook): PaperScene {
  // What has no place in the drawing any more, or was spoilt by a damaged file, has no box either.
  const objects = drawnObjects(doc.objects, view).filter((object) => objectBox(doc, object) !== null);
  const parts = objects.filter(isPart);
  const markings = paperAnnotations(doc, objects, smaller).map((marking) => drawn(doc, marking, theme, smaller));
  const boxes = [
    ...parts.map((part) => objectBox(doc, part)),
    ...markings.map(({ box }) => box && scaleBox(box, smaller)),
  ];
  const box = boxes.filter((found) => found !== null).reduce<BBox | null>(unionBBox, null);
  const markup = [
    ...parts.map((part) => objectSvg(doc, part, prefix, theme)),
    // No line of one dimension runs through the text of another one.
    markingsGroup(smaller, [...markings.map(({ lines }) => lines), ...markings.map(({ texts }) => texts)].join('')),
  ];
  return { markup: element('g', {}, markup.join('')), box: box && box.minX <= box.maxX ? box : null };
}

interface DrawnMarking {
  lines: string;
  texts: string;
  box: BBox | null;
}

function drawn(doc: DrawingDocument, marking: Marking, theme: Theme, smaller: number): DrawnMarking {
  if (marking.type !== 'dimension') {
    return { lines: '', texts: AnnotationShape(doc, marking, theme), box: annotationBBox(doc, marking) };
  }
  const dimension = drawDimension(doc, marking, smaller);
  if (!dimension) return { lines: '', texts: '', box: null };
  const [lines, texts] = [measureLines(dimension, theme), dimensionText(dimension, theme)];
  return { lines, texts, box: bboxOf(dimensionPoints(dimension)) };
}

/** A view from above, from below or from the left. */
export function paperProjection(
  doc: DrawingDocument,
  kind: ProjectionKind,
  hidden: boolean,
  { theme, prefix, smaller }: PaperLook,
): PaperScene {
  const projection = projectionFor(doc, kind, hidden, smaller);
  const place = (p: Vec) => mul(p, 1 / smaller);
  const dims = projection.dims.map(({ a, b, ea, eb, ...dim }) => ({
    ...dim,
    a: place(a),
    b: place(b),
    ea: place(ea),
    eb: place(eb),
  }));
  const notes = projection.notes.map((note) => ({ ...note, at: place(note.at) }));
  const beside = markingsGroup(smaller, laneTexts({ dims, notes }, theme));
  return { markup: element('g', {}, bodyLines(projection, theme, prefix) + beside), box: projection.bbox };
}

// How weld symbols, texts and notes are drawn.
import { noteGeometry } from '#model/drawing/annotations/annotationNote.ts';
import { textMetrics } from '#model/drawing/annotations/annotationText.ts';
import { weldGeometry } from '#model/drawing/annotations/annotationWeld.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { Annotation, NoteAnnotation, TextAnnotation, WeldAnnotation } from '#model/drawing/objects.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { type Attributes, element, escapeMarkup } from '#model/markup.ts';
import { oneOf } from '#model/read.ts';
import { type TextAnchor, translateItem } from '#model/symbol/symbolItems.ts';
import { itemSvg } from '#model/symbol/symbolSvg.ts';
import { Arrowhead } from './dimension.ts';
import { SCENE_FONT, type Theme, textFill } from './theme.ts';

/** The colour stands for all of the theme's. Empty when the annotation has no place. */
export function AnnotationShape(
  doc: DrawingDocument,
  o: Annotation,
  theme: Theme,
  color?: string,
  opacity?: number,
): string {
  const frame = { 'data-id': o.id, opacity };
  if (o.type === 'weld') return weld(doc, o, frame, color ?? theme.line);
  const fill = color ?? textFill(theme, o.color);
  return o.type === 'text' ? text(o, frame, fill) : note(doc, o, frame, theme, color ?? theme.line, fill);
}

function weld(doc: DrawingDocument, o: WeldAnnotation, frame: Attributes, color: string): string {
  const geometry = weldGeometry(doc, o);
  if (!geometry) return '';
  const { layout, translate } = geometry;
  // In its place, without a transform: on the page each of those costs time whenever anything moves.
  const items = layout.items.map((item) =>
    itemSvg(translateItem(item, translate.y, translate.x), color, 1, SCENE_FONT['font-family']),
  );
  return element('g', { ...frame, ...SCENE_FONT }, items.join(''));
}

/** Where a line of text is tied to its box, from 0 on the left to 1 on the right. */
const ALIGNMENTS = { left: [0, 'start'], center: [0.5, 'middle'], right: [1, 'end'] } as const;

type TextAlign = TextAnnotation['align'];

function text(o: TextAnnotation, frame: Attributes, fill: string): string {
  const { lines, size, lineHeight, w } = textMetrics(o);
  const [share, anchor] = ALIGNMENTS[oneOf<TextAlign, TextAlign>(o.align, ['center', 'right'], 'left')];
  const first = { x: o.x + share * w, y: o.y + 0.85 * size };
  return element('g', frame, textLines(lines, first, { size, lineHeight, anchor, fill }));
}

function note(
  doc: DrawingDocument,
  o: NoteAnnotation,
  frame: Attributes,
  theme: Theme,
  color: string,
  fill: string,
): string {
  const geometry = noteGeometry(doc, o);
  if (!geometry) return '';
  const { tip, leaderEnd, marker, shoulder, circle, lines, textAt, textAnchor, size, lineHeight } = geometry;
  const line = (a: Vec, b: Vec) =>
    element('line', { x1: a.x, y1: a.y, x2: b.x, y2: b.y, stroke: color, 'stroke-width': theme.dimW * 1.4 });
  const balloon = { fill: '#fff', stroke: color, 'stroke-width': theme.dimW * 1.6 };
  const shapes = [
    line(tip, leaderEnd),
    marker === 'arrow' ? Arrowhead(tip, leaderEnd, color) : '',
    marker === 'dot' ? element('circle', { cx: tip.x, cy: tip.y, r: 0.75, fill: color }) : '',
    shoulder ? line(...shoulder) : '',
    circle ? element('circle', { cx: circle.c.x, cy: circle.c.y, r: circle.r, ...balloon }) : '',
    textLines(lines, textAt, { size, lineHeight, anchor: textAnchor, fill }),
  ];
  return element('g', frame, shapes.join(''));
}

interface LineStyle {
  size: number;
  lineHeight: number;
  anchor: TextAnchor;
  fill: string;
}

/** The lines stand under each other, the first one's baseline on the point. */
function textLines(lines: readonly string[], { x, y }: Vec, { size, lineHeight, anchor, fill }: LineStyle): string {
  const style = { 'font-size': size, 'text-anchor': anchor, ...SCENE_FONT, fill };
  return lines.map((line, i) => element('text', { x, y: y + i * lineHeight, ...style }, escapeMarkup(line))).join('');
}

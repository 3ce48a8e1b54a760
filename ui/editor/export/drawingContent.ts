// The shown view as it goes onto a sheet: true to scale, while its lines keep their own measures, and its texts a size that
// can be read.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { inflate } from '#model/geometry/geometry.ts';
import { plainNumber } from '#model/rounding.ts';
import { PADDING_MM, svgFile } from '#ui/drawing/picture/renderSvg.ts';
import { num, parse, setAttributes } from '#ui/drawing/picture/svgDocument.ts';
import { SceneDefs } from '#ui/drawing/scene/definitions.ts';
import { MARKINGS, paperProjection, paperScene, readableAt, SMALLEST_PRINT } from '#ui/drawing/scene/paperScene.ts';
import { ProjectionDefs } from '#ui/drawing/scene/projection.ts';
import { useProjection } from '#ui/drawing/scene/projectionStore.ts';
import { themeOf } from '#ui/drawing/scene/theme.ts';
import type { Rect } from './paper.ts';

/** The box is in millimetres of the drawing. */
export interface DrawingContent extends Rect {
  root: Element;
  /** How many times smaller the parts are than what is written beside them. */
  smaller: number;
}

/**
 * For a place that is drawn at this scale. What is written beside the parts is so many times larger than they are. Null
 * when the view shows nothing.
 */
export function drawingContent(
  doc: DrawingDocument,
  view: ViewNumber,
  scale: number,
  smaller = readableAt(scale),
): DrawingContent | null {
  const { kind, hidden } = useProjection.getState();
  const theme = {
    ...themeOf(doc.settings.style),
    bg: '#ffffff',
    numberHeight: SMALLEST_PRINT / scale,
    passScale: scale,
  };
  const look = { theme, prefix: 'ex', smaller };
  const { markup, box } = kind === 'section' ? paperScene(doc, view, look) : paperProjection(doc, kind, hidden, look);
  const definitions = SceneDefs('ex', theme) + ProjectionDefs('ex', theme);
  const picture = box && svgFile(inflate(box, PADDING_MM), true, definitions, markup);
  if (!picture) return null;
  const root = parse(picture.svg);
  const [x = 0, y = 0] = root.getAttribute('viewBox')?.split(' ').map(Number) ?? [];
  return { root, x, y, w: picture.widthMm, h: picture.heightMm, smaller };
}

/**
 * The markup for a place that is drawn at this scale. Lines are as wide there, and dashes and hatching as dense, as at 1:1;
 * the edges around texts are scaled with these. Each copy on a page needs ids of its own: the fills of a hidden one are
 * missing in all others.
 */
export function contentMarkup({ root, smaller }: DrawingContent, scale: number, prefix: string): string {
  const copy = root.cloneNode(true) as Element;
  const unscaled = (line: Element, value: string | null) =>
    plainNumber((num(value) ?? 0) / (line.closest(`.${MARKINGS}`) ? scale * smaller : scale));
  for (const line of copy.querySelectorAll('[stroke-width]:not(text, pattern *)'))
    line.setAttribute('stroke-width', unscaled(line, line.getAttribute('stroke-width')));
  for (const line of copy.querySelectorAll('[stroke-dasharray]:not(pattern *)')) {
    const dashes = line.getAttribute('stroke-dasharray')?.split(/[\s,]+/) ?? [];
    line.setAttribute('stroke-dasharray', dashes.map((dash) => unscaled(line, dash)).join(' '));
  }
  for (const pattern of copy.querySelectorAll('pattern')) {
    const own = pattern.getAttribute('patternTransform') ?? '';
    setAttributes(pattern, { patternTransform: `${own} scale(${plainNumber(1 / scale)})`.trim() });
  }
  for (const named of copy.querySelectorAll('[id]')) named.id = `${prefix}-${named.id}`;
  for (const name of ['fill', 'clip-path'])
    for (const user of copy.querySelectorAll(`[${name}^="url(#"]`))
      user.setAttribute(name, `${user.getAttribute(name)}`.replace('#', `#${prefix}-`));
  return copy.innerHTML;
}

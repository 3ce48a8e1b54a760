// Views of a drawing as SVG files of their own, in millimetres of the drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { type BBox, inflate } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';
import { projectionFor } from '#model/projection/buildProjection.ts';
import type { ProjectionKind } from '#model/projection/prism.ts';
import { plainNumber } from '#model/rounding.ts';
import { SceneDefs } from '../scene/definitions.ts';
import { ProjectionDefs, ProjectionShape } from '../scene/projection.ts';
import { Scene2, sceneBBox } from '../scene/scene.ts';
import { themeOf } from '../scene/theme.ts';
import { SVG_NS, XML_HEAD } from './svgDocument.ts';

export interface RenderedSvg {
  svg: string;
  widthMm: number;
  heightMm: number;
}

/** Around a view. */
export const PADDING_MM = 6;

/** What a view from above, from below or from the left shows, with some room around it, or exactly the region. */
export function renderProjectionSvg(
  doc: DrawingDocument,
  kind: ProjectionKind,
  hidden: boolean,
  transparent: boolean,
  region?: BBox,
): RenderedSvg | null {
  const projection = projectionFor(doc, kind, hidden);
  const box = region ?? (projection.bbox && inflate(projection.bbox, PADDING_MM));
  const theme = themeOf(doc.settings.style);
  return box && svgFile(box, transparent, ProjectionDefs('pj', theme), ProjectionShape(projection, theme, 'pj'));
}

/**
 * One view with some room around it, or exactly the region. Null when there is nothing to show. Pictures that stand in one
 * page each need a prefix of their own for their definitions.
 */
export function renderViewSvg(
  doc: DrawingDocument,
  view: ViewNumber,
  transparent: boolean,
  region: BBox | null = paddedBox(doc, view),
  prefix = 'ex',
): RenderedSvg | null {
  if (region === null) return null;
  const theme = { ...themeOf(doc.settings.style), bg: transparent ? 'transparent' : '#ffffff' };
  return svgFile(region, transparent, SceneDefs(prefix, theme), Scene2(doc, view, prefix, theme));
}

function paddedBox(doc: DrawingDocument, view: ViewNumber): BBox | null {
  const box = sceneBBox(doc, view);
  return box && inflate(box, PADDING_MM);
}

/** What the box shows of a scene, at its true size. Its lengths are in mm, or in another unit of so many mm. */
export function svgFile(
  box: BBox,
  transparent: boolean,
  definitions: string,
  scene: string,
  unit = 1,
): RenderedSvg | null {
  const { minX: x, minY: y } = box;
  const [width, height] = [box.maxX - x, box.maxY - y];
  if (!(width > 0 && height > 0)) return null;
  const [w, h] = [plainNumber(width), plainNumber(height)];
  const viewBox = `${plainNumber(x)} ${plainNumber(y)} ${w} ${h}`;
  const ground = transparent ? '' : element('rect', { x, y, width, height, fill: '#ffffff' });
  const [widthMm, heightMm] = [unit * width, unit * height];
  const size = { width: `${plainNumber(widthMm)}mm`, height: `${plainNumber(heightMm)}mm` };
  const root = { xmlns: SVG_NS, viewBox, ...size };
  const svg = `${XML_HEAD}${element('svg', root, definitions + ground + scene)}`;
  return { svg, widthMm, heightMm };
}

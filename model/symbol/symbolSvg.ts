// A laid-out weld symbol as an SVG document of its own.
import { coordinate } from '#model/geometry/svgPath.ts';
import { type Attributes, element as anyElement, escapeMarkup } from '#model/markup.ts';
import type { SymbolItem } from './symbolItems.ts';
import type { WeldSymbolLayout } from './symbolLayout.ts';

export type DrawingStyle = 'default' | 'contrast' | 'bw';

export const STYLE_COLOR: Record<DrawingStyle, string> = { default: '#1F2328', contrast: '#000000', bw: '#000000' };
export const STYLE_SCALE: Record<DrawingStyle, number> = { default: 1, contrast: 1.6, bw: 1 };

export interface SymbolSvgOptions {
  style?: DrawingStyle;
  /** Instead of the style's colour. */
  color?: string;
  /** On top of the style's scale. */
  strokeScale?: number;
  /** Millimetres around the symbol. */
  padding?: number;
  fontFamily?: string;
  /** Gives the size in pixels; without it, in millimetres. */
  pxPerMm?: number;
  background?: string;
}

export function renderWeldSymbolSvg(layout: WeldSymbolLayout, opts: SymbolSvgOptions = {}): string {
  const { style = 'default', padding = 2, fontFamily = "Inter, 'Segoe UI', Arial, sans-serif", pxPerMm } = opts;
  const color = opts.color ?? STYLE_COLOR[style];
  const strokeScale = STYLE_SCALE[style] * (opts.strokeScale ?? 1);
  const { minX, minY, maxX, maxY } = layout.bounds;
  const box = {
    x: minX - padding,
    y: minY - padding,
    width: maxX - minX + 2 * padding,
    height: maxY - minY + 2 * padding,
  };
  const size = (mm: number) => (pxPerMm === undefined ? `${coordinate(mm)}mm` : mm * pxPerMm);
  const root = {
    xmlns: 'http://www.w3.org/2000/svg',
    width: size(box.width),
    height: size(box.height),
    viewBox: Object.values(box).map(coordinate).join(' '),
  };
  const background = opts.background === undefined ? '' : element('rect', { ...box, fill: opts.background });
  const items = layout.items.map((item) => itemSvg(item, color, strokeScale, fontFamily));
  return element('svg', root, background + items.join(''));
}

/** k scales the strokes. */
export function itemSvg(item: SymbolItem, color: string, k: number, font: string): string {
  const role = { 'data-role': item.role };
  if (item.kind === 'text') {
    const { x, y, fontSize, anchor, text } = item;
    const type = { 'font-size': fontSize, 'text-anchor': anchor, 'font-family': font };
    return element('text', { x, y, ...type, fill: color, ...role }, escapeMarkup(text));
  }
  const stroke = { stroke: color, 'stroke-width': item.width * k };
  if (item.kind === 'line') {
    const { x1, y1, x2, y2, dash } = item;
    return element('line', { x1, y1, x2, y2, ...stroke, 'stroke-dasharray': dash?.map(coordinate).join(' '), ...role });
  }
  const fill = item.fill ? color : 'none';
  if (item.kind === 'circle') {
    const { cx, cy, r } = item;
    return element('circle', { cx, cy, r, fill, ...stroke, ...role });
  }
  return element('path', {
    d: item.d,
    fill,
    ...stroke,
    'stroke-linejoin': 'round',
    'stroke-linecap': 'round',
    ...role,
  });
}

const element = (name: string, attributes: Attributes, content?: string): string =>
  anyElement(name, attributes, content, coordinate);

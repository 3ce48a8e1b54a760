// How a resolved dimension is drawn.
import type { DimensionDrawing } from '#model/drawing/annotations/dimension.ts';
import { ARROW_HALF_W, ARROW_LEN, type DimensionArc, TEXT_H } from '#model/drawing/annotations/dimensionLines.ts';
import { atAngle } from '#model/drawing/parts/edgeShape.ts';
import { add, mul, norm, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import { element, escapeMarkup } from '#model/markup.ts';
import { plainNumber } from '#model/rounding.ts';
import { pointList } from './svg.ts';
import { SCENE_FONT, type Theme } from './theme.ts';

/** The colour stands for all of the theme's. */
export function DimensionShape(drawing: DimensionDrawing, theme: Theme, color = theme.dim, opacity?: number): string {
  const text = dimensionText(drawing, theme, color === theme.dim ? theme.text : color);
  return element('g', { opacity }, measureLines(drawing, theme, color) + text);
}

export function measureLines({ lines, arcs, arrows }: DimensionDrawing, theme: Theme, color = theme.dim): string {
  const stroke = { stroke: color, 'stroke-width': theme.dimW };
  return [
    ...lines.map(([a, b]) => element('line', { x1: a.x, y1: a.y, x2: b.x, y2: b.y, ...stroke })),
    ...arcs.map((arc) => element('path', { d: arcPath(arc), fill: 'none', ...stroke })),
    ...arrows.map(({ tip, dir }) => arrowhead(tip, dir, color)),
  ].join('');
}

export function dimensionText({ text }: DimensionDrawing, theme: Theme, fill = theme.text): string {
  const { at, angle, base, sub } = text;
  const { x, y } = at;
  const turned = { transform: `translate(${plainNumber(x)} ${plainNumber(y)}) rotate(${plainNumber(angle)})` };
  const type = {
    ...(angle === 0 ? { x, y } : turned),
    'text-anchor': 'middle',
    'dominant-baseline': 'central',
    'font-size': TEXT_H,
    ...SCENE_FONT,
    fill,
  };
  // The lines behind the text are covered in the colour of the surface.
  const halo = { stroke: theme.bg, 'stroke-width': 0.7, 'paint-order': 'stroke' };
  const index = sub ? element('tspan', { 'font-size': TEXT_H * 0.64, dy: TEXT_H * 0.22 }, escapeMarkup(sub)) : '';
  return element('text', { ...type, ...halo }, escapeMarkup(base) + index);
}

export function arcPath({ center, r, a0, sweep }: DimensionArc): string {
  const [from, to] = [a0, a0 + sweep].map((angle) => add(center, mul(atAngle(angle), r)));
  const [large, clockwise] = [Math.abs(sweep) > Math.PI, sweep > 0];
  return ['M', from?.x, from?.y, 'A', r, r, 0, Number(large), Number(clockwise), to?.x, to?.y].join(' ');
}

/** The head of a leader that comes from the given point. */
export const Arrowhead = (tip: Vec, from: Vec, color: string): string => arrowhead(tip, norm(sub(tip, from)), color);

export function arrowhead(
  tip: Vec,
  dir: Vec,
  fill: string,
  { length, halfWidth } = { length: ARROW_LEN, halfWidth: ARROW_HALF_W },
): string {
  const base = sub(tip, mul(dir, length));
  const aside = mul(perp(dir), halfWidth);
  return element('polygon', { points: pointList([tip, add(base, aside), sub(base, aside)]), fill });
}

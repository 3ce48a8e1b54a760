// The fills that the parts of a scene refer to. All patterns are in mm of the drawing.
import { element } from '#model/markup.ts';
import { definitionId } from './svg.ts';
import type { Theme } from './theme.ts';

/** Between two hatch lines. */
export const HATCH_SPACING = 2.4;

/** Every SVG with parts in it holds them once for each prefix. */
export function SceneDefs(prefix: string, theme: Theme): string {
  const stops = [theme.fillA, theme.fillB].map((color, offset) => element('stop', { offset, 'stop-color': color }));
  const gradient = { id: definitionId(prefix, 'fill'), x1: 0, y1: 0, x2: 1, y2: 1 };
  const hatch = (direction: 'up' | 'down', degrees: number) =>
    tile(
      definitionId(prefix, 'hatch', direction),
      HATCH_SPACING,
      stripe(HATCH_SPACING, theme.hatch, theme.hatchW),
      degrees,
    );
  const dot = { cx: 0.6, cy: 0.6, r: 0.16, fill: '#000000', opacity: 0.55 };
  return element(
    'defs',
    {},
    element('linearGradient', gradient, stops.join('')) +
      hatch('up', 45) +
      hatch('down', -45) +
      tile(
        definitionId(prefix, 'sideB'),
        1.2,
        ground(1.2, theme.mono ? '#ffffff' : '#eef3fc') + (theme.mono ? element('circle', dot) : ''),
      ) +
      tile(definitionId(prefix, 'pen'), 1.6, ground(1.6, '#ffffff') + stripe(1.6, theme.pass, 0.3, 0.7), 45),
  );
}

export function tile(id: string, size: number, content: string, degrees?: number): string {
  const patternTransform = degrees && `rotate(${degrees})`;
  return element(
    'pattern',
    { id, width: size, height: size, patternUnits: 'userSpaceOnUse', patternTransform },
    content,
  );
}
const ground = (size: number, fill: string) => element('rect', { width: size, height: size, fill });
const stripe = (length: number, stroke: string, width: number, opacity?: number) =>
  element('line', { x1: 0, y1: 0, x2: 0, y2: length, stroke, 'stroke-width': width, opacity });

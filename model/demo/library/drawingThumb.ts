// A small picture of a drawing's joint with its passes, whichever view they were drawn in.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, type Part } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { bboxOf, type Vec } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';

/**
 * Left free on every side, in units of the viewBox: 320 by 220 leaves 292 by 192 for the joint.
 */
const MARGIN = 14;

const METAL = { fill: '#e3e8ef', stroke: '#1f2a37', 'stroke-width': 1.1 };
const WELD = { fill: '#f4b183', stroke: '#7a3d12', 'stroke-width': 0.8 };

/**
 * Passes go by entry 2 of `visible`, all other parts by entry 1. Only an explicit false hides a
 * part; a missing entry shows it.
 */
const isShown = ({ type, visible }: Part): boolean => visible[type === 'pass' ? 2 : 1] !== false;

export function drawingThumbSvg(doc: DrawingDocument, width = 320, height = 220): string {
  const shown = doc.objects.filter(isPart).filter(isShown);
  const outlines = shown.flatMap((part) => {
    const points = worldOutline(part);
    return points.length < 2 ? [] : [{ points, look: part.type === 'pass' ? WELD : METAL }];
  });
  const { minX, minY, maxX, maxY } = bboxOf(outlines.flatMap(({ points }) => points));
  // A drawing without width or height would lead to a division by zero below, hence the tiny
  // extent in its place.
  const [w, h] = [maxX - minX || 1e-6, maxY - minY || 1e-6];
  // The smaller ratio keeps the proportions and fits both ways. A joint of 100 by 50 gets
  // min(2.92, 3.84) = 2.92, so it is drawn 292 by 146 and centred with left 14 and top 37.
  const scale = Math.min((width - 2 * MARGIN) / w, (height - 2 * MARGIN) / h);
  const [left, top] = [(width - w * scale) / 2, (height - h * scale) / 2];
  const place = ({ x, y }: Vec) => `${((x - minX) * scale + left).toFixed(1)} ${((y - minY) * scale + top).toFixed(1)}`;
  const paths = outlines.map(({ points, look }) =>
    element('path', { d: `M${points.map(place).join(' L')} Z`, ...look }),
  );
  const frame = { xmlns: 'http://www.w3.org/2000/svg', width, height, viewBox: `0 0 ${width} ${height}` };
  return element('svg', frame, element('rect', { width, height, fill: '#ffffff' }) + paths.join(''));
}

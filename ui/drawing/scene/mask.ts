// Draws a part without what its mask hides.
import type { Part } from '#model/drawing/objects.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { maskWorld } from '#model/edit/partMask.ts';
import { bboxOf, inflate, unionBBox } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';
import { definitionId, ringPath } from './svg.ts';

/** What stays visible, by the even-odd rule; none for a part without a mask. */
export function maskClipPath(part: Part): string | undefined {
  const corners = maskWorld(part);
  if (!corners) return undefined;
  if (part.mask?.invert) return ringPath(corners);
  const box = partBBox(part);
  const pad = 2 * Math.max(box.maxX - box.minX, box.maxY - box.minY, 10) + 50;
  const { minX, minY, maxX, maxY } = inflate(unionBBox(box, bboxOf(corners)), pad);
  const around = [
    { x: minX, y: minY },
    { x: maxX, y: minY },
    { x: maxX, y: maxY },
    { x: minX, y: maxY },
  ];
  return ringPath(around) + ringPath(corners);
}

/** The part's drawing, clipped by its mask; unchanged without one. */
export function MaskedPart(part: Part, prefix: string, content: string): string {
  const d = maskClipPath(part);
  if (d === undefined || content === '') return content;
  const id = definitionId(prefix, 'mask', part.id);
  const clip = element(
    'clipPath',
    { id, clipPathUnits: 'userSpaceOnUse' },
    element('path', { d, 'clip-rule': 'evenodd' }),
  );
  return element('g', {}, clip + element('g', { 'clip-path': `url(#${id})` }, content));
}

/*
 * Draws what is being dragged at its present place, on a plane of its own above the rest of the
 * drawing. A mark needs only its new position along the seam, while an opening is rebuilt around
 * the dragged point and gets its own label, a ring and the target values.
 */
import { Label } from '../glyphs/Label.tsx';
import { MarkGlyph } from '../glyphs/MarkGlyph.tsx';
import { type Scale, toPx } from '../glyphs/scale.ts';
import { OpeningGlyph, openingLabel } from '../glyphs/ThingShape.tsx';
import { boxOfShape } from '../glyphs/thing.ts';
import { Ring } from './Highlights.tsx';
import type { Dragged } from './usePointer.ts';

interface DragPictureProps {
  dragged: Dragged;
  scale: Scale;
  /** What the elevation of an opening is called. */
  height: string;
}

/** What is being dragged, where it is now. */
export function DragPicture({ dragged, scale, height }: DragPictureProps) {
  if ('position' in dragged) return <MarkGlyph thing={dragged.thing} scale={scale} position={dragged.position} />;
  const { thing, at, target } = dragged;
  const { x, y } = toPx(scale, at);
  const { minX, maxX } = boxOfShape(thing.shape);
  // At least 12 px, so that the text stays clear of a small opening: 600 mm at 0.03 px/mm would
  // give 9.
  const r = Math.max(12, ((maxX - minX) / 2) * scale.k);
  const neck = { cx: at.x, cy: at.y, r: thing.neck.r };
  const shape = { form: 'disc', circle: { cx: at.x, cy: at.y, r: (maxX - minX) / 2 } } as const;
  // A copy, as the thing itself keeps its old place while the drag lasts.
  const moved = { ...thing, neck, shape, isOpen: false };
  return (
    <>
      <OpeningGlyph thing={moved} scale={scale} />
      <Label {...openingLabel(moved, scale)} />
      <Ring thing={thing} scale={scale} at={at} />
      <Label
        {...{ x, y: y - r - 8, size: 11, weight: 700 }}
        text={`${target.angle}° · ${height} ${target.elevation} mm`}
      />
    </>
  );
}

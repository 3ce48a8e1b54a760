import type { DrawingDocument } from '#model/drawing/document.ts';
import { findPart, MASK_MIN_POINTS, maskWorld } from '#model/edit/partMask.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import styles from './MaskOverlay.module.css';
import { useMaskStore } from './maskStore.ts';
import { pointList } from './svg.ts';

interface MaskOverlayProps {
  /** The drawing as it is shown, with what a drag under way would make of it. */
  doc: DrawingDocument;
  /** In the drawing; null while it is elsewhere. */
  pointer: Vec | null;
  toScreen(p: Vec): Vec;
  color: string;
}

/** The mask that is being drawn or edited, above the drawing. Sizes are in pixels. */
export function MaskOverlay({ doc, pointer, toScreen, color }: MaskOverlayProps) {
  const mask = useMaskStore((state) => state.mask);
  if (!mask) return null;
  if (mask.mode === 'draw') {
    const placed = mask.pts.map(toScreen);
    const chain = pointList(pointer ? [...placed, toScreen(pointer)] : placed);
    const canClose = placed.length >= MASK_MIN_POINTS;
    return (
      <g color={color}>
        <polygon className={styles.area} points={chain} />
        <polyline className={styles.line} points={chain} />
        {placed.map(({ x, y }, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: corners have no name but their place in the order
          <circle key={i} className={styles.point} cx={x} cy={y} r={i === 0 && canClose ? 6 : 4} />
        ))}
      </g>
    );
  }
  const part = findPart(doc, mask.id);
  const corners = (part && maskWorld(part))?.map(toScreen) ?? [];
  return (
    <g color={color}>
      <polygon className={styles.line} points={pointList(corners)} />
      {corners.map(({ x, y }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: corners have no name but their place in the order
        <rect key={i} className={styles.corner} x={x - 6} y={y - 6} width={12} height={12} rx={2} />
      ))}
    </g>
  );
}

// Brings what was just placed or changed into sight: a joint that made way for others may lie far below them.
import { followsAny } from '#model/edit/edgeReferences.ts';
import { type BBox, unionBBox } from '#model/geometry/geometry.ts';
import { BARS, beyondSight, fitted } from '#ui/drawing/state/viewport.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useCanvas } from './canvasStore.ts';
import { objectBBox } from './hitTest.ts';

/**
 * What is too large for the canvas gets as small as it has to be. The rest is panned to, no further than needed, unless
 * it shall stay where it is.
 */
export function reveal(ids: readonly string[], { pans = true } = {}): void {
  const { viewport, setViewport } = useStore.getState();
  const { w, h } = useCanvas.getState();
  const box = boxAround(ids);
  if (!box || w <= BARS.left + BARS.right) return;
  const whole = fitted(box, { w, h }, BARS);
  const { x, y } = beyondSight(box, viewport, { w, h });
  if (whole.zoom < viewport.zoom) setViewport(whole);
  else if (pans && (x !== 0 || y !== 0)) setViewport({ ...viewport, cx: viewport.cx + x, cy: viewport.cy + y });
}

/** Makes the change. When all that is selected was in sight before, it still is, with what follows it. */
export function keepInSight(change: () => void): void {
  const { selection: ids, viewport } = useStore.getState();
  const before = boxAround(ids);
  const beyond = before && beyondSight(before, viewport, useCanvas.getState());
  change();
  if (!beyond || Math.abs(beyond.x) + Math.abs(beyond.y) > SAME) return;
  const { doc, selection } = useStore.getState();
  const selected = new Set(selection);
  reveal([...selection, ...doc.objects.filter((o) => followsAny(o, selected)).map(({ id }) => id)]);
}

/** In mm. */
const SAME = 0.01;

function boxAround(ids: readonly string[]): BBox | undefined {
  const { doc } = useStore.getState();
  const boxes = ids.map((id) => objectBBox(doc, id)).filter((box) => box !== undefined);
  return boxes.length > 0 ? boxes.reduce(unionBBox) : undefined;
}

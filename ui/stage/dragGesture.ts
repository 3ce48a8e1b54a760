// The one way to drag something on the page: panning a drawing, moving what lies on it, parting two panes.
import type { PointerEvent as ReactPointerEvent } from 'react';

/** So far the pointer has to come before a press is a drag (px). */
export const DRAG_PX = 4;

export interface DragGesture {
  /** From the first movement that is a drag on. */
  move(event: PointerEvent): void;
  /** Released after a movement. */
  end?(event: PointerEvent): void;
  /** Released where it was pressed. */
  click?(event: PointerEvent): void;
  /** Given up: by Escape, or by the system. What `move` has shown is to go. Without it, what was reached holds. */
  cancel?(): void;
}

/**
 * Follows the pointer from a press of the primary button to its release, also outside the window. The click that the
 * browser makes of a drag's release reaches nobody. Answers whether the press has begun one.
 */
export function followDrag(press: PointerEvent | ReactPointerEvent, gesture: DragGesture): boolean {
  const { currentTarget: element, pointerId, clientX, clientY } = press;
  if (press.button !== 0 || !(element instanceof Element)) return false;
  let isDrag = false;
  const stop = new AbortController();
  const { signal } = stop;
  const finish = (done?: () => void) => {
    stop.abort();
    if (isDrag) swallowClick();
    done?.();
  };
  const isOwn = (event: PointerEvent) => event.pointerId === pointerId;
  try {
    element.setPointerCapture(pointerId);
  } catch {
    // The drag goes on without what happens outside the window.
  }
  const listeners = {
    pointermove(event: PointerEvent) {
      if (!isOwn(event)) return;
      isDrag ||= Math.hypot(event.clientX - clientX, event.clientY - clientY) >= DRAG_PX;
      if (isDrag) gesture.move(event);
    },
    pointerup(event: PointerEvent) {
      if (isOwn(event)) finish(() => (isDrag ? gesture.end?.(event) : gesture.click?.(event)));
    },
    pointercancel(event: PointerEvent) {
      if (isOwn(event)) finish(() => isDrag && gesture.cancel?.());
    },
    /** Escape gives the drag up, and ends nothing else. */
    keydown(event: KeyboardEvent) {
      if (!isDrag || event.key !== 'Escape') return;
      event.preventDefault();
      event.stopPropagation();
      finish(gesture.cancel);
      addEventListener('pointerup', swallowClick, { capture: true, once: true });
    },
  };
  for (const [type, listener] of Object.entries(listeners))
    addEventListener(type, listener as EventListener, { signal, capture: true });
  return true;
}

function swallowClick(): void {
  const swallow = (event: Event) => event.stopPropagation();
  addEventListener('click', swallow, { capture: true, once: true });
  // The browser makes the click right after the release, if at all.
  setTimeout(() => removeEventListener('click', swallow, { capture: true }));
}

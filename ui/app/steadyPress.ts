// A press on a button ends the entry that stands open. What that brings into sight may push the button from under the
// pointer before it is let go; the browser then presses nothing.

/** What opens a list does so at once, and may have it under the pointer. */
const PRESSED = ':is(button, [role=checkbox], [role=radio]):not([aria-haspopup])';
/** A pointer that has moved further was drawn away on purpose (px). */
const STILL = 4;

interface Press {
  button: HTMLElement;
  /** The place of the button, before anything moved. */
  place: DOMRect;
  x: number;
  y: number;
}

export function installSteadyPress(): void {
  let press: Press | undefined;
  addEventListener(
    'pointerdown',
    ({ target, button: which, clientX: x, clientY: y }) => {
      const button = which === 0 && target instanceof Element && target.closest(PRESSED);
      press = button instanceof HTMLElement ? { button, place: button.getBoundingClientRect(), x, y } : undefined;
    },
    true,
  );
  addEventListener(
    'pointerup',
    ({ target, clientX, clientY }) => {
      if (!press || press.button.contains(target as Node)) return;
      const { button, place, x, y } = press;
      const { left, top } = button.getBoundingClientRect();
      const hasMoved = left !== place.left || top !== place.top;
      if (button.isConnected && hasMoved && Math.hypot(clientX - x, clientY - y) <= STILL) button.click();
    },
    true,
  );
}

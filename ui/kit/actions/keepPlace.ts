// A button may be gone with what it has deleted, or make room for what it has opened. The keyboard would start at the top
// of the page then: it goes on with what has taken the button's place.
import { type Ref, useCallback } from 'react';

/** The parts of a page that the keyboard stays in. Out of a dialog that closes, it finds its way by itself. */
const AREA = 'section, fieldset, form, [role=dialog], [role=tabpanel]';
const STOPS = ':is(button, a[href], input, textarea, [tabindex]):not(:disabled, [aria-hidden=true], [tabindex="-1"])';

const isAfter = (place: Node, other: Node) =>
  (place.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;

/** Where an element stands: what is around it, from the inside out, and its place in each. */
function placesOf(element: Element): readonly [around: Element, place: number][] {
  const around = element.parentElement;
  return around ? [[around, [...around.children].indexOf(element)], ...placesOf(around)] : [];
}

/** Asked while the button is still there. */
function goOnAfter(button: HTMLButtonElement): void {
  if (!button.matches(':focus-visible')) return;
  const places = placesOf(button);
  queueMicrotask(() => {
    const [around, place] = places.find(([one]) => one.isConnected) ?? [];
    const area = around?.closest(AREA);
    if (button.isConnected || !around || !area || document.activeElement !== document.body) return;
    const now = around.children[place ?? 0];
    const isNext = (stop: Element) =>
      now ? now === stop || isAfter(now, stop) : isAfter(around, stop) && !around.contains(stop);
    const stops = [...area.querySelectorAll<HTMLElement>(STOPS)].filter((stop) => stop.checkVisibility());
    const next = stops.find(isNext) ?? stops.at(-1);
    next?.focus();
    // The key that is still held down has done its work.
    const endPress = (event: KeyboardEvent) => event.repeat && event.preventDefault();
    next?.addEventListener('keydown', endPress);
    addEventListener('keyup', () => next?.removeEventListener('keydown', endPress), { once: true });
  });
}

/** The `ref` of a button, around the one that it is given. */
export function useKeptPlace(given: Ref<HTMLButtonElement> | undefined) {
  return useCallback(
    (button: HTMLButtonElement) => {
      const end = typeof given === 'function' ? given(button) : undefined;
      if (given && typeof given === 'object') given.current = button;
      return () => {
        goOnAfter(button);
        if (typeof end === 'function') end();
        else if (typeof given === 'function') given(null);
        else if (given) given.current = null;
      };
    },
    [given],
  );
}

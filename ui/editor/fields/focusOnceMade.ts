import { type RefObject, useEffect } from 'react';

/**
 * Gives a box the focus when it first shows, with all of its text selected. A press under way would take the focus away
 * again: then it comes after that.
 */
export function useFocusOnceMade(box: RefObject<HTMLInputElement | HTMLTextAreaElement | null>): void {
  useEffect(() => {
    const focus = () => {
      box.current?.focus();
      box.current?.select();
    };
    const end = new AbortController();
    const stop = () => end.abort();
    addEventListener('pointerdown', stop, { capture: true, signal: end.signal });
    addEventListener('pointerup', focus, { once: true, signal: end.signal });
    focus();
    return stop;
  }, [box]);
}

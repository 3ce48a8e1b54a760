import { useEffect, useEffectEvent } from 'react';

/** Also a box that shows what is stored is none: there is nothing typed in it to take back. */
const TEXT =
  'input:not([type=checkbox], [type=radio], [data-stored]), textarea, [contenteditable]:not([contenteditable=false])';

/** A drawer shows a record of the page itself. */
const APART = '[aria-modal="true"]:not([data-layer="drawer"] *)';

/**
 * Ctrl+Z and Ctrl+Y for the records of a page, before the drawing's own get them. While a text is being typed they stay
 * the browser's.
 */
export function usePageUndoKeys(undo: () => unknown, redo: () => unknown, enabled: boolean): void {
  const step = useEffectEvent((forward: boolean) => (forward ? redo() : undo()));
  useEffect(() => {
    if (!enabled) return;
    function take(event: KeyboardEvent) {
      const key = event.key.toLowerCase();
      if (!(event.ctrlKey || event.metaKey) || event.altKey || (key !== 'z' && key !== 'y')) return;
      event.stopImmediatePropagation();
      if (document.querySelector(APART)) return;
      if (event.target instanceof Element && event.target.closest(TEXT)) return;
      event.preventDefault();
      step(key === 'y' || event.shiftKey);
    }
    addEventListener('keydown', take, true);
    return () => removeEventListener('keydown', take, true);
  }, [enabled]);
}

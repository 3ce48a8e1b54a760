import { type RefObject, useEffect } from 'react';

/** Gives the keyboard back to what had it: a field, a button or a drawn thing. */
export function focusAgain(element: Element | null | undefined): void {
  if (element instanceof HTMLElement || element instanceof SVGElement) element.focus({ preventScroll: true });
}

/** Menus and dialogs give the focus back to HTML alone. When one of them is gone, the drawn thing takes it here. */
export function useFocusBack(layer: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    /** Had the focus last, apart from what lies above its page. */
    let last: Element | undefined;
    function notice({ target }: Event): void {
      if (!(target instanceof Element) || !layer.current) return;
      const page = [...document.body.children].find((one) => one.contains(layer.current));
      if (layer.current.contains(target)) last = target;
      else if (page?.contains(target)) last = undefined;
    }
    const gone = new MutationObserver((changes) => {
      if (!changes.some(({ removedNodes }) => removedNodes.length > 0)) return;
      // On the way from one element to the next the focus lies on the body too: Tab takes a card away meanwhile.
      setTimeout(() => document.activeElement === document.body && focusAgain(last));
    });
    gone.observe(document.body, { childList: true });
    for (const type of ['focusin', 'pointerdown']) document.addEventListener(type, notice);
    return () => {
      gone.disconnect();
      for (const type of ['focusin', 'pointerdown']) document.removeEventListener(type, notice);
    };
  }, [layer]);
}

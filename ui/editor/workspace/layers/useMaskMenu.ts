import { type MouseEvent, useCallback, useState } from 'react';

/** The part whose menu is open, and where on the screen: its right edge at x, below or above the given height. */
export interface MaskMenuState {
  id: string;
  x: number;
  y: number;
  height: number;
}

/**
 * What the buttons bear that open the menu. A press on one leaves the focus in the menu, which would close without it.
 */
export const MASK_MENU_BUTTON = {
  'data-mask-menu': '',
  onMouseDown: (event: MouseEvent) => event.preventDefault(),
};

const GAP = 4;

/** The one mask menu of the panel. */
export function useMaskMenu() {
  const [open, setOpen] = useState<MaskMenuState | null>(null);
  const toggle = useCallback((id: string, button: Element) => {
    const { right, top, height } = button.getBoundingClientRect();
    setOpen((now) => (now?.id === id ? null : { id, x: right, y: top - GAP, height: height + 2 * GAP }));
  }, []);
  const close = useCallback(() => setOpen(null), []);
  return { open, toggle, close };
}

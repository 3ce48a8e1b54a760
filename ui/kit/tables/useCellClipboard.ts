import { useEffect, useEffectEvent } from 'react';

interface CellClipboard {
  /** The text of the cell that the keyboard is at. Undefined where it has none. */
  copy(): string | undefined;
  paste(text: string): void;
}

/**
 * Ctrl+C and Ctrl+V at the cell of a table that the keyboard is at. What the pointer has marked is copied as it is
 * everywhere.
 */
export function useCellClipboard(grid: HTMLElement | null, { copy, paste }: CellClipboard): void {
  const isFree = (event: ClipboardEvent) => document.activeElement === grid && !event.defaultPrevented;
  const onCopy = useEffectEvent((event: ClipboardEvent) => {
    const text = isFree(event) && getSelection()?.isCollapsed !== false ? copy() : undefined;
    if (text === undefined) return;
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  });
  const onPaste = useEffectEvent((event: ClipboardEvent) => {
    if (!isFree(event)) return;
    paste(event.clipboardData?.getData('text/plain') ?? '');
    event.preventDefault();
  });
  useEffect(() => {
    if (!grid) return;
    // Without a marked text the browser sends them past the table, to the page.
    const [copied, pasted] = [(event: ClipboardEvent) => onCopy(event), (event: ClipboardEvent) => onPaste(event)];
    document.addEventListener('copy', copied);
    document.addEventListener('paste', pasted);
    return () => {
      document.removeEventListener('copy', copied);
      document.removeEventListener('paste', pasted);
    };
  }, [grid]);
}

import { useEffect, useEffectEvent } from 'react';
import { isOfSheet } from '../entry/pastedCells.ts';

interface CellClipboard {
  /** The text of the cell that the keyboard is at. Undefined where it has none. */
  copy(): string | undefined;
  paste(text: string): void;
  /** Whether several cells can be pasted. */
  takesMany: boolean;
}

/**
 * Ctrl+C and Ctrl+V at the cell of a table that the keyboard is at. What the pointer has marked is copied as it is
 * everywhere.
 */
export function useCellClipboard(grid: HTMLElement | null, { copy, paste, takesMany }: CellClipboard): void {
  const isFree = (event: ClipboardEvent) => document.activeElement === grid && !event.defaultPrevented;
  const onCopy = useEffectEvent((event: ClipboardEvent) => {
    const text = isFree(event) && getSelection()?.isCollapsed !== false ? copy() : undefined;
    if (text === undefined) return;
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  });
  const onPaste = useEffectEvent((event: ClipboardEvent) => {
    const text = event.clipboardData?.getData('text/plain') ?? '';
    if (text === '' && event.clipboardData?.files.length) return; // a picture is not an empty text: the cell keeps its own
    const isOver = isOverEntry(event, takesMany, entryIn(grid));
    if (!isFree(event) && (!isOver || event.defaultPrevented)) return;
    grid?.focus({ preventScroll: true }); // ends the entry
    paste(text);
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

/** What the keyboard is in: a box of the table, or the open list of one, which lies outside the table. */
function entryIn(grid: HTMLElement | null): Element | null {
  const active = document.activeElement;
  const list = active?.closest('[role=listbox]');
  const entry = list ? document.querySelector(`[aria-controls="${CSS.escape(list.id)}"]`) : active;
  return grid?.contains(entry) ? entry : null;
}

/** An entry begins as soon as its cell is reached. Several cells that would replace all of its text are not meant for it. */
function isOverEntry({ clipboardData }: ClipboardEvent, takesMany: boolean, field: Element | null): boolean {
  if (!(field instanceof HTMLInputElement)) return field instanceof HTMLButtonElement; // a list takes no text by itself
  const marked = (field.selectionEnd ?? 0) - (field.selectionStart ?? 0);
  return takesMany && isOfSheet(clipboardData) && marked === field.value.length;
}

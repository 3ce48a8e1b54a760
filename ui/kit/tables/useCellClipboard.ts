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

/** What the keyboard is in: a box of the table, or what one has opened, which lies outside the table: a list, or a search. */
function entryIn(grid: HTMLElement | null): Element | null {
  const active = document.activeElement;
  if (grid?.contains(active)) return active;
  const popup = active?.closest('[role=listbox], [role=dialog]');
  const entry = popup && document.querySelector(`[aria-controls="${CSS.escape(popup.id)}"]`);
  if (!entry || !grid?.contains(entry)) return null;
  return active instanceof HTMLInputElement ? active : entry; // a box in which one searches takes texts by itself
}

/** An entry begins as soon as its cell is reached. Several cells that would replace all of its text are not meant for it. */
function isOverEntry({ clipboardData }: ClipboardEvent, takesMany: boolean, field: Element | null): boolean {
  if (!(field instanceof HTMLInputElement)) return field instanceof HTMLButtonElement; // a list takes no text by itself
  const marked = (field.selectionEnd ?? 0) - (field.selectionStart ?? 0);
  return takesMany && isOfSheet(clipboardData) && marked === field.value.length;
}

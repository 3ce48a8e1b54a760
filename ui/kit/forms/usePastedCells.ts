import { type RefObject, useEffect, useEffectEvent } from 'react';
import { cellsOf, isOfSheet, type PastedBlock } from '../entry/pastedCells.ts';
import { placeOf } from './FormRows.tsx';
import type { FormColumn } from './FormTable.tsx';

/** Ctrl+V with several cells of a spreadsheet, in any entry of a form's table. */
export function usePastedCells<Row>(
  frame: RefObject<HTMLElement | null>,
  columns: readonly FormColumn<Row>[],
  rows: readonly Row[],
  paste: ((block: PastedBlock) => void) | undefined,
): void {
  const onPaste = useEffectEvent((event: ClipboardEvent) => {
    const entry = document.activeElement;
    const cell = entry?.closest<HTMLTableCellElement>('td, th');
    const row = entry?.closest<HTMLTableRowElement>('tbody tr'); // the head has buttons, too
    if (!(entry instanceof HTMLElement) || !cell || !row || !frame.current?.contains(row)) return;
    if (!paste || event.defaultPrevented || !isOfSheet(event.clipboardData)) return;
    event.preventDefault();
    entry.blur(); // ends the entry
    const at = placeOf(row);
    const lines = cellsOf(event.clipboardData?.getData('text/plain') ?? '', rows.length - at);
    paste({ lines, at, keys: columns.slice(cell.cellIndex).map(({ key }) => key) });
    entry.focus();
  });
  const isTaken = paste !== undefined;
  useEffect(() => {
    if (!isTaken) return;
    const pasted = (event: ClipboardEvent) => onPaste(event);
    document.addEventListener('paste', pasted); // a list has no text: there the browser tells only the page
    return () => document.removeEventListener('paste', pasted);
  }, [isTaken]);
}

import type { RefObject } from 'react';
import { fold } from '#model/search.ts';
import { asOptions } from '../entry/option.ts';
import { cellsOf, isBlock } from '../entry/pastedCells.ts';
import type { PlacedColumn } from './tableColumn.ts';
import type { Place } from './tableKeys.ts';
import { useCellClipboard } from './useCellClipboard.ts';
import type { useTableEntry } from './useTableEntry.ts';

interface Cells<Row> {
  rows: readonly Row[];
  placed: readonly PlacedColumn<Row>[];
  /** Where the keyboard is. */
  at: Place;
  entry: ReturnType<typeof useTableEntry<Row>>;
  isEditable: boolean;
  onPasteMany: ((lines: string[][], rows: Row[], columns: string[]) => void) | undefined;
  /** Whoever writes is led on from cell to cell. */
  goesOn: RefObject<boolean>;
  /** The row at that place is edited now, with so many that are written below it. */
  hold(place: number, isEdited: boolean, count?: number): void;
}

/**
 * What the clipboard gets from the cells and brings into them. Answers what puts a text that was not entered key by key into
 * the cell at the keyboard, as if it was.
 */
export function useCellTexts<Row>(grid: HTMLElement | null, cells: Cells<Row>): (text: string) => void {
  const { rows, placed, at, entry, isEditable, onPasteMany, goesOn, hold } = cells;
  const row = rows[at.row];
  const column = placed[at.column];

  function put(text: string) {
    if (!row || !column || !entry.allows(row, column)) return;
    goesOn.current = true;
    hold(at.row, true);
    const { options, control, accepts } = column.entry ?? {};
    const choice = asOptions(options ?? []).find(({ label }) => fold(label) === fold(text.trim()));
    const isRead = text === '' || (options ? choice !== undefined : control !== undefined || accepts?.(text) !== false);
    if (isRead || !onPasteMany) entry.take(row, column, choice?.value ?? text);
    else onPasteMany([[text]], [row], [column.key]); // which may know other words for it
  }
  useCellClipboard(grid, {
    takesMany: onPasteMany !== undefined,
    copy() {
      if (!row || !column || column.kind === 'press') return undefined;
      const text = entry.refusedIn(row, column) ?? column.text(row);
      return (text && asOptions(column.entry?.options ?? []).find(({ value }) => value === text)?.label) || text;
    },
    paste(text) {
      if (!isEditable) return;
      entry.end();
      goesOn.current = true;
      if (!isBlock(text)) return put(text.replace(/\r?\n$/, ''));
      const lines = cellsOf(text, rows.length - at.row);
      // No sheet has columns for our check boxes and buttons: what is pasted at the first of them begins beside them.
      const keys = placed.slice(at.column).flatMap(({ kind, key }) => (kind === 'press' ? [] : key));
      hold(at.row, true, lines.length);
      if (row) onPasteMany?.(lines, rows.slice(at.row, at.row + lines.length), keys);
    },
  });
  return put;
}

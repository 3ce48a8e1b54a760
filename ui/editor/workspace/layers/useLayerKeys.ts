// The keyboard in the layers panel.
import type { KeyboardEvent } from 'react';
import { moveBy, type Place } from '#ui/kit/tables/tableKeys.ts';
import { useTableCursor } from '#ui/kit/tables/useTableCursor.ts';
import { selectUnlocked } from './layerEdits.ts';
import { CELLS, hasCell, type LayerCell, type LayerRow, objectsOf } from './layerRows.ts';

const COLUMNS = CELLS.map((key) => ({ key }));
const keyOf = ({ key }: LayerRow) => key;

interface LayerKeys {
  /** The row and the cell that the keyboard is at. */
  row: number;
  cell: LayerCell;
  onKeyDown(event: KeyboardEvent<HTMLElement>): void;
}

/**
 * The list itself has the focus: the arrow keys move from cell to cell, Enter and Space press one. On the name of a group
 * the right arrow opens it and the left one closes it. `pageOf` tells how many rows are in sight.
 */
export function useLayerKeys(
  rows: readonly LayerRow[],
  fold: (group: string) => void,
  pageOf: () => number,
  reveal: (row: number) => void,
): LayerKeys {
  const [at, setAt] = useTableCursor(rows, keyOf, COLUMNS);
  const row = rows[at.row];
  const cells = CELLS.filter((cell) => row && hasCell(row, cell));
  const wanted = CELLS[at.column] ?? 'name';
  const cell = cells.includes(wanted) ? wanted : 'name';

  /** To the side only the cells count that the row has; up and down the column stays. */
  function next(event: KeyboardEvent): Place | undefined {
    const from = { row: at.row, column: cells.indexOf(cell) };
    const to = moveBy(event, from, { rows: rows.length, columns: cells.length, page: pageOf() });
    const column = to?.row === at.row ? (cells[to.column] ?? 'name') : wanted;
    return to && { row: Math.max(0, to.row), column: CELLS.indexOf(column) };
  }

  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const list = event.currentTarget;
    if (event.target !== list || !row || event.altKey || event.ctrlKey || event.metaKey) return;
    if (event.key === 'Enter' || event.key === ' ') {
      if (cell === 'name') selectUnlocked(objectsOf(row));
      else list.querySelector<HTMLElement>('[data-at] :is(button, [role=checkbox])')?.click();
    } else if (row.kind === 'group' && cell === 'name' && event.key === (row.isOpen ? 'ArrowLeft' : 'ArrowRight')) {
      fold(row.group);
    } else {
      const to = next(event);
      if (!to) return;
      setAt(to);
      reveal(to.row);
    }
    event.preventDefault(); // the same keys move what is selected in the drawing
  }
  return { row: at.row, cell, onKeyDown };
}

import type { KeyboardEvent } from 'react';

const STEPS: Partial<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };

/** Up and down lead from a text to the one above or below it, past all the others of the rows. A list keeps these keys. */
export function moveInColumn(event: KeyboardEvent<HTMLTableElement>): void {
  const { key, target, currentTarget: table, shiftKey, ctrlKey, altKey, metaKey } = event;
  const step = STEPS[key];
  if (!step || event.defaultPrevented || shiftKey || ctrlKey || altKey || metaKey) return;
  if (!(target instanceof HTMLInputElement) || target.role === 'combobox') return;
  const cell = target.closest<HTMLTableCellElement>('td, th');
  const row = target.closest('tr');
  const rows = [...table.tBodies].flatMap((body) => [...body.rows]);
  const next = cell && row && rows[rows.indexOf(row) + step]?.cells[cell.cellIndex]?.querySelector('input');
  event.preventDefault(); // at the ends the page would scroll away from the text
  next?.focus();
  next?.select();
}

/** Enter takes the text of a cell and stays there. What is typed next takes its place, as in the cells of a `DataTable`. */
export function selectTaken({ key, target, nativeEvent }: KeyboardEvent): void {
  if (key === 'Enter' && !nativeEvent.isComposing && target instanceof HTMLInputElement) target.select();
}

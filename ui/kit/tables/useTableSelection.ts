import { useMemo, useRef } from 'react';

/** Which rows of a table are selected, and what a press on their check boxes does. */
export function useTableSelection<Row>(
  rows: readonly Row[],
  rowKey: (row: Row) => string,
  selected: ReadonlySet<string> | undefined,
  onSelect: ((selected: ReadonlySet<string>) => void) | undefined,
) {
  const last = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: rowKey says the same for the same row
  const all = useMemo((): boolean | 'mixed' => {
    const isOn = (row: Row) => selected?.has(rowKey(row)) === true;
    if (!selected?.size || !rows.some(isOn)) return false; // those that were selected may be gone
    return rows.every(isOn) ? true : 'mixed';
  }, [rows, selected]);

  return {
    /** Whether all rows are selected. */
    all,
    toggleAll: () => onSelect?.(new Set(all === true ? [] : rows.map(rowKey))),
    /** A range begins where the last press was. */
    toggle(index: number, range: boolean) {
      const row = rows[index];
      if (!selected || !row) return;
      const next = new Set(selected);
      const isOn = !selected.has(rowKey(row));
      const from = range ? Math.min(last.current, index) : index;
      const to = range ? Math.max(last.current, index) : index;
      for (const one of rows.slice(from, to + 1)) isOn ? next.add(rowKey(one)) : next.delete(rowKey(one));
      last.current = index;
      onSelect?.(next);
    },
  };
}

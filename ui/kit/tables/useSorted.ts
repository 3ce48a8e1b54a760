import { useMemo, useState } from 'react';
import { RowSorter, type Sort } from './sortRows.ts';
import type { TableColumn } from './tableColumn.ts';

/**
 * A table's rows in the order that was asked for; as they come when there is no such column. The columns have to stay
 * the very same ones as long as they say the same.
 */
export function useSorted<Row>(
  rows: readonly Row[],
  columns: readonly TableColumn<Row>[],
  sort: Sort | undefined,
): readonly Row[] {
  const [sorters] = useState(() => new Map<string, RowSorter<Row>>());
  const column = columns.find(({ key }) => key === sort?.column);
  const descending = sort?.descending ?? false;
  return useMemo(() => {
    if (!column) return rows;
    const sorter = sorters.get(column.key) ?? new RowSorter<Row>();
    sorters.set(column.key, sorter);
    return sorter.sort(rows, column.sortBy ?? column.text, descending);
  }, [rows, column, descending, sorters]);
}

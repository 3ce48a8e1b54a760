import { useState } from 'react';
import type { Place } from './tableKeys.ts';

interface Cursor {
  /** The key of its row. None in the header. */
  key: string | undefined;
  row: number;
  column: string;
}

/**
 * The cell that the keyboard is at. It stays with its row when others come, go or change their order. The last answer is
 * whether it has been anywhere yet.
 */
export function useTableCursor<Row>(
  rows: readonly Row[],
  rowKey: (row: Row) => string,
  columns: readonly { key: string }[],
): [Place, (place: Place) => void, boolean] {
  const [cursor, setCursor] = useState<Cursor>({ key: undefined, row: 0, column: '' });
  const keyAt = (index: number) => {
    const row = rows[index];
    return row === undefined ? undefined : rowKey(row);
  };
  let { row } = cursor;
  if (cursor.key !== undefined && keyAt(row) !== cursor.key) {
    const found = rows.findIndex((one) => rowKey(one) === cursor.key);
    row = found < 0 ? Math.min(row, rows.length - 1) : found;
    setCursor({ ...cursor, key: keyAt(row), row });
  }
  const column = columns.findIndex(({ key }) => key === cursor.column);
  return [
    { row: Math.min(row, rows.length - 1), column: Math.max(column, 0) },
    (place) => setCursor({ key: keyAt(place.row), row: place.row, column: columns[place.column]?.key ?? '' }),
    cursor.column !== '',
  ];
}

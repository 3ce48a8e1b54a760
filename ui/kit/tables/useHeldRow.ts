import { useMemo, useState } from 'react';

interface GivenRows<Row> {
  /** As they are filtered and sorted. */
  given: readonly Row[];
  /** Those that the filter leaves out, too. */
  all: readonly Row[];
  filter: unknown;
  isSorted: boolean;
  rowKey(row: Row): string;
}

interface HeldRow<Row> {
  key: string;
  /** As it was before it was edited, and the place that it had then. */
  row: Row;
  place: number;
  filter: unknown;
}

/**
 * The rows as they are shown: the one that is edited keeps its place until the keyboard leaves it, though by now the filter
 * leaves it out or the order has another place for it. Else the next keys would meet its neighbour.
 */
export function useHeldRow<Row>({ given, all, filter, isSorted, rowKey }: GivenRows<Row>) {
  const [held, setHeld] = useState<HeldRow<Row>>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: rowKey says the same for the same row
  const { rows, place } = useMemo((): { rows: readonly Row[]; place?: number } => {
    if (!held || held.filter !== filter) return { rows: given };
    const isHeld = (row: Row | undefined) => row !== undefined && rowKey(row) === held.key;
    const found = isHeld(given[held.place]) ? held.place : given.findIndex(isHeld);
    const row = given[found] ?? all.find(isHeld);
    const isInOrder = found === held.place || (found >= 0 && (row === held.row || !isSorted));
    if (row === undefined || isInOrder) return { rows: given, place: found }; // others may have come or gone before it
    return { rows: given.filter((one) => one !== row).toSpliced(held.place, 0, row) };
  }, [given, all, filter, isSorted, held]);
  if (held && place !== undefined && place >= 0 && place !== held.place) setHeld({ ...held, place });
  return {
    rows,
    /** The keyboard is in the row at that place, which is or isn't edited now. */
    hold(place: number, isEdited: boolean) {
      const row = rows[place];
      const key = row === undefined ? undefined : rowKey(row);
      if (key === held?.key && held?.filter === filter) return;
      setHeld(isEdited && row !== undefined && key !== undefined ? { key, row, place, filter } : undefined);
    },
  };
}

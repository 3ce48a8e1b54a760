import { useMemo, useState } from 'react';

interface GivenRows<Row> {
  /** The rows as they are filtered and sorted. */
  given: readonly Row[];
  /** All rows, also those that the filter leaves out. */
  all: readonly Row[];
  filter: unknown;
  isSorted: boolean;
  rowKey(row: Row): string;
  gone: ((row: Row) => string | undefined) | undefined;
}

interface HeldRow<Row> {
  key: string;
  /** The row as it was when the keyboard came, and the place that it had then. */
  row: Row;
  place: number;
  filter: unknown;
  isEdited: boolean;
  /** The row as it was last seen. */
  latest: Row;
}

/** A row that somebody else has deleted while the keyboard was in it. */
export interface LostRow {
  key: string;
  words: string;
}

interface ShownRows<Row> {
  rows: readonly Row[];
  /** The held row as it is now, and where. */
  row?: Row | undefined;
  place?: number;
  lost?: LostRow;
}

/**
 * The rows as they are shown: the one that is edited keeps its place until the keyboard leaves it, though by now the filter
 * leaves it out, the order has another place for it or somebody has deleted it. Else the next keys would meet its neighbour.
 */
export function useHeldRow<Row>({ given, all, filter, isSorted, rowKey, gone }: GivenRows<Row>) {
  const [held, setHeld] = useState<HeldRow<Row>>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the functions say the same for the same row
  const shown = useMemo((): ShownRows<Row> => {
    if (!held || held.filter !== filter) return { rows: given };
    const isHeld = (row: Row | undefined) => row !== undefined && rowKey(row) === held.key;
    const found = isHeld(given[held.place]) ? held.place : given.findIndex(isHeld);
    const row = given[found] ?? all.find(isHeld);
    const words = row === undefined ? gone?.(held.latest) : undefined;
    if (words) return { rows: given.toSpliced(held.place, 0, held.latest), lost: { key: held.key, words } };
    const isInOrder = found === held.place || (found >= 0 && (row === held.row || !isSorted));
    if (row === undefined || isInOrder || !held.isEdited) return { rows: given, row, place: found }; // others may have come or gone before it
    return { rows: given.filter((one) => one !== row).toSpliced(held.place, 0, row), row };
  }, [given, all, filter, isSorted, held]);
  const { rows, row, place = -1, lost } = shown;
  if (held && row !== undefined) {
    const now = { ...held, latest: row, place: place < 0 ? held.place : place };
    if (now.latest !== held.latest || now.place !== held.place) setHeld(now);
  }
  function hold(place: number, isEdited: boolean) {
    const row = rows[place];
    const key = row === undefined ? undefined : rowKey(row);
    if (key === held?.key && held?.filter === filter && (held?.isEdited || !isEdited)) return;
    const isKnown = (isEdited || gone !== undefined) && row !== undefined && key !== undefined;
    setHeld(isKnown ? { key, row, latest: row, place, filter, isEdited } : undefined);
  }
  return {
    rows,
    lost,
    /** The keyboard is in the row at that place, which is or isn't edited now. */
    hold,
    /** The keyboard has come into the table. */
    enter: (place: number) => held ?? hold(place, false),
  };
}

import { useMemo, useState } from 'react';

interface GivenRows<Row> {
  /** The rows as they are filtered and sorted. */
  given: readonly Row[];
  /** All rows, also those that the filter leaves out. */
  all: readonly Row[];
  filter: unknown;
  rowKey(row: Row): string;
}

interface HeldBlock {
  keys: ReadonlySet<string>;
  place: number;
  filter: unknown;
}

/**
 * The rows as they are shown: those that a block was pasted into keep their places until the keyboard leaves them, whatever
 * the filter and the order say by now. Else the next block, beside it, would fall on others.
 */
export function useHeldBlock<Row>({ given, all, filter, rowKey }: GivenRows<Row>) {
  const [block, setBlock] = useState<HeldBlock>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: rowKey says the same for the same row
  const rows = useMemo(() => {
    if (!block || block.filter !== filter) return given;
    const { keys, place } = block;
    const isHeld = (row: Row) => keys.has(rowKey(row));
    const now = new Map(all.filter(isHeld).map((row) => [rowKey(row), row]));
    const held = [...keys].flatMap((key) => now.get(key) ?? []);
    return given.filter((row) => !isHeld(row)).toSpliced(place, 0, ...held);
  }, [given, all, filter, block]);
  return {
    rows,
    /** The keyboard is in the first of these rows, which stand at that place. A single one lets go of a block that it isn't in. */
    holdBlock(held: readonly Row[], place: number) {
      const [key, ...below] = held.map(rowKey);
      if (key !== undefined && below.length > 0) setBlock({ keys: new Set([key, ...below]), place, filter });
      else if (key === undefined || !block?.keys.has(key)) setBlock(undefined);
    },
  };
}

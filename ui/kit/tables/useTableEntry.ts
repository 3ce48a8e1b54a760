import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { asOptions } from '../entry/option.ts';
import { SharedValues, useUnstored } from '../entry/sharing.ts';
import type { PlacedColumn } from './tableColumn.ts';
import type { LostRow } from './useHeldRow.ts';

/** How an entry began: by typing over the cell, by a press on it, or by the Tab key that passes from cell to cell. */
export type EntryStart = 'typing' | 'press' | 'tab';

/** A text that a cell could not take, and the value that it was to replace. */
export interface Refused {
  text: string;
  over: string;
  /** Why, where the text itself could be taken. */
  why?: string | undefined;
  /** The cell takes it as soon as anything can be stored again. */
  waits?: boolean;
  /** Somebody else had changed the value by then: the user is asked first. */
  isContested?: boolean;
}

/** What stands in the cell in place of its value, as long as that is the one that was to be replaced. */
export const refusedOver = (refused: Refused | undefined, value: string): string | undefined =>
  refused?.over === value ? refused.text : undefined;

/** Refused texts by row, then by column. */
export type RefusedTexts = ReadonlyMap<string, ReadonlyMap<string, Refused>>;

/**
 * What is being entered into a cell of a table, and what was refused. An entry belongs to its own cell alone: it ends when
 * somebody else deletes the row, instead of going on in the next one.
 */
export function useTableEntry<Row>(
  rowKey: (row: Row) => string,
  onEdit: ((row: Row, column: string, text: string) => void) | undefined,
  lost: LostRow | undefined,
  rows: readonly Row[],
  columns: readonly PlacedColumn<Row>[],
) {
  const [entry, setEntry] = useState<{ row: string; column: string; start: EntryStart }>();
  const [refused, setRefused] = useState<RefusedTexts>(new Map());
  const sharing = useContext(SharedValues);

  /** With what has just come: the table may go before it is drawn again. */
  const latest = useRef(refused);
  function keep(row: Row, column: string, text: Refused | undefined) {
    const all = latest.current;
    const key = rowKey(row);
    if (!text && !all.get(key)?.has(column)) return;
    const texts = new Map(all.get(key));
    if (text) texts.set(column, text);
    else texts.delete(column);
    latest.current = new Map(all).set(key, texts);
    setRefused(latest.current);
  }
  useUnstored(() =>
    [...latest.current.values()].flatMap((texts) =>
      [...texts.values()].flatMap(({ text, why, waits, isContested }) =>
        why && (waits || isContested) ? { text, why, isContested: !waits } : [],
      ),
    ),
  );

  /** What the cell is called. */
  const nameOf = (row: Row, column: PlacedColumn<Row>) =>
    [column.label, columns.find(({ kind }) => kind === 'name')?.text(row)].filter(Boolean).join(', ');
  /** Hands a text over. It waits in its cell while nothing can be stored, and while the user is asked about a contested value. */
  function put(row: Row, column: PlacedColumn<Row>, text: string, isContested = false) {
    const over = column.text(row);
    if (text === over) return keep(row, column.key, undefined);
    const right = column.entry?.right;
    const refusal = sharing?.refusal(right);
    const why = refusal ?? (isContested ? sharing?.changed : undefined);
    keep(row, column.key, why ? { text, over, why, waits: refusal !== undefined, isContested } : undefined);
    if (!why) return onEdit?.(row, column.key, text.trim());
    if (refusal) return;
    const asked = sharing?.overwrites({ name: nameOf(row, column), right, mine: text, theirs: over });
    void asked?.then((overwrites) => answered(row, column, text, overwrites));
  }
  const answered = useEffectEvent((row: Row, column: PlacedColumn<Row>, text: string, overwrites?: boolean) => {
    if (overwrites) put(row, column, text);
    else if (overwrites === false) keep(row, column.key, undefined);
  });
  const storeWaiting = useEffectEvent(() => {
    for (const row of refused.size > 0 ? rows : [])
      for (const [key, { text, over, waits, isContested }] of refused.get(rowKey(row)) ?? []) {
        const column = columns.find((column) => column.key === key);
        if (waits && column && !sharing?.refusal(column.entry?.right))
          put(row, column, text, isContested || column.text(row) !== over);
      }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: one changes with the refusals, the other when a row is back that was filtered out
  useEffect(() => storeWaiting(), [sharing, rows]);

  return {
    refused,
    refusedIn: (row: Row, column: PlacedColumn<Row>) =>
      refusedOver(refused.get(rowKey(row))?.get(column.key), column.text(row)),
    /** How the entry into this cell began, if there is one. */
    startIn: (row: Row | undefined, column: PlacedColumn<Row> | undefined) =>
      row && entry?.row === rowKey(row) && entry.column === column?.key ? entry.start : undefined,
    begin(row: Row | undefined, column: PlacedColumn<Row> | undefined, start: EntryStart) {
      // Where no key writes anything, the value stays in its cell: an empty one would be stored once that is possible.
      const isLocked = start === 'typing' && sharing?.refusal(column?.entry?.right) !== undefined;
      setEntry(row && column && { row: rowKey(row), column: column.key, start: isLocked ? 'tab' : start });
    },
    end: () => setEntry(undefined),
    allows: (row: Row | undefined, column: PlacedColumn<Row> | undefined) =>
      Boolean(onEdit && row && column?.entry && column.entry.allowed?.(row) !== false && rowKey(row) !== lost?.key),
    nameOf,
    put,
    /** Hands a text over if the cell accepts it. Any other stays in the cell, marked. */
    take(row: Row, column: PlacedColumn<Row>, text: string, isContested = false) {
      const over = column.text(row);
      const { options, accepts } = column.entry ?? {};
      const isAccepted = options ? asOptions(options).some(({ value }) => value === text) : accepts?.(text) !== false;
      const why = rowKey(row) === lost?.key ? lost.words : undefined;
      if (text === over || (isAccepted && !why)) put(row, column, text, isContested);
      else if (text !== '' || why) keep(row, column.key, { text, over, why });
    },
    drop: (row: Row, column: PlacedColumn<Row>) => keep(row, column.key, undefined),
  };
}

import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { asOptions } from '../entry/option.ts';
import { SharedValues } from '../entry/sharing.ts';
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
}

/** What stands in the cell in place of its value, as long as that is the one that was to be replaced. */
export const refusedOver = (refused: Refused | undefined, value: string): string | undefined =>
  refused?.over === value ? refused.text : undefined;

/** By row, then by column. */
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

  function keep(row: Row, column: string, text: Refused | undefined) {
    const key = rowKey(row);
    setRefused((all) => {
      if (!text && !all.get(key)?.has(column)) return all;
      const texts = new Map(all.get(key));
      if (text) texts.set(column, text);
      else texts.delete(column);
      return new Map(all).set(key, texts);
    });
  }
  function put(row: Row, column: PlacedColumn<Row>, text: string) {
    keep(row, column.key, undefined);
    if (text !== column.text(row)) onEdit?.(row, column.key, text.trim());
  }
  const answered = useEffectEvent((row: Row, column: PlacedColumn<Row>, text: string, overwrites?: boolean) => {
    if (overwrites) put(row, column, text);
    else if (overwrites === false) keep(row, column.key, undefined);
  });
  /** Somebody else has changed the value meanwhile. */
  function ask(row: Row, column: PlacedColumn<Row>, text: string, name: string) {
    const asked = sharing?.overwrites({ name, mine: text, theirs: column.text(row) });
    void asked?.then((overwrites) => answered(row, column, text, overwrites));
  }
  const storeWaiting = useEffectEvent(() => {
    for (const row of refused.size > 0 ? rows : [])
      for (const [key, { text, over, waits }] of refused.get(rowKey(row)) ?? []) {
        const column = columns.find((column) => column.key === key);
        if (!waits || !column || sharing?.refusal(column.entry?.right)) continue;
        const value = column.text(row);
        if (value === over || value === text) put(row, column, text);
        else ask(row, column, text, column.label);
      }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is another one whenever the refusals change
  useEffect(() => storeWaiting(), [sharing]);
  const tellLost = useEffectEvent(() => {
    const waiting = [...refused.values()].flatMap((texts) => [...texts.values()].filter(({ waits }) => waits));
    const why = waiting[0]?.why;
    if (why) sharing?.lost(waiting.map(({ text }) => text).join(', '), why);
  });
  useEffect(() => () => tellLost(), []);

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
    /** Hands over what was chosen. */
    put,
    /**
     * Hands a text over if the cell accepts it. Any other stays in the cell, marked. `contested`: what the cell is called,
     * when somebody else has changed its value meanwhile.
     */
    take(row: Row, column: PlacedColumn<Row>, text: string, contested?: string) {
      const over = column.text(row);
      const { options, accepts } = column.entry ?? {};
      const isAccepted = options ? asOptions(options).some(({ value }) => value === text) : accepts?.(text) !== false;
      const words = rowKey(row) === lost?.key ? lost.words : undefined;
      const refusal = sharing?.refusal(column.entry?.right);
      const why = words ?? refusal ?? (contested ? sharing?.changed : undefined);
      const waits = isAccepted && !words && !contested && refusal !== undefined;
      if ((isAccepted && !why) || text === over) put(row, column, text);
      else if (text !== '' || why) keep(row, column.key, { text, over, why, waits });
      if (isAccepted && contested && text !== over) ask(row, column, text, contested);
    },
    drop: (row: Row, column: PlacedColumn<Row>) => keep(row, column.key, undefined),
  };
}

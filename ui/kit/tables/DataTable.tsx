import { type ReactNode, useRef } from 'react';
import styles from './DataTable.module.css';
import { TableGrid, type TableGridProps } from './TableGrid.tsx';
import { useHeldBlock } from './useHeldBlock.ts';
import { useHeldRow } from './useHeldRow.ts';

interface DataTableProps<Row> extends TableGridProps<Row> {
  /** Where a filter chooses the rows, all of them: the one that is being edited stays until the keyboard leaves it. */
  all?: readonly Row[];
  /** What the rows are chosen by. With another filter the edited row goes, too. */
  filter?: unknown;
  /**
   * Whether somebody else has deleted a row that is no longer among all of them, in the words that say so. Where the keyboard
   * is in it, it stays until that leaves: the next keys would meet its neighbour.
   */
  gone?(row: Row): string | undefined;
  /** What stands in place of the table while there are no rows. */
  empty?: ReactNode;
}

/** Records in rows and columns, however many. */
export function DataTable<Row>({ rows: given, all = given, filter, gone, empty, ...rest }: DataTableProps<Row>) {
  const { rowKey, sort } = rest;
  const { rows: before, holdBlock } = useHeldBlock({ given, all, filter, rowKey });
  const { rows, ...held } = useHeldRow({ given: before, all, filter, isSorted: sort !== undefined, rowKey, gone });
  function hold(place: number, isEdited: boolean, count = 1) {
    holdBlock(rows.slice(place, place + count), place);
    held.hold(place, isEdited);
  }

  /** Whether the keyboard was in the table, or in what stood there instead: the one takes it over from the other. */
  const hadKeyboard = useRef(false);
  function takeOver(place: HTMLElement | null, next = place) {
    if (hadKeyboard.current && document.activeElement === document.body) next?.focus();
    return () => {
      hadKeyboard.current = place?.contains(document.activeElement) ?? false;
    };
  }
  if (rows.length > 0 || empty === undefined)
    return <TableGrid rows={rows} held={{ ...held, hold }} onShown={takeOver} {...rest} />;
  return (
    <div ref={(box) => takeOver(box, box?.querySelector('button'))} className={styles.instead}>
      {empty}
    </div>
  );
}

import { Check } from 'lucide-react';
import { memo, type ReactNode } from 'react';
import box from './Check.module.css';
import styles from './DataTable.module.css';
import { type PlacedColumn, SELECTION } from './tableColumn.ts';
import tones from './tone.module.css';
import type { Tone } from './tone.ts';
import type { Refused } from './useTableEntry.ts';

interface TableRowProps<Row> {
  table: string;
  slot: number;
  row: Row;
  index: number;
  top: number | undefined;
  columns: readonly PlacedColumn<Row>[];
  tone: Tone | undefined;
  /** Undefined where rows are not selected. */
  selected: boolean | undefined;
  /** It is shown beside the table, or in a drawer. */
  open: boolean;
  /** The column that the keyboard is at, if it is in this row. */
  at: number | undefined;
  refused: ReadonlyMap<string, Refused> | undefined;
  /** What stands in the cell at `at` while that is edited. */
  entry?: ReactNode;
}

/** The id of a cell, for the table to tell where the keyboard is. */
export const cellId = (table: string, row: number, column: number) => `${table}-${row}-${column}`;

function Row<Row>(props: TableRowProps<Row>) {
  const { table, slot, row, index, top, columns, tone, selected, open, at, refused, entry } = props;
  const name = columns.find(({ kind }) => kind === 'name')?.text(row);
  return (
    <div
      id={`${table}-${slot}`}
      role="row"
      aria-rowindex={index + 2}
      aria-selected={selected}
      data-open={open || undefined}
      data-tone={tone}
      style={{ top }}
      className={tone ? `${styles.row} ${tones[tone]}` : styles.row}
    >
      {columns.map((column, place) => {
        const { key, kind, style, edge, icon: Icon } = column;
        const text = column.text(row);
        const kept = refused?.get(key);
        const wrong = kept?.over === text ? kept.text : undefined;
        let content: ReactNode = wrong ?? column.cell?.(row) ?? text;
        if (key === SELECTION)
          content = (
            <span
              role="checkbox"
              aria-checked={selected}
              aria-label={name}
              className={box.box}
              data-checked={selected || undefined}
            >
              {selected && <Check size={12} strokeWidth={3} aria-hidden />}
            </span>
          );
        if (Icon)
          content = (
            <button type="button" tabIndex={-1} title={column.label} aria-label={column.label} className={styles.press}>
              <Icon size={14} strokeWidth={1.75} aria-hidden />
            </button>
          );
        return (
          <div
            key={key}
            id={place === at ? cellId(table, index, place) : undefined}
            role={kind === 'name' ? 'rowheader' : 'gridcell'}
            aria-invalid={wrong !== undefined || undefined}
            title={wrong !== undefined ? column.entry?.refusal : undefined}
            data-at={place === at || undefined}
            data-kind={Icon || key === SELECTION ? 'press' : kind}
            data-edge={edge}
            style={style}
            className={style ? `${styles.cell} ${styles.pinned}` : styles.cell}
          >
            {place === at && entry ? entry : content}
          </div>
        );
      })}
    </div>
  );
}

/** Drawn anew only when something about it has changed. */
export const TableRow = memo(Row) as typeof Row;

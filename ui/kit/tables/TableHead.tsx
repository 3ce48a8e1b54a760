import { useLayoutEffect, useRef } from 'react';
import styles from './DataTable.module.css';
import type { Sort } from './sortRows.ts';
import { TableCheck } from './TableCheck.tsx';
import { cellId, type PlacedColumn, SELECTION } from './tableColumn.ts';

interface TableHeadProps<Row> {
  id: string;
  columns: readonly PlacedColumn<Row>[];
  sort: Sort | undefined;
  /** Whether all rows are selected, some or none. */
  selected: boolean | 'mixed';
  /** The column that the keyboard is at, if it is in the header. */
  at: number | undefined;
  /** Gets the widths that the columns need for their labels, in px. */
  onMeasure(widths: number[]): void;
}

/** The padding of a cell, left and right together. */
const PADDING = 16;

/** The columns' labels. */
export function TableHead<Row>({ id, columns, sort, selected, at, onMeasure }: TableHeadProps<Row>) {
  const row = useRef<HTMLTableRowElement>(null);
  const labels = columns.map(({ label }) => label).join('\n');
  // biome-ignore lint/correctness/useExhaustiveDependencies: other labels have other widths
  useLayoutEffect(() => {
    const widthOf = (cell: Element) => Math.ceil(cell.firstElementChild?.getBoundingClientRect().width ?? 0) + PADDING;
    const measure = () => onMeasure([...(row.current?.children ?? [])].map(widthOf));
    measure();
    document.fonts.addEventListener('loadingdone', measure);
    return () => document.fonts.removeEventListener('loadingdone', measure);
  }, [labels, onMeasure]);

  return (
    <thead className={styles.head}>
      <tr ref={row} aria-rowindex={1}>
        {columns.map(({ key, label, hint, kind, marks }, place) => (
          <th
            key={key}
            {...marks}
            id={place === at ? cellId(id, -1, place) : undefined}
            scope="col"
            aria-sort={sort?.column !== key ? undefined : sort.descending ? 'descending' : 'ascending'}
            data-at={place === at || undefined}
          >
            {key === SELECTION ? (
              <TableCheck checked={selected} label={label} />
            ) : (
              <span title={hint} className={kind === 'press' ? styles.hidden : styles.label}>
                {label}
              </span>
            )}
          </th>
        ))}
      </tr>
    </thead>
  );
}

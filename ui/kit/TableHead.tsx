import { Check, Minus } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import box from './Check.module.css';
import styles from './DataTable.module.css';
import type { Sort } from './sortRows.ts';
import { cellId } from './TableRow.tsx';
import { type PlacedColumn, SELECTION } from './tableColumn.ts';

interface TableHeadProps<Row> {
  id: string;
  columns: readonly PlacedColumn<Row>[];
  sort: Sort | undefined;
  sortable: boolean;
  /** Whether all rows are selected, some or none. */
  selected: 'true' | 'mixed' | 'false';
  /** The column that the keyboard is at, if it is in the header. */
  at: number | undefined;
  /** Gets the widths that the columns need for their labels, in px. */
  onMeasure(widths: number[]): void;
}

/** Of a cell, left and right together. */
const PADDING = 16;

/** The columns' labels. */
export function TableHead<Row>({ id, columns, sort, sortable, selected, at, onMeasure }: TableHeadProps<Row>) {
  const row = useRef<HTMLDivElement>(null);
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
    <div ref={row} role="row" aria-rowindex={1} className={styles.head}>
      {columns.map((column, place) => {
        const { key, label, kind, icon, style, edge } = column;
        const direction = sort?.column === key ? (sort.descending ? 'descending' : 'ascending') : undefined;
        return (
          <div
            key={key}
            id={place === at ? cellId(id, -1, place) : undefined}
            role="columnheader"
            aria-sort={direction}
            data-at={place === at || undefined}
            data-kind={icon || key === SELECTION ? 'press' : kind}
            data-sortable={(sortable && !icon) || undefined}
            data-edge={edge}
            style={style}
            className={style ? `${styles.cell} ${styles.pinned}` : styles.cell}
          >
            {key === SELECTION ? (
              <span
                role="checkbox"
                aria-checked={selected}
                aria-label={label}
                className={box.box}
                data-checked={selected !== 'false' || undefined}
              >
                {selected === 'true' && <Check size={12} strokeWidth={3} aria-hidden />}
                {selected === 'mixed' && <Minus size={12} strokeWidth={3} aria-hidden />}
              </span>
            ) : (
              <span className={icon ? styles.hidden : styles.label}>{label}</span>
            )}
          </div>
        );
      })}
    </div>
  );
}

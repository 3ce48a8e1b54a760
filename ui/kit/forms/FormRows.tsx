import { memo, type ReactNode, useEffect, useRef, useState } from 'react';
import cell from '../entry/cell.module.css';
import { useMedia } from '../tables/useMedia.ts';
import styles from './FormTable.module.css';
import type { FormColumn } from './FormTable.tsx';

export interface FormRowsProps<Row> {
  columns: readonly FormColumn<Row>[];
  rows: readonly Row[];
  rowKey(row: Row): string;
  /** Whether two rows say the same. Then the row is not drawn again; without it, only the very same object is. */
  same?(before: Row, after: Row): boolean;
  /** Buttons at a row's end, 24 high. They are not printed. */
  tools?(row: Row, index: number): ReactNode;
}

/** So many rows are drawn together, as soon as they come near the screen. */
const BLOCK = 20;
/** The height of a row, in px. */
const HEIGHT = 30;

/** The rows of a form's table. Those that the reader has not come near yet are only room, but on paper all are there. */
export function FormRows<Row>({ rows, ...rest }: FormRowsProps<Row>) {
  const isPrinting = useMedia('print');
  const count = Math.max(1, Math.ceil(rows.length / BLOCK));
  return Array.from({ length: count }, (_, place) => {
    const first = place * BLOCK;
    // biome-ignore lint/suspicious/noArrayIndexKey: a block is a place in the table, whichever rows stand there
    return <Block key={place} first={first} rows={rows.slice(first, first + BLOCK)} whole={isPrinting} {...rest} />;
  });
}

function Block<Row>({ first, rows, rowKey, whole, ...rest }: FormRowsProps<Row> & { first: number; whole: boolean }) {
  const body = useRef<HTMLTableSectionElement>(null);
  const [isNear, setNear] = useState(first === 0);
  useEffect(() => {
    if (isNear || !body.current) return;
    const near = new IntersectionObserver(([entry]) => entry?.isIntersecting && setNear(true), {
      scrollMargin: '100%',
    });
    near.observe(body.current);
    return () => near.disconnect();
  }, [isNear]);
  return (
    <tbody ref={body}>
      {isNear || whole ? (
        rows.map((row, place) => <OneRow key={rowKey(row)} row={row} index={first + place} {...rest} />)
      ) : (
        <tr style={{ height: rows.length * HEIGHT }} />
      )}
    </tbody>
  );
}

interface OneRowProps<Row> extends Omit<FormRowsProps<Row>, 'rowKey' | 'rows'> {
  row: Row;
  index: number;
}

const OneRow = memo(
  <Row,>({ row, index, columns, tools }: OneRowProps<Row>) => (
    <tr>
      {columns.map((column) => {
        const Cell = column.names ? 'th' : 'td';
        return (
          <Cell
            key={column.key}
            scope={column.names ? 'row' : undefined}
            data-computed={column.computed || undefined}
            className={[cell.cell, styles.cell].join(' ')}
          >
            {column.cell(row, index)}
          </Cell>
        );
      })}
      {tools && <td className={styles.tools}>{tools(row, index)}</td>}
    </tr>
  ),
  (before, after) =>
    before.index === after.index &&
    before.columns === after.columns &&
    before.tools === after.tools &&
    (before.row === after.row || after.same?.(before.row, after.row) === true),
) as <Row>(props: OneRowProps<Row>) => ReactNode;

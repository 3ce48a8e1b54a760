import type { ReactNode } from 'react';
import styles from './ToolTable.module.css';

export interface ToolColumn<Row> {
  label: string;
  /** Its numbers stand one below the other. */
  number?: boolean;
  /** Its text names the row. */
  names?: boolean;
  /** The column that the entries mean. */
  chosen?: boolean;
  /** In px: what its texts are given before they break. */
  minWidth?: number;
  /** In px: the columns without one share what is left. */
  width?: number;
  cell(row: Row): ReactNode;
  /** Below the last row, as a sum is. */
  foot?: ReactNode;
}

interface ToolTableProps<Row> {
  /** What the table is called. */
  label: string;
  columns: readonly ToolColumn<Row>[];
  rows: readonly Row[];
  rowKey(row: Row): string;
  /** Its head stays in sight while the page scrolls. In return it can't scroll sideways. */
  long?: boolean;
  /** The row that the entries mean. */
  chosen?(row: Row): boolean;
  /** A press on a row; the keyboard has a field for it. */
  onChoose?(row: Row): void;
}

const marks = <Row,>({ number, chosen }: ToolColumn<Row>) => ({
  'data-number': number,
  'data-chosen': chosen || undefined,
});

/** A table of results. Where there is less room than it needs, it scrolls alone. */
export function ToolTable<Row>({ label, columns, rows, rowKey, long, chosen, onChoose }: ToolTableProps<Row>) {
  return (
    <div data-long={long} className={styles.frame}>
      <table aria-label={label} className={styles.table}>
        {columns.some(({ label }) => label) && (
          <thead>
            <tr>
              {columns.map((column, place) => {
                const { label, minWidth, width } = column;
                const Head = label ? 'th' : 'td';
                return (
                  // biome-ignore lint/suspicious/noArrayIndexKey: a column keeps its place
                  <Head key={place} scope={label ? 'col' : undefined} style={{ minWidth, width }} {...marks(column)}>
                    {label}
                  </Head>
                );
              })}
            </tr>
          </thead>
        )}
        <tbody>
          {rows.map((row) => (
            <tr
              key={rowKey(row)}
              aria-current={chosen?.(row) || undefined}
              data-press={onChoose && true}
              onClick={onChoose && (() => onChoose(row))}
            >
              {columns.map((column, place) => {
                const { names, cell } = column;
                const Cell = names ? 'th' : 'td';
                return (
                  // biome-ignore lint/suspicious/noArrayIndexKey: a column keeps its place
                  <Cell key={place} scope={names ? 'row' : undefined} {...marks(column)}>
                    {cell(row)}
                  </Cell>
                );
              })}
            </tr>
          ))}
        </tbody>
        {columns.some(({ foot }) => foot !== undefined) && (
          <tfoot>
            <tr>
              {columns.map(({ number, foot }, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: a column keeps its place
                <td key={place} data-number={number}>
                  {foot}
                </td>
              ))}
            </tr>
          </tfoot>
        )}
      </table>
    </div>
  );
}

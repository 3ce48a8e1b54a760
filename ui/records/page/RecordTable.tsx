import type { ReactNode } from 'react';
import { DataTable } from '../../kit/tables/DataTable.tsx';
import styles from './RecordPage.module.css';

type DataTableProps<Row> = Parameters<typeof DataTable<Row>>[0];

interface RecordTableProps<Row> extends DataTableProps<Row> {
  loaded: boolean;
  /** What stands in place of the table while it has no rows: an `Empty`. */
  empty: ReactNode;
}

/** A table of records, and what stands there while they load and when there are none. */
export const RecordTable = <Row,>({ loaded, empty, rows, ...rest }: RecordTableProps<Row>) => (
  <div className={styles.table}>
    {!loaded ? <p className={styles.waiting}>…</p> : rows.length === 0 ? empty : <DataTable rows={rows} {...rest} />}
  </div>
);

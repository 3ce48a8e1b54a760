import type { ReactNode } from 'react';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import styles from './RecordPage.module.css';

type DataTableProps<Row> = Parameters<typeof DataTable<Row>>[0];

interface RecordTableProps<Row> extends DataTableProps<Row> {
  loaded: boolean;
  /** An `Empty`. */
  empty: ReactNode;
}

/** A table of records, and what stands there while they load and when there are none. */
export const RecordTable = <Row,>({ loaded, ...rest }: RecordTableProps<Row>) => (
  <div className={styles.table}>{loaded ? <DataTable {...rest} /> : <p className={styles.waiting}>…</p>}</div>
);

import type { ReactNode } from 'react';
import { showToast } from '../../feedback/toast.ts';
import { DataTable } from '../../kit/tables/DataTable.tsx';
import { textsNow } from '../../text/texts.ts';
import styles from './RecordPage.module.css';
import { TEXTS } from './texts.ts';

type DataTableProps<Row> = Parameters<typeof DataTable<Row>>[0];

interface RecordTableProps<Row> extends DataTableProps<Row> {
  loaded: boolean;
  /** An `Empty`. */
  empty: ReactNode;
}

/** For the `onPasteMany` of a table. */
export const refuseMany = (): void => showToast(textsNow(TEXTS).oneCell, true);

/** A table of records, and what stands there while they load and when there are none. */
export const RecordTable = <Row,>({ loaded, ...rest }: RecordTableProps<Row>) => (
  <div className={styles.table}>
    {loaded ? <DataTable onPasteMany={refuseMany} {...rest} /> : <p className={styles.waiting}>…</p>}
  </div>
);

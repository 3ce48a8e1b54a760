import type { ReactNode } from 'react';
import styles from './TwoLines.module.css';

interface TwoLinesProps {
  first: ReactNode;
  second?: ReactNode;
  small?: boolean;
}

/** The cell of a table whose rows have two lines. */
export const TwoLines = ({ first, second, small }: TwoLinesProps) => (
  <div className={styles.lines} data-small={small} data-alone={(!second && !small) || undefined}>
    {first}
    {second && <div className={styles.quiet}>{second}</div>}
  </div>
);

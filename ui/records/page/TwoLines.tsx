import type { ReactNode } from 'react';
import styles from './TwoLines.module.css';

interface TwoLinesProps {
  first: ReactNode;
  second: ReactNode;
  /** The second line is as strong as the first. */
  plain?: boolean;
  small?: boolean;
}

/** The cell of a table whose rows have two lines. */
export const TwoLines = ({ first, second, plain, small }: TwoLinesProps) => (
  <div className={styles.lines} data-small={small} data-alone={(!second && !small) || undefined}>
    {first}
    {second && <div className={plain ? undefined : styles.quiet}>{second}</div>}
  </div>
);

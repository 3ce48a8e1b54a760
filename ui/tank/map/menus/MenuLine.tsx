import type { ReactNode } from 'react';
import styles from './MenuLine.module.css';

/** Tells more of what the items below are about. */
export const MenuLine = ({ children }: { children: ReactNode }) => (
  <div role="presentation" className={styles.line}>
    {children}
  </div>
);

/** Where an item or a line rests on. */
export const Cited = ({ children }: { children: ReactNode }) => <small className={styles.cited}>{children}</small>;

import type { ReactNode } from 'react';
import styles from './NoticeCard.module.css';

interface NoticeCardProps {
  children: ReactNode;
  /** Buttons below the text, 24 high. */
  actions?: ReactNode;
}

/** Tells something that waits for an answer, in the lower left corner. */
export const NoticeCard = ({ children, actions }: NoticeCardProps) => (
  <section role="status" data-popover-keep className={styles.card}>
    <div className={styles.text}>{children}</div>
    <div className={styles.actions}>{actions}</div>
  </section>
);

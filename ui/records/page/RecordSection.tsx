import type { ReactNode } from 'react';
import styles from './RecordSection.module.css';

interface RecordSectionProps {
  title: string;
  /** Buttons at the right of the title, 24 high. */
  tools?: ReactNode;
  /** A quiet line below the title. */
  note?: ReactNode;
  children?: ReactNode;
}

/** One subject of a record. */
export const RecordSection = ({ title, tools, note, children }: RecordSectionProps) => (
  <section aria-label={title} className={styles.section}>
    <header className={styles.head}>
      <h3 className={styles.title}>{title}</h3>
      {tools}
    </header>
    {note && <p className={styles.note}>{note}</p>}
    {children}
  </section>
);

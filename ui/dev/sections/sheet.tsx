// The paper that the development page shows the kit on: sheets of three columns, ruled sections, rows with a name.
import type { ReactNode } from 'react';
import styles from './sheet.module.css';

/** One picture's worth of sections, 1440 wide. */
export function Sheet({
  id,
  title,
  note,
  children,
}: {
  id: string;
  title: string;
  note?: string;
  children: ReactNode;
}) {
  return (
    <article className={styles.sheet} id={id}>
      <header className={styles.head}>
        <h1>{title}</h1>
        {note && <span>{note}</span>}
      </header>
      {children}
    </article>
  );
}

interface SectionProps {
  title: string;
  note?: string;
  /** How many of the sheet's three columns it takes. */
  columns?: 1 | 2 | 3;
  /** The column it begins in, where the one before it is still empty. */
  from?: 2 | 3;
  children: ReactNode;
}

export function Section({ title, note, columns = 1, from, children }: SectionProps) {
  return (
    <section className={styles.section} style={{ gridColumn: `${from ?? 'auto'} / span ${columns}` }}>
      <h2>
        {title}
        {note && <small className={styles.note}>{note}</small>}
      </h2>
      {children}
    </section>
  );
}

/** A row of the same control in its states. */
export function Line({
  name,
  height,
  gap,
  children,
}: {
  name: string;
  height?: number;
  gap?: number;
  children: ReactNode;
}) {
  return (
    <div className={styles.line} style={{ height, gap }}>
      <span className={styles.name}>{name}</span>
      {children}
    </div>
  );
}

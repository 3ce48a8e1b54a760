import { clsx } from 'clsx';
import type { ComponentProps, ReactNode } from 'react';
import styles from './PageSection.module.css';

interface PageSectionProps extends ComponentProps<'section'> {
  title: string;
  /** Quiet lines below the title. */
  note?: ReactNode;
}

/** One subject of a page of settings: its title at the left, what there is to set beside it. */
export const PageSection = ({ title, note, className, children, ...rest }: PageSectionProps) => (
  <section aria-label={title} className={clsx(styles.section, className)} {...rest}>
    <header>
      <h2 className={styles.title}>{title}</h2>
      {note && <p className={styles.note}>{note}</p>}
    </header>
    <div className={styles.content}>{children}</div>
  </section>
);

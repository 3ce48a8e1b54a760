/*
 * Frames a block of dashboard content as a section element, with an optional icon, the title and
 * an optional count and note in a heading row above the children.
 */
import type { LucideIcon } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import styles from './Section.module.css';

interface SectionProps {
  title: string;
  icon?: LucideIcon;
  /**
   * Zero is still shown as "(0)"; only undefined leaves the count out.
   */
  count?: number;
  /** What the title leaves to say. */
  note?: ReactNode;
  children: ReactNode;
}

/** One subject of the dashboard under its heading. */
export function Section({ title, icon: Icon, count, note, children }: SectionProps) {
  // Ties the section to its heading, so that screen readers name the region by its title.
  const id = useId();
  return (
    <section aria-labelledby={id} className={styles.section}>
      <header className={styles.head}>
        {Icon && <Icon size={15} strokeWidth={1.75} aria-hidden />}
        <h3 id={id}>{title}</h3>
        {(count !== undefined || note) && (
          <span className={styles.note}>
            {count !== undefined && `(${count})`} {note}
          </span>
        )}
      </header>
      {children}
    </section>
  );
}

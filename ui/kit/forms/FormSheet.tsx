import { clsx } from 'clsx';
import { type ComponentProps, type ReactNode, useId } from 'react';
import styles from './FormSheet.module.css';

interface FormSheetProps extends Omit<ComponentProps<'article'>, 'title'> {
  title: ReactNode;
  /** The standard that the form follows. */
  note?: ReactNode;
  /** Paper and exports, 32 high. They are not printed. */
  tools?: ReactNode;
  /** The number of the form, framed at the right of its head. */
  number?: ReactNode;
}

/** A form as it lies on paper. The page is the document: what stands here is what is printed. */
export function FormSheet({ title, note, tools, number, className, children, ...rest }: FormSheetProps) {
  const id = useId();
  return (
    <article aria-labelledby={id} className={clsx(styles.sheet, className)} {...rest}>
      <header className={styles.head}>
        <div>
          <h2 id={id} className={styles.title}>
            {title}
          </h2>
          {note && <p className={styles.note}>{note}</p>}
        </div>
        {tools && <div className={styles.tools}>{tools}</div>}
        {number && <div className={styles.number}>{number}</div>}
      </header>
      {children}
    </article>
  );
}

import { clsx } from 'clsx';
import { createContext } from 'react';
import styles from './Input.module.css';

/** True in what is printed: there an entry is its text, as long as that may be. */
export const OnPaper = createContext(false);

/** A placeholder that says "none" instead of asking for something: it stands on paper too. */
const NOTHING = '–';

interface PaperTextProps {
  text: string | undefined;
  placeholder?: string;
  unit?: string;
  className?: string;
}

export function PaperText({ text = '', placeholder, unit, className }: PaperTextProps) {
  const shown = text || (placeholder === NOTHING && NOTHING);
  return (
    // A code or a range stays on one line.
    <span data-size data-code={!text.includes(' ') || undefined} className={clsx(styles.box, className)}>
      {shown}
      {text && unit && <span className={styles.unit}> {unit}</span>}
    </span>
  );
}

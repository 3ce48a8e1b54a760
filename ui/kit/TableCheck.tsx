import { Check, Minus } from 'lucide-react';
import styles from './Check.module.css';

/** The check box of a row, or of all of them. It only shows the state: the table takes the presses and the keys. */
export function TableCheck({ checked, label }: { checked: boolean | 'mixed'; label: string | undefined }) {
  const Sign = checked === 'mixed' ? Minus : Check;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a tick can't be drawn inside an input
    <span
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      tabIndex={-1}
      data-checked={checked || undefined}
      className={styles.box}
    >
      {checked && <Sign size={12} strokeWidth={3} aria-hidden />}
    </span>
  );
}

import { Link2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { Press } from '#ui/kit/actions/Press.tsx';
import styles from './OpenRow.module.css';

interface OpenRowProps {
  /** In bold. */
  name: string;
  about: string;
  /** In small print: which of two heats it is. */
  side?: string;
  tip?: string;
  /** It is open already. */
  current?: boolean;
  /** Stands first. */
  children?: ReactNode;
  /** Without it there is nothing to open. */
  onOpen?(): void;
}

/** One thing that a heat or a lot leads to. */
export function OpenRow({ name, about, side, tip, current, children, onOpen }: OpenRowProps) {
  const content = (
    <>
      {children}
      <b>{name}</b>
      <span className={styles.about}>{about}</span>
      {side && <small>{side}</small>}
      {onOpen && <Link2 size={14} strokeWidth={1.75} aria-hidden />}
    </>
  );
  return onOpen ? (
    <Press aria-current={current || undefined} className={styles.row} title={tip} onClick={onOpen}>
      {content}
    </Press>
  ) : (
    <div className={styles.row}>{content}</div>
  );
}

import type { ComponentProps, ReactNode } from 'react';
import { oneStop } from '#ui/kit/actions/oneStop.ts';
import { useSome } from '../../look/useSome.ts';
import styles from './ItemList.module.css';

interface Item extends Omit<ComponentProps<'button'>, 'children' | 'id' | 'onFocus' | 'ref'> {
  id: string;
  /** The tag in bold, then what there is to say. */
  children: ReactNode;
  /** Shows on the map what the entry is about, as soon as the focus is there. */
  onLook?: (() => void) | undefined;
}

interface ItemListProps {
  label: string;
  items: readonly Item[];
}

/** Entries that each lead somewhere. One without `onClick` is only read. */
export function ItemList({ label, items }: ItemListProps) {
  const { some, onScroll } = useSome(items);
  return (
    <ul ref={oneStop} aria-label={label} className={styles.list} onScroll={onScroll}>
      {some.map(({ id, onLook, children, ...rest }) => (
        <li key={id}>
          {rest.onClick ? (
            // The page stays where it is while the focus walks through the list.
            <button type="button" data-looks={onLook && ''} className={styles.item} onFocus={onLook} {...rest}>
              {children}
            </button>
          ) : (
            <div className={styles.item}>{children}</div>
          )}
        </li>
      ))}
    </ul>
  );
}

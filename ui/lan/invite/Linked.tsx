import type { LucideIcon } from 'lucide-react';
import { Fragment } from 'react';
import styles from './Linked.module.css';

/** A small picture of what is connected with what. */
export const Linked = ({ icons }: { icons: readonly LucideIcon[] }) => (
  <span aria-hidden className={styles.linked}>
    {icons.map((Icon, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a picture that stays as it is
      <Fragment key={place}>
        {place > 0 && <hr />}
        <Icon size={28} strokeWidth={1.25} />
      </Fragment>
    ))}
  </span>
);

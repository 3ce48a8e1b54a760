import { Fragment } from 'react';
import styles from './Codes.module.css';

/** Groups of codes with dots between them. No code is broken at the end of a line. */
export const Codes = ({ groups }: { groups: readonly string[] }) =>
  groups.map((group, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a group is nothing but what it says in its place
    <Fragment key={place}>
      {place > 0 && ' · '}
      <span className={styles.group}>{group}</span>
    </Fragment>
  ));

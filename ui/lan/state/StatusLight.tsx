import type { LanColor } from './lanState.ts';
import styles from './StatusLight.module.css';

/** Beside words that say the same. */
export const StatusLight = ({ color }: { color: LanColor }) => (
  <span aria-hidden data-color={color} className={styles.light} />
);

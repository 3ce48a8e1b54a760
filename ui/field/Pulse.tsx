import styles from './Pulse.module.css';

/** Something runs. */
export const Pulse = () => <span aria-hidden className={styles.pulse} />;

import { initialsOf } from '#model/initials.ts';
import styles from './Avatar.module.css';

interface AvatarProps {
  src?: string | undefined;
  name: string;
  /** How many names give their first letter. */
  letters?: number;
}

/** The photo of a person, or the initials. */
export function Avatar({ src, name, letters = 2 }: AvatarProps) {
  if (src) return <img className={styles.avatar} src={src} alt="" />;
  const initials = initialsOf(name, letters) || '?';
  return (
    <span className={styles.avatar} data-hue={hueOf(name)} aria-hidden>
      {initials}
    </span>
  );
}

/** People keep their colour, and neighbours in the list rarely share one. */
const hueOf = (name: string) => [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 6;

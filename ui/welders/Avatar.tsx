import styles from './Avatar.module.css';

interface AvatarProps {
  src?: string | undefined;
  name: string;
}

/** The photo, or the initials of the first two names. */
export function Avatar({ src, name }: AvatarProps) {
  if (src) return <img className={styles.avatar} src={src} alt="" />;
  const initials = initialsOf(name);
  return (
    <span className={styles.avatar} data-hue={hueOf(name)} aria-hidden>
      {initials}
    </span>
  );
}

/** People keep their colour, and neighbours in the list rarely share one. */
const hueOf = (name: string) => [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 6;

export const initialsOf = (name: string): string =>
  name
    .trim()
    .split(/\s+/)
    .slice(0, 2)
    .map((word) => word.slice(0, 1).toLocaleUpperCase('tr'))
    .join('') || '?';

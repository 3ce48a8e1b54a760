import { clsx } from 'clsx';
import styles from './Citations.module.css';
import { splitRich } from './splitRich.ts';

/** A long text in sentences and lists. */
export function RichText({ text, className }: { text: string; className?: string }) {
  return splitRich(text).map((part, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text keep their order
    <div key={place} className={clsx(styles.rich, className)}>
      {part.text}
      {part.items && (
        <ul>
          {part.items.map((item) => (
            <li key={item}>{item}</li>
          ))}
        </ul>
      )}
    </div>
  ));
}

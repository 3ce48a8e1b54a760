import { ImageOff } from 'lucide-react';
import { useState } from 'react';
import styles from './Thumb.module.css';

interface ThumbProps {
  url: string | null | undefined;
  /** Tells on the placeholder that there is none. */
  missing?: string;
}

/** The small picture at the head of a card. */
export function Thumb({ url, missing }: ThumbProps) {
  const [broken, setBroken] = useState<string>();
  const isShown = url && url !== broken;
  return (
    <span title={isShown ? undefined : missing} className={styles.thumb}>
      {isShown ? (
        <img src={url} alt="" loading="lazy" draggable={false} onError={() => setBroken(url)} />
      ) : (
        <ImageOff size={28} strokeWidth={1.25} aria-hidden />
      )}
    </span>
  );
}

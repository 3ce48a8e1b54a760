/*
 * Draws a drawing's id as a small button and leaves the copying to copyDrawingRef, passing on
 * notify if there is one.
 */
import { Hash } from 'lucide-react';
import { copyDrawingRef, formatRef } from '#ui/drawing/drawingRef.ts';
import { texts, useTexts } from '#ui/text/texts.ts';
import styles from './IdBadge.module.css';

const TEXTS = texts({
  copy: {
    tr: "Çizim ID'si {{ref}} — kopyalamak için tıkla (mesaja yapıştırınca bağlantı olur)",
    en: 'Drawing ID {{ref}} — click to copy (becomes a link when pasted into a message)',
  },
});

interface IdBadgeProps {
  id: string;
  notify?(text: string, error?: boolean): void;
}

/** A drawing's id. A press copies it. */
export function IdBadge({ id, notify }: IdBadgeProps) {
  const label = useTexts(TEXTS).copy({ ref: formatRef(id) });
  // The visible text is the bare id, so the label is given twice: as a tooltip and as the name
  // that a screen reader speaks.
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      className={styles.badge}
      onClick={() => copyDrawingRef(id, notify)}
    >
      <Hash size={11} strokeWidth={2} aria-hidden />
      {id}
    </button>
  );
}

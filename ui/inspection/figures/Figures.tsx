import { ZoomIn } from 'lucide-react';
import { useState } from 'react';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { captionOf, FigureBody } from './FigureBody.tsx';
import styles from './Figures.module.css';
import { knownFigures } from './figures.ts';
import { Lightbox } from './Lightbox.tsx';
import { TEXTS } from './texts.ts';

interface FigureProps {
  id: string;
  /** Enlarges it. On paper nobody can. */
  onZoom?(): void;
}

/** A sketch or a table with its source. */
export function Figure({ id, onZoom }: FigureProps) {
  const text = useTexts(TEXTS);
  const caption = captionOf(id, useLanguage());
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its caption is a button, whose press comes by here
    <figure className={styles.figure} data-zooms={onZoom && ''} onClick={onZoom} {...tooltip(onZoom && text.enlarge)}>
      <div className={styles.body}>
        <FigureBody id={id} />
      </div>
      <figcaption>
        {onZoom ? (
          <button type="button" className={styles.caption}>
            {caption}
            <ZoomIn size={14} strokeWidth={1.75} aria-hidden />
          </button>
        ) : (
          caption
        )}
      </figcaption>
    </figure>
  );
}

/** The figures that are known, side by side. */
export function Figures({ ids }: { ids: readonly string[] }) {
  const [open, setOpen] = useState<number>();
  const known = knownFigures(ids);
  if (known.length === 0) return null;
  return (
    <div className={styles.figures}>
      {known.map((id, place) => (
        <Figure key={id} id={id} onZoom={() => setOpen(place)} />
      ))}
      {open !== undefined && <Lightbox ids={known} start={open} onClose={() => setOpen(undefined)} />}
    </div>
  );
}

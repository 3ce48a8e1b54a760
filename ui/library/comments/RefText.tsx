import { formatRef } from '#ui/drawing/drawingRef.ts';
import { texts, useTexts } from '#ui/text/texts.ts';
import { parseRefs, splitLinks, type TextPart } from '../provider/textParts.ts';
import styles from './RefText.module.css';

const TEXTS = texts({
  open: { tr: 'Çizimi aç ({{ref}})', en: 'Open drawing ({{ref}})' },
});

interface RefTextProps {
  text: string;
  /** Without it the names of drawings are plain text. */
  onOpenRef?(id: string): void;
}

/** Just as it was written; its web addresses and the drawings that it names can be pressed. */
export function RefText({ text, onOpenRef }: RefTextProps) {
  const parts = splitLinks(text).flatMap((part) => (part.kind === 'text' ? parseRefs(part.value) : part));
  return (
    <p className={styles.text}>
      {parts.map((part, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a part is nothing but its place
        <Part key={place} part={part} onOpenRef={onOpenRef} />
      ))}
    </p>
  );
}

function Part({ part, onOpenRef }: { part: TextPart } & Pick<RefTextProps, 'onOpenRef'>) {
  const { open } = useTexts(TEXTS);
  if (part.kind === 'link') return <a href={part.href}>{part.value}</a>;
  if (part.kind === 'text' || !onOpenRef) return part.value;
  return (
    <button type="button" title={open({ ref: formatRef(part.id) })} onClick={() => onOpenRef(part.id)}>
      {part.value}
    </button>
  );
}

import { Search } from 'lucide-react';
import { Input } from '#ui/kit/entry/Input.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './RecordPage.module.css';
import { TEXTS } from './texts.ts';

interface SearchBoxProps {
  value: string;
  /** What is searched. */
  placeholder: string;
  size?: 32 | 28;
  onChange(value: string): void;
}

/** The table that shows what was found. */
const tableAfter = (box: Element) =>
  [...(box.closest('[role=dialog]') ?? document).querySelectorAll<HTMLElement>('[role=grid]')].find(
    (table) => box.compareDocumentPosition(table) & Node.DOCUMENT_POSITION_FOLLOWING && table.checkVisibility(),
  );

/** Escape empties it, Enter and the arrow down lead on to what was found. */
export function SearchBox({ value, placeholder, size, onChange }: SearchBoxProps) {
  const text = useTexts(TEXTS);
  return (
    <Input
      type="search"
      icon={Search}
      className={styles.search}
      aria-label={text.search}
      {...{ value, placeholder, size }}
      onChange={(event) => onChange(event.target.value)}
      onKeyDown={(event) => {
        if (event.nativeEvent.isComposing) return;
        if (event.key === 'Enter' || event.key === 'ArrowDown') {
          event.preventDefault();
          tableAfter(event.currentTarget)?.focus();
        }
        if (event.key !== 'Escape' || value === '') return;
        event.stopPropagation();
        onChange('');
      }}
    />
  );
}

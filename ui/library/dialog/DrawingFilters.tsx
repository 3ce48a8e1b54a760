/*
 * Offers the search text and the standard by which the list of drawings is narrowed. Typing shows
 * at once in local state but reaches the shared filter only after a pause, while a change of
 * standard goes out immediately. Both send an update function, not a finished value, so that a
 * delayed search keeps a standard chosen meanwhile, and both go back to page 1.
 */
import { useRef, useState } from 'react';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { SearchBox } from '#ui/records/page/SearchBox.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';
import type { Wanted } from './useDrawings.ts';

/** From the last letter to the search (ms). */
const PAUSE = 300;

interface DrawingFiltersProps {
  wanted: Wanted;
  onWanted(change: (now: Wanted) => Wanted): void;
}

export function DrawingFilters({ wanted, onWanted }: DrawingFiltersProps) {
  const text = useTexts(STRINGS);
  const [typed, setTyped] = useState(wanted.query);
  // The running timer. A ref, since a change of it needs no new render.
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Restarts the wait with each change: letters at 0, 100 and 200 ms lead to one search at 500 ms.
  // The field keeps the spaces as typed; the query is trimmed.
  function search(next: string) {
    setTyped(next);
    clearTimeout(pause.current);
    pause.current = setTimeout(() => onWanted((now) => ({ ...now, query: next.trim(), page: 1 })), PAUSE);
  }
  return (
    <div className={styles.filters}>
      <SearchBox size={28} value={typed} placeholder={text.searchPlaceholder} onChange={search} />
      <Segmented<Wanted['standard']>
        size={28}
        aria-label={text.standard}
        value={wanted.standard}
        options={[{ value: 'all', label: text.standardAll }, 'ISO', 'AWS']}
        onChange={(standard) => onWanted((now) => ({ ...now, standard, page: 1 }))}
      />
    </div>
  );
}

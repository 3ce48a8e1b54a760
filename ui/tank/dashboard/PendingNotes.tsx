import { TriangleAlert } from 'lucide-react';
import type { PendingNote } from '#model/tank/marks/plannedMark.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './PendingNotes.module.css';
import { citation } from './ruleRows.ts';

interface PendingNotesProps {
  notes: readonly PendingNote[];
  /** How many are told; of the others only how many there are. */
  most: number;
  /** Gets the key of a seam. */
  onFocus(key: string): void;
}

/** What the rules ask for but can't place yet. */
export function PendingNotes({ notes, most, onFocus }: PendingNotesProps) {
  const language = useLanguage();
  if (notes.length === 0) return null;
  return (
    <div className={styles.notes}>
      <TriangleAlert size={15} strokeWidth={1.75} aria-hidden />
      <ul>
        {notes.slice(0, most).map(({ key, seam, text, source }) => {
          const told = (
            <>
              {text[language]} <small>({citation(source, language)})</small>
            </>
          );
          return (
            <li key={key}>
              {seam ? (
                <button type="button" onClick={() => onFocus(seam)}>
                  {told}
                </button>
              ) : (
                told
              )}
            </li>
          );
        })}
        {notes.length > most && <li>+{notes.length - most}</li>}
      </ul>
    </div>
  );
}

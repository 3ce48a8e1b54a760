/*
 * Asks what to do with a save that has met a newer version, and hands the pick to the caller
 * through one callback. It keeps no state and saves nothing itself: the caller has to take it away
 * and act on the answer.
 */
import { TriangleAlert } from 'lucide-react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';

/** A colleague was quicker. Null: neither, the entries stay. */
export function ConflictQuestion({ onAnswer }: { onAnswer(how: 'overwrite' | 'copy' | null): void }) {
  const text = useTexts(STRINGS).conflict;
  // Closing the dialog counts as an answer too: it gives null, just as the cancel button does, so
  // the caller needs no separate close handler.
  return (
    <Dialog
      open
      firm
      role="alertdialog"
      width={400}
      icon={<TriangleAlert size={18} strokeWidth={1.75} aria-hidden className={styles.warning} />}
      title={text.title}
      closeLabel={text.cancel}
      onClose={() => onAnswer(null)}
    >
      <div className={styles.form}>
        <p className={styles.hint}>{text.body}</p>
        <Button onClick={() => onAnswer('overwrite')}>{text.overwrite}</Button>
        <Button kind="primary" onClick={() => onAnswer('copy')}>
          {text.copy}
        </Button>
        <Button onClick={() => onAnswer(null)}>{text.cancel}</Button>
      </div>
    </Dialog>
  );
}

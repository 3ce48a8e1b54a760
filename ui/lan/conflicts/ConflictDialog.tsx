/*
 * Shows the conflicts of the LAN store in a dialog for as long as `conflictOpen` is set and at
 * least one is left. Closing it only clears that flag, so undecided conflicts stay in the store
 * for later.
 */
import { useEffect, useRef } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ConflictDialog.module.css';
import { ConflictList } from './ConflictList.tsx';
import { TEXTS } from './texts.ts';

const close = () => useLan.getState().set({ conflictOpen: false });

/** The user's changes that met somebody else's, each to be decided. */
export function ConflictDialog() {
  const text = useTexts(TEXTS);
  const conflicts = useLan((state) => state.conflicts);
  const isWanted = useLan((state) => state.conflictOpen);
  const popup = useRef<HTMLDivElement>(null);
  const isEmpty = conflicts.length === 0;
  // Once the last conflict is gone the flag is cleared too. Left set, it would make the dialog
  // open again by itself with the next conflict.
  useEffect(() => {
    if (isWanted && isEmpty) close();
  }, [isWanted, isEmpty]);
  return (
    <Dialog
      ref={popup}
      initialFocus={popup} // it opens by itself, and its buttons decide
      open={isWanted && !isEmpty}
      width={760}
      title={text.title}
      closeLabel={text.later}
      footer={<Button onClick={close}>{text.later}</Button>}
      onClose={close}
    >
      <p className={styles.text}>{text.text}</p>
      <ConflictList conflicts={conflicts} />
    </Dialog>
  );
}

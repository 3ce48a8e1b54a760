/*
 * Lists the stored versions of one drawing in a drawer and lets the user open one of them. The
 * list is fetched when the drawer appears and again when the drawing or the provider changes.
 * Opening is left to the caller, which gets the id of the version; the buttons are blocked while
 * the screen is busy.
 */
import { Clock } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import { errText } from '#model/errText.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { Drawer } from '#ui/kit/surfaces/Drawer.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { IdBadge } from '../comments/IdBadge.tsx';
import { relativeTimeShort } from '../comments/relativeTime.ts';
import type { DrawingMeta, RevisionMeta } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import type { LibraryScreen } from './libraryScreen.ts';
import styles from './RevisionsDrawer.module.css';

/**
 * Keys of the rows that are shown until the list has arrived.
 */
const PLACEHOLDERS = ['a', 'b', 'c', 'd'];

interface RevisionsDrawerProps {
  screen: LibraryScreen;
  drawing: DrawingMeta;
  /**
   * The id is that of the revision, not of the drawing.
   */
  onOpen(id: string): void;
  onClose(): void;
}

/** The earlier texts of one drawing, the last one first. */
export function RevisionsDrawer({ screen, drawing, onOpen, onClose }: RevisionsDrawerProps) {
  const text = useTexts(STRINGS);
  const { provider, busy, say } = screen;
  const { id, title } = drawing;
  const isNextNote = provider.kind === 'folder'; // a folder keeps it with the version that the save has replaced
  // Null means still loading and shows the placeholders. An empty list means that there is nothing
  // to show, either because no version exists or because the request failed.
  const [revisions, setRevisions] = useState<readonly RevisionMeta[] | null>(null);
  // Tells those two cases apart: if it is not empty, it replaces the text about having no
  // versions.
  const [failure, setFailure] = useState('');
  // An effect event, so it sees the present screen without making the fetch depend on it. The
  // empty list ends the loading state; without it the placeholders would stay after a failure.
  const failed = useEffectEvent((error: unknown) => {
    setRevisions([]);
    setFailure(errText(error));
    screen.handleError(error, true);
  });
  // Sorted here, so the order of the answer does not matter: revisions 1, 3, 2 are shown as 3, 2,
  // 1. toSorted makes a new array and leaves the one from the provider as it was.
  useEffect(() => {
    let isOver = false;
    provider.listRevisions(id).then(
      (found) => isOver || setRevisions(found.toSorted((a, b) => b.rev - a.rev)),
      (error) => isOver || failed(error),
    );
    // An answer that comes after the drawer has closed, or after it has turned to another drawing,
    // is ignored, be it a list or an error.
    return () => {
      isOver = true;
    };
  }, [provider, id]);

  return (
    <Drawer
      open
      title={text.revs.title}
      note={
        <>
          <span title={title} className={styles.name}>
            {title || text.untitled}
          </span>
          <IdBadge id={id} notify={say} />
        </>
      }
      closeLabel={text.revs.closeDrawer}
      className={styles.drawer}
      onClose={onClose}
    >
      {revisions?.length === 0 && <Empty icon={Clock} text={failure || text.revs.empty} />}
      <ul aria-busy={revisions === null} className={styles.list}>
        {revisions === null && PLACEHOLDERS.map((key) => <li key={key} className={styles.placeholder} />)}
        {revisions?.map((revision) => (
          <li key={revision.id} className={styles.revision}>
            <div className={styles.head}>
              <b>{text.revs.rev({ n: revision.rev })}</b>
              <span className={styles.quiet}>{relativeTimeShort(revision.createdAt, text)}</span>
            </div>
            <Button size={28} icon={Clock} disabled={busy} onClick={() => onOpen(revision.id)}>
              {text.revs.openThis}
            </Button>
            <p className={revision.note ? undefined : styles.quiet}>
              {isNextNote && revision.note ? `${text.revs.next}: ${revision.note}` : revision.note || text.revs.noNote}
            </p>
            <p className={styles.quiet}>
              {text.revs.by}: {revision.editedByName || text.unknownOwner}
            </p>
          </li>
        ))}
      </ul>
    </Drawer>
  );
}

/*
 * Shows the notifications in the bell's popover and leads from each to its drawing's comments. The
 * list is fetched when the component mounts or the provider changes, while the unread count
 * belongs to the bell and comes in as a prop. What is read goes back through onRead; a chosen
 * entry also leaves a request for comments in a store and opens the library.
 */
import { Bell, CheckCheck, MessageSquare } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useStore } from '#ui/drawing/store.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Avatar } from '#ui/kit/states/Avatar.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { ClosesPopover } from '#ui/kit/surfaces/Popover.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { relativeTimeShort } from '../comments/relativeTime.ts';
import { useLibNotify } from '../connection/libNotify.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryNotification, LibraryUser } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './NotificationBell.module.css';

/**
 * Keys of the three empty rows that stand in the list until the answer is there.
 */
const PLACEHOLDERS = ['a', 'b', 'c'];

interface NotificationListProps {
  provider: LibraryProvider;
  user: LibraryUser;
  unread: number;
  onRead(ids: readonly string[] | 'all'): void;
}

/** What the bell opens: the newest come first, and each leads to the comments of its drawing. */
export function NotificationList({ provider, user, unread, onRead }: NotificationListProps) {
  const text = useTexts(STRINGS).notif;
  // Null until the provider has answered; an empty array means that there is nothing to show.
  const [list, setList] = useState<readonly LibraryNotification[] | null>(null);
  useEffect(() => {
    // What told of them would lie over them.
    useStore.setState(({ toast }) => ({ toast: toast?.error ? toast : null }));
    let isOver = false;
    // A provider without this method counts as one that has no notifications.
    const found = provider.listNotifications?.() ?? Promise.resolve([]);
    // A failed request ends as an empty list too, so the placeholders don't stay for good. An
    // answer that comes after the cleanup is dropped.
    found.catch(() => []).then((found) => isOver || setList(found));
    return () => {
      isOver = true;
    };
  }, [provider]);

  // Marks the loaded entries at once, without waiting for the library; a list that is still null
  // stays null.
  function markAll() {
    setList((now) => now?.map((one) => ({ ...one, read: true })) ?? null);
    onRead('all');
  }
  // The list's own copy is not marked here, since a click on the entry also closes the popover.
  function choose({ id, read, kind, drawingId, drawingTitle = '' }: LibraryNotification) {
    if (!read) onRead([id]);
    if (!drawingId) return;
    // A notification of kind 'comment' is about the user's own drawing, so the owner is known; for
    // the other kind it is left open.
    const ownerId = kind === 'comment' ? user.id : undefined;
    useLibNotify.getState().requestComments({ id: drawingId, title: drawingTitle, ownerId });
    useStore.getState().setLibraryOpen(true);
  }
  // Count and list are fetched separately and can disagree, so the button for marking all works as
  // soon as either of them has something unread.
  return (
    <>
      <header className={styles.head}>
        <h2>{text.title}</h2>
        <Btn
          icon={CheckCheck}
          size={28}
          label={text.markAll}
          disabled={unread === 0 && !list?.some(({ read }) => !read)}
          onClick={markAll}
        />
      </header>
      {list?.length === 0 && <Empty icon={Bell} text={text.empty} />}
      <ul aria-busy={!list} className={styles.list}>
        {!list && PLACEHOLDERS.map((key) => <li key={key} className={styles.placeholder} />)}
        {list?.map((notification) => (
          <li key={notification.id}>
            <Entry notification={notification} onChoose={() => choose(notification)} />
          </li>
        ))}
      </ul>
    </>
  );
}

/**
 * Wrapped in ClosesPopover, so the popover gives way to the library that the click opens.
 */
function Entry({ notification, onChoose }: { notification: LibraryNotification; onChoose(): void }) {
  const text = useTexts(STRINGS);
  const { kind, actorName, drawingId, drawingTitle, text: words, read, createdAt } = notification;
  const who = actorName || text.notif.someone;
  return (
    <ClosesPopover>
      <button type="button" data-unread={!read || undefined} className={styles.entry} onClick={onChoose}>
        <Avatar name={who} letters={1} />
        <span className={styles.what}>
          <span>{text.notif[kind]({ who })}</span>
          <span className={styles.drawing}>
            <MessageSquare size={13} strokeWidth={1.75} aria-hidden />
            <span>{drawingTitle || text.notif.untitled}</span>
            {drawingId && <code>#{drawingId}</code>}
          </span>
          {words && <span className={styles.words}>{words}</span>}
          <time dateTime={createdAt}>{relativeTimeShort(createdAt, text)}</time>
        </span>
      </button>
    </ClosesPopover>
  );
}

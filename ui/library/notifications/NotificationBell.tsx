/*
 * Decides what stands in the bar for notifications: a prompt to sign in, an empty place, nothing,
 * or a bell with the unread count. The count comes from useUnread, which polls the provider, and
 * the list in the popover reports back through markRead, so bell and list share one count.
 */
import { Bell } from 'lucide-react';
import { BarPlace } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { byKeyboard, Popover } from '#ui/kit/surfaces/Popover.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useLibraryNow } from '../connection/libraryNow.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryUser } from '../provider/records.ts';
import { NOTIFICATIONS } from '../texts/commentTexts.ts';
import { AuthPromptButton } from './AuthPromptButton.tsx';
import styles from './NotificationBell.module.css';
import { NotificationList } from './NotificationList.tsx';
import { BELL } from './texts.ts';
import { useUnread } from './useUnread.ts';

/** Tells who has commented on the user's drawings, or after the user. */
export function NotificationBell() {
  const { provider, user } = useLibraryNow();
  const { bell } = useTexts(NOTIFICATIONS);
  const { guest, folder } = useTexts(BELL);
  if (!provider || !user) return <AuthPromptButton icon={Bell} label={bell} text={guest} inFolder={folder} />;
  // The key mounts the bell anew for another user, so that neither the count nor the polling state
  // of the one before is carried over.
  return <UsersBell key={user.id} provider={provider} user={user} />;
}

/**
 * A component of its own, because useUnread needs a provider and a hook can't be called after an
 * early return.
 */
function UsersBell({ provider, user }: { provider: LibraryProvider; user: LibraryUser }) {
  const text = useTexts(NOTIFICATIONS);
  const { unread, markRead } = useUnread(provider);
  if (unread === undefined) return <BarPlace />;
  // Null means that the provider has no count to give, so the bell is left out altogether; zero
  // still shows it.
  if (unread === null) return null;
  const label = unread > 0 ? text.bellCount({ n: unread }) : text.bell;
  return (
    <Popover
      trigger={<Btn keep icon={Bell} label={label} count={unread} />}
      label={text.title}
      align="end"
      initialFocus={byKeyboard}
      className={styles.panel}
    >
      <NotificationList provider={provider} user={user} unread={unread} onRead={markRead} />
    </Popover>
  );
}

import { useRef, useState } from 'react';
import { showToast } from '#ui/feedback/toast.ts';
import { textsNow } from '#ui/text/texts.ts';
import { endSignIn } from '../connection/libraryNow.ts';
import { usePolling } from '../connection/usePolling.ts';
import { AuthError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import { NOTIFICATIONS } from '../texts/commentTexts.ts';
import { BELL } from './texts.ts';

const POLL_MS = 60_000;
/** Characters. */
const TOAST_MAX = 140;

/**
 * How many notifications the user has not read; undefined as long as the library has not told, null where there are none.
 * Tells of new ones.
 */
export function useUnread(provider: LibraryProvider) {
  const [unread, setUnread] = useState<number | null>();
  const latest = useRef<number | null>(null);
  /** Counts what has been marked as read: an answer from before that is out of date. */
  const marks = useRef(0);

  function set(count: number | null) {
    latest.current = count;
    setUnread(count);
  }
  async function poll(): Promise<void> {
    const asked = marks.current;
    try {
      const count = (await provider.unreadCount?.()) ?? null;
      if (asked !== marks.current) return;
      const before = latest.current;
      set(count);
      if (count !== null && before !== null && count > before) await announce(provider, count - before);
    } catch (error) {
      if (error instanceof AuthError) endSignIn(); // everything else leaves the last count
    }
  }
  usePolling(provider, poll, POLL_MS);

  async function markRead(ids: readonly string[] | 'all'): Promise<void> {
    marks.current++;
    set(ids === 'all' ? 0 : Math.max(0, (latest.current ?? 0) - ids.length));
    try {
      await provider.markNotificationsRead?.(ids);
    } catch {
      if (ids === 'all') await poll();
    }
  }
  return { unread, markRead };
}

/** Shows the newest of those that have come. */
async function announce(provider: LibraryProvider, rise: number): Promise<void> {
  const [newest] = (await provider.listNotifications?.({ unreadOnly: true })) ?? [];
  if (!newest) return;
  const { kind, actorName, text } = newest;
  const line = textsNow(BELL)[kind]({ who: actorName || textsNow(NOTIFICATIONS).someone, text });
  const whole = rise > 1 ? `${line} (+${rise - 1})` : line;
  showToast(whole.length > TOAST_MAX ? `${whole.slice(0, TOAST_MAX - 1)}…` : whole);
}

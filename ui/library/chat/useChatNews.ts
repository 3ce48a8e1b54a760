import { useEffect, useRef } from 'react';
import { showToast } from '#ui/feedback/toast.ts';
import { textsNow } from '#ui/text/texts.ts';
import { usePolling } from '../connection/usePolling.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { ChatMessage, LibraryUser } from '../provider/records.ts';
import { readSeen, useChatUi, writeSeen } from './chatStore.ts';
import { CHAT_NEWS } from './texts.ts';

const POLL_CLOSED_MS = 20_000;
const POLL_HIDDEN_MS = 60_000;
/** Newer messages that are counted. */
const MOST = 50;
/** Earlier than every message. */
const BEGINNING = '1970-01-01 00:00:00.000Z';
/** Characters. */
const [TOAST_MAX, NOTICE_MAX] = [90, 140];

/** Counts what others write while the chat's window is closed, and tells of it. */
export function useChatNews(provider: LibraryProvider, user: LibraryUser, onError: (error: unknown) => void): void {
  const open = useChatUi((state) => state.open);
  /** Null until the first answer: what had come before it is not told. */
  const before = useRef<number | null>(null);
  useEffect(() => {
    if (!open) return;
    before.current = 0;
    useChatUi.getState().setUnread(0);
  }, [open]);

  async function poll(): Promise<void> {
    try {
      const news = await findNews(provider, user);
      if (useChatUi.getState().open) return;
      useChatUi.getState().setUnread(news.length);
      if (news[0] && before.current !== null && news.length > before.current) announce(news[0], news.length);
      before.current = news.length;
    } catch (error) {
      onError(error);
    }
  }
  usePolling(open ? null : provider, poll, POLL_CLOSED_MS, POLL_HIDDEN_MS);
}

/** The newest first. What was there before the first start on this computer is none. */
async function findNews(provider: LibraryProvider, user: LibraryUser): Promise<ChatMessage[]> {
  const seen = readSeen();
  const found = (await provider.listChat?.(seen ? { after: seen, limit: MOST } : { limit: 1 })) ?? [];
  if (seen) return found.filter(({ authorId }) => authorId !== user.id);
  writeSeen(found[0]?.created ?? BEGINNING);
  return [];
}

function announce({ authorName, text, imageUrl, drawings }: ChatMessage, count: number): void {
  const { toastImage, toastDrawing, notifyOne, notifyMany } = textsNow(CHAT_NEWS);
  const line = `${authorName}: ${text.trim() || (imageUrl ? toastImage : drawings.length > 0 ? toastDrawing : '')}`;
  showToast(shortened(line, TOAST_MAX));
  if (document.visibilityState === 'visible' && document.hasFocus()) return;
  if (!('Notification' in globalThis) || Notification.permission === 'denied') return;
  try {
    const title = count > 1 ? notifyMany({ n: count }) : notifyOne;
    const notice = new Notification(title, { body: shortened(line, NOTICE_MAX), silent: false });
    notice.onclick = () => {
      window.focus();
      useChatUi.getState().setOpen(true);
    };
  } catch {
    // The toast tells it, too.
  }
}

const shortened = (text: string, max: number): string => (text.length > max ? `${text.slice(0, max - 1)}…` : text);

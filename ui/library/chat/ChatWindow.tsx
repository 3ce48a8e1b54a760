/*
 * Shows the chat's panel and ties its parts together: a ChatFeed fetches and holds the messages,
 * MessageList draws them, and Composer hands over drafts to send. The window polls while it is
 * mounted and records the newest message as seen. Failures of polling and sending go to the
 * caller's `onError`, while those of removing a message or opening a drawing end in a toast here.
 * It also takes the focus on opening and keeps its key presses from the handlers around it.
 */
import { X } from 'lucide-react';
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { errText } from '#model/errText.ts';
import { isForDrawing, readHotkeyEnv } from '#ui/drawing/scope.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useKeys } from '#ui/page/keys.ts';
import { useTexts } from '#ui/text/texts.ts';
import { usePolling } from '../connection/usePolling.ts';
import { OfflineError } from '../provider/errors.ts';
import { openLibraryDrawing } from '../provider/openLibraryDrawing.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryUser } from '../provider/records.ts';
import { ChatFeed } from './ChatFeed.ts';
import styles from './ChatWindow.module.css';
import { Composer } from './Composer.tsx';
import type { ChatDraft } from './chatDraft.ts';
import { useChatUi, writeSeen } from './chatStore.ts';
import { MessageList } from './MessageList.tsx';
import { CHAT } from './texts.ts';

const POLL_MS = 5000;

/**
 * Reads the store at the moment of the call, so the answer is current even after an await.
 */
const isOpen = () => useChatUi.getState().open;
const close = () => useChatUi.getState().setOpen(false);

/** Escape closes the window also while the keyboard is elsewhere, when nothing there has a use for it. */
function closeByKey(event: globalThis.KeyboardEvent): boolean {
  if (event.key !== 'Escape' || !isForDrawing(event)) return false;
  close();
  return true;
}

interface ChatWindowProps {
  provider: LibraryProvider;
  user: LibraryUser;
  /** Hears of every failure of the library. */
  onError(error: unknown): void;
}

/** What all users of the library write to each other, beside the drawing. */
export function ChatWindow({ provider, user, onError }: ChatWindowProps) {
  const text = useTexts(CHAT);
  // The initializer runs once per mount, so the messages outlast renders and are fetched afresh
  // when the window is opened again.
  const [feed] = useState(() => new ChatFeed(provider));
  const [opening, setOpening] = useState<string>();
  const list = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLTextAreaElement>(null);
  useKeys('beside', closeByKey);
  // A layout effect is cleaned up before its elements leave the page, so it can still tell whether
  // the focus is inside. Only then does the focus go back to where it was; a user who has moved on
  // elsewhere is not pulled away. The field is kept in `own` because its ref may be empty by then.
  useLayoutEffect(() => {
    const before = document.activeElement;
    const own = field.current;
    own?.focus();
    own?.setSelectionRange(own.value.length, own.value.length); // after what was not sent
    return () => {
      const isInside = own?.closest('section')?.contains(document.activeElement);
      if (isInside && before instanceof HTMLElement) before.focus();
    };
  }, []);

  async function poll() {
    const newest = await feed.poll();
    // The window may have been closed while the request was under way, and then nobody has seen
    // these messages. An empty chat has no newest one to record.
    if (newest && isOpen()) writeSeen(newest);
  }
  usePolling(feed, () => poll().catch(onError), POLL_MS);

  // The answer decides what becomes of the draft: on `false` the Composer leaves it as it is.
  async function send(draft: ChatDraft): Promise<boolean> {
    try {
      await feed.send(draft);
      list.current?.scrollTo({ top: 0 }); // its end
      return true;
    } catch (error) {
      onError(error);
      showToast(error instanceof OfflineError ? text.sendFailed : errText(error), true);
      return false;
    }
  }
  async function remove(id: string) {
    if (!(await confirm({ title: text.delConfirm, ok: text.del, danger: true }))) return;
    // The feed drops the message only after the library has deleted it. A failure is caught here,
    // so the focus goes to the field either way.
    await feed.remove(id).catch((error) => showToast(errText(error), true));
    field.current?.focus(); // the button that had it is gone
  }
  async function openDrawing(id: string) {
    setOpening(id);
    try {
      if (await openLibraryDrawing(provider, id)) showToast(text.drawingOpened);
    } catch {
      showToast(text.drawingFailed, true);
    }
    setOpening(undefined);
  }

  /** The drawing's keys work on the drawing, not here. */
  function keep(event: KeyboardEvent) {
    // React passes events up the tree of components, so a key pressed in a dialog rendered
    // elsewhere in the page can arrive here, too.
    if (!event.currentTarget.contains(event.target as Node)) return; // in what lies above the page
    const isEscape = event.key === 'Escape';
    if (isEscape && readHotkeyEnv(event.nativeEvent, document).modalOpen) return; // the focus is still on its way there
    event.stopPropagation();
    // A part of the window that used the key has prevented its default: with the drawing picker
    // open, the first Escape closes the picker and the second one the window.
    if (isEscape && !event.defaultPrevented) close();
  }
  return (
    <Panel
      flush
      title={text.title}
      tools={<Btn icon={X} size={28} label={text.close} onClick={close} />}
      className={styles.window}
      onKeyDown={keep}
    >
      <p className={styles.privacy}>{text.privacy}</p>
      <MessageList
        ref={list}
        feed={feed}
        user={user}
        opening={opening}
        onError={onError}
        onOpenDrawing={openDrawing}
        onRemove={remove}
      />
      <Composer field={field} provider={provider} user={user} onSend={send} />
    </Panel>
  );
}

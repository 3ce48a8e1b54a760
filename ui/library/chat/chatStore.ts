// What the chat's button, its window and what listens for news share.
import { create } from 'zustand';
import { storedText, storeText } from '#ui/page/pageStorage.ts';

interface ChatUi {
  open: boolean;
  /** Whether the library has a chat. Null as long as nobody is signed in. */
  enabled: boolean | null;
  unread: number;
  setOpen(open: boolean): void;
  toggle(): void;
  /** A chat that is gone closes, and nothing in it is unread. */
  setEnabled(enabled: boolean | null): void;
  setUnread(unread: number): void;
}

export const useChatUi = create<ChatUi>()((set) => ({
  open: false,
  enabled: null,
  unread: 0,
  setOpen: (open) => set({ open }),
  toggle: () => set(({ open }) => ({ open: !open })),
  setEnabled: (enabled) => set(enabled ? { enabled } : { enabled, open: false, unread: 0 }),
  setUnread: (unread) => set({ unread }),
}));

const SEEN_KEY = 'vnl.chat.seen';

/** When the newest message was written that the user has seen; null at the very first start. */
export const readSeen = (): string | null => storedText(SEEN_KEY) || null;

/** It never goes back. */
export function writeSeen(created: string): void {
  if (created > (readSeen() ?? '')) storeText(SEEN_KEY, created);
}

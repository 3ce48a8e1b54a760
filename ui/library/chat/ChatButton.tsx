/*
 * Draws the button that opens and closes the chat, with the number of unread messages on it.
 * Without a user it turns into a prompt to sign in; otherwise the chat's store decides what it
 * shows.
 */
import { MessagesSquare } from 'lucide-react';
import { BarPlace } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useLibraryNow } from '../connection/libraryNow.ts';
import { AuthPromptButton } from '../notifications/AuthPromptButton.tsx';
import { useChatUi } from './chatStore.ts';
import { CHAT, CHAT_NEWS } from './texts.ts';

export function ChatButton() {
  const { user } = useLibraryNow();
  const { title, open: openChat, close } = useTexts(CHAT);
  const news = useTexts(CHAT_NEWS);
  const { open, enabled, unread, toggle } = useChatUi();
  if (!user) return <AuthPromptButton icon={MessagesSquare} label={title} text={news.guest} inFolder={news.folder} />;
  // Only `null` keeps a place in the bar; any other falsy value leaves nothing there.
  if (!enabled) return enabled === null ? <BarPlace /> : null;
  const count = unread === 1 ? news.unreadOne : news.unreadMany({ n: unread });
  const label = open ? close : unread > 0 ? `${openChat} · ${count}` : openChat;
  return <Btn keep icon={MessagesSquare} label={label} pressed={open} count={open ? 0 : unread} onClick={toggle} />;
}

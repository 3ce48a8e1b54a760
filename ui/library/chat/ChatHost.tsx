import { useEffect, useState } from 'react';
import { showToast } from '#ui/feedback/toast.ts';
import { textsNow } from '#ui/text/texts.ts';
import { endSignIn, useLibraryNow } from '../connection/libraryNow.ts';
import { AuthError, FeatureUnavailableError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryUser } from '../provider/records.ts';
import { ChatWindow } from './ChatWindow.tsx';
import { useChatUi } from './chatStore.ts';
import { CHAT } from './texts.ts';
import { useChatNews } from './useChatNews.ts';

/** The chat of the library's users, as long as one of them is signed in here. */
export function ChatHost() {
  const now = useLibraryNow();
  const { provider, user } = now;
  /** When the library said that it has no chat. It may have one the next time that it is looked for. */
  const [lacking, setLacking] = useState<object>();
  const isThere = provider?.listChat !== undefined && provider.sendChat !== undefined && now !== lacking;
  const enabled = user && isThere;
  useEffect(() => useChatUi.getState().setEnabled(enabled), [enabled]);
  if (!enabled) return null;
  return <UsersChat key={user.id} provider={provider} user={user} onUnavailable={() => setLacking(now)} />;
}

interface UsersChatProps {
  provider: LibraryProvider;
  user: LibraryUser;
  onUnavailable(): void;
}

function UsersChat({ provider, user, onUnavailable }: UsersChatProps) {
  const open = useChatUi((state) => state.open);
  function fail(error: unknown) {
    if (error instanceof FeatureUnavailableError) {
      if (useChatUi.getState().open) showToast(textsNow(CHAT).unavailable, true);
      onUnavailable();
    } else if (error instanceof AuthError) {
      if (useChatUi.getState().open) showToast(error.message, true);
      endSignIn();
    }
  }
  useChatNews(provider, user, fail);
  return open && <ChatWindow provider={provider} user={user} onError={fail} />;
}

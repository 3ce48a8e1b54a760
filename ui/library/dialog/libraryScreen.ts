import { useEffect, useRef, useState } from 'react';
import { byText } from '#model/collation.ts';
import { errText } from '#model/errText.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { useTexts } from '#ui/text/texts.ts';
import { AuthError, OfflineError, PermissionError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryUser } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';

/** How long the dialog's results and failures are shown (ms). */
const TOAST_TIME = 3800;

/** What the parts of the library's dialog share. */
export interface LibraryScreen {
  provider: LibraryProvider;
  user: LibraryUser | null;
  setUser(user: LibraryUser | null): void;
  /** The last answer was a kept one, or there was none: "bare" when nothing stands in its place. */
  offline: boolean | 'bare';
  setOffline(offline: boolean): void;
  /** The tags of all drawings that were shown since the dialog was opened. */
  tags: readonly string[];
  addTags(tags: readonly string[]): void;
  /** Counts how often everything was to be asked again. */
  reloads: number;
  reload(): void;
  /** An opening or the like is under way. */
  busy: boolean;
  /** Only one at a time: what is begun meanwhile doesn't happen. */
  run(job: () => Promise<unknown>): Promise<void>;
  /** Not yet as it is first drawn, and no longer when the user has closed it. */
  isOpen(): boolean;
  say(text: string, error?: boolean): void;
  /** What every failure leads to. With `isShown` its message stands on the screen already. */
  handleError(error: unknown, isShown?: boolean): void;
  /** Also by the owner of the library, of what nobody owns. */
  mayManage(ownerId: string | undefined): boolean;
}

export function useLibraryScreen(provider: LibraryProvider): LibraryScreen {
  const text = useTexts(STRINGS);
  const [user, setUser] = useState(() => provider.currentUser());
  const [offline, setOffline] = useState<LibraryScreen['offline']>(false);
  const [tags, setTags] = useState<readonly string[]>([]);
  const [reloads, setReloads] = useState(0);
  const [busy, setBusy] = useState(false);
  const isBusy = useRef(false);
  const opened = useRef(false);
  const [isOpen] = useState(() => () => opened.current);
  useEffect(() => {
    opened.current = true;
    return () => {
      opened.current = false;
    };
  }, []);

  const say = (text: string, error = false) => showToast(text, error, TOAST_TIME);
  function handleError(error: unknown, isShown = false) {
    if (error instanceof AuthError && provider.kind === 'pocketbase') {
      if (user) say(error.message, true); // what was being done gives way to the sign-in
      return setUser(null);
    }
    if (error instanceof OfflineError) setOffline(isShown ? 'bare' : true);
    if (isShown || (error instanceof OfflineError && !offline)) return; // the banner that comes tells it
    say(error instanceof PermissionError ? text.permission : errText(error) || text.errorGeneric, true);
  }
  async function run(job: () => Promise<unknown>) {
    if (isBusy.current) return;
    isBusy.current = true;
    setBusy(true);
    await job().catch(handleError);
    isBusy.current = false;
    setBusy(false);
  }
  return {
    provider,
    user,
    setUser,
    offline,
    setOffline,
    tags,
    addTags: (more) =>
      setTags((known) => {
        const all = new Set([...known, ...more]);
        return all.size === known.length ? known : [...all].sort(byText);
      }),
    reloads,
    reload: () => setReloads((count) => count + 1),
    busy,
    run,
    isOpen,
    say,
    handleError,
    mayManage: (ownerId) => user !== null && (user.role === 'admin' || (!!ownerId && ownerId === user.id)),
  };
}

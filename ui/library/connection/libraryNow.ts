// The library that the bell, the chat and the statistics work with.
import { useEffect } from 'react';
import { create } from 'zustand';
import { hasBridge } from '#bridge/channels.ts';
import type { LibraryConfig } from '#bridge/library.ts';
import { useStore } from '#ui/drawing/store.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryUser } from '../provider/records.ts';
import { getProvider } from './getProvider.ts';
import { loadConfig } from './libraryConfig.ts';

interface LibraryNow {
  /** Null where people don't meet: in a shared folder, or without a library. */
  provider: LibraryProvider | null;
  /** Who is signed in there; null for a guest. */
  user: LibraryUser | null;
  isDemo: boolean;
  /** The library is a shared folder: nobody signs in there. */
  isFolder: boolean;
}
const NONE: LibraryNow = { provider: null, user: null, isDemo: false, isFolder: false };
const useNow = create<LibraryNow>()(() => NONE);

let latest = {};

async function look(): Promise<void> {
  const own = {};
  latest = own;
  const now = await find().catch(() => NONE);
  if (latest === own) useNow.setState(now);
}

async function find(): Promise<LibraryNow> {
  const config: LibraryConfig | null = hasBridge() ? await loadConfig() : null;
  const provider = config?.demo || config?.mode === 'pocketbase' ? await getProvider(config) : null;
  if (!provider) return { ...NONE, isFolder: config?.mode === 'folder' };
  return { ...NONE, provider, user: provider.currentUser(), isDemo: config?.demo === true };
}

let isWatched = false;
const isSettled = () => {
  const { libraryOpen, librarySetupOpen } = useStore.getState();
  return !libraryOpen && !librarySetupOpen;
};

/** Looks again whenever the library's dialog and its setup have closed: there people sign in and out. */
export function useLibraryNow(): LibraryNow {
  useEffect(() => {
    if (isWatched) return;
    isWatched = true;
    let wasSettled = isSettled();
    useStore.subscribe(() => {
      if (isSettled() === wasSettled) return;
      wasSettled = !wasSettled;
      if (wasSettled) void look();
    });
    void look();
  }, []);
  return useNow();
}

/** The library has refused the sign-in: until it is looked for again, there is a guest. */
export const endSignIn = (): void => useNow.setState({ user: null });

/*
 * Decides whether the library appears at all, and finds its provider before it does. Until one is
 * found nothing is drawn; if there is none, or the search fails, the library closes and its setup
 * opens in its place. It also connects the dialog with the editor by passing in the functions that
 * take, link and open a drawing.
 */
import { useEffect, useState } from 'react';
import { useStore } from '#ui/drawing/store.ts';
import { getProvider } from '../connection/getProvider.ts';
import { useLibNotify } from '../connection/libNotify.ts';
import { loadConfig } from '../connection/libraryConfig.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import { drawingSnapshot, linkSaved, openItem } from './editorDrawing.ts';
import { LibraryDialog } from './LibraryDialog.tsx';

/** Shows the library over the editor. */
export function LibraryHost() {
  // The inner component unmounts on closing, so each opening searches for the provider anew.
  return useStore((state) => state.libraryOpen) && <OpenLibrary />;
}

function OpenLibrary() {
  const current = useStore((state) => state.libRef);
  // Read once, at the first render. The effect below empties the store, but these copies remain
  // for the dialog.
  const [{ commentsRequest, authRequest }] = useState(useLibNotify.getState);
  const [provider, setProvider] = useState<LibraryProvider | null>(null);
  useEffect(() => {
    let isOver = false;
    const { setLibraryOpen, setLibrarySetupOpen } = useStore.getState();
    void findLibrary()
      .catch(() => null)
      .then((found) => {
        // Closed in the meantime: neither the dialog nor the setup may come up now.
        if (isOver) return;
        if (found) return setProvider(found);
        setLibraryOpen(false);
        setLibrarySetupOpen(true);
      });
    // The requests are used up, or the next opening would show the same comments or form again.
    useLibNotify.setState({ commentsRequest: null, authRequest: null });
    return () => {
      isOver = true;
    };
  }, []);
  if (!provider) return null;
  return (
    <LibraryDialog
      provider={provider}
      current={current}
      initialComments={commentsRequest}
      initialAuth={authRequest}
      snapshot={drawingSnapshot}
      onSaved={linkSaved}
      onOpen={openItem}
      onClose={() => useStore.getState().setLibraryOpen(false)}
    />
  );
}

/** Null when it has to be set up first. */
async function findLibrary(): Promise<LibraryProvider | null> {
  const config = await loadConfig();
  const provider = await getProvider(config);
  // Signs in with the name from the configuration, if it has one and nobody is signed in yet. A
  // failure is swallowed, and the provider is returned all the same.
  if (provider?.kind === 'folder' && !provider.currentUser() && config.userName)
    await provider.login(config.userName, '').catch(() => {}); // the dialog asks for a name
  return provider;
}

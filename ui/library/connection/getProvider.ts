// Which library is in use. Everybody who needs one asks here, so that all work with the same.
import type { LibraryConfig } from '#bridge/library.ts';
import { attachQueue, flushPending } from '../offline/pendingSaves.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import { loadConfig, serverOf } from './libraryConfig.ts';

/** The one that was built last, or is being built. */
let current: { key: string; provider: Promise<LibraryProvider | null> } | null = null;

/** Null as long as no library is set up. Without a configuration it is the present one. */
export async function getProvider(config?: LibraryConfig): Promise<LibraryProvider | null> {
  const wanted = config ?? (await loadConfig());
  const { mode, folderPath, serverUrl, userName, demo } = wanted;
  const key = JSON.stringify([mode, folderPath, serverUrl, userName, demo === true]);
  if (current?.key === key) return current.provider;
  const next = { key, provider: build(wanted) };
  current = next;
  next.provider.catch(() => {
    if (current === next) current = null; // the next one who asks tries again
  });
  return next.provider;
}

/** The next one who asks gets a new one. */
export function resetProvider(): void {
  current = null;
}

/** Each kind is loaded when it is needed: the first screen comes before. */
async function build({ mode, folderPath, serverUrl, userName, demo }: LibraryConfig): Promise<LibraryProvider | null> {
  if (folderPath && (demo || mode === 'folder')) {
    const { ipcFs } = await import('../folder/libraryFs.ts');
    const options = { root: folderPath, fs: ipcFs, userName };
    if (demo) return new (await import('../demo/DemoProvider.ts')).DemoProvider(options);
    const folder = new (await import('../folder/FolderProvider.ts')).FolderProvider(options);
    attachQueue(await cached(folder, folderPath)); // what still waits for a server must not be forgotten here
    return folder;
  }
  if (mode !== 'pocketbase' || !serverUrl) return null;
  const [{ pocketBaseProvider }, { readSession, storeSecret }] = await Promise.all([
    import('../server/pocketBaseProvider.ts'),
    import('./librarySession.ts'),
  ]);
  const inner = pocketBaseProvider({
    baseUrl: serverUrl,
    session: await readSession(serverUrl),
    onSession(session) {
      void storeSecret(session, serverUrl);
      if (session) void flushPending();
    },
  });
  const provider = await cached(inner, serverOf(serverUrl));
  attachQueue(provider);
  return provider;
}

async function cached(inner: LibraryProvider, server: string) {
  const [{ CachedProvider }, { kvStorage }] = await Promise.all([
    import('../offline/CachedProvider.ts'),
    import('../offline/libraryKv.ts'),
  ]);
  return new CachedProvider({ inner, storage: kvStorage, server });
}

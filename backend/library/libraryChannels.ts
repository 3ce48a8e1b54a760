import { pickFolder } from '#backend/platform/dialogs.ts';
import { available } from '#backend/platform/secrets.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { LibraryConfig, LibraryRequests } from '#bridge/library.ts';
import type { Handlers } from '#bridge/requests.ts';
import type { LibraryCache } from './LibraryCache.ts';
import type { LibrarySettings } from './LibrarySettings.ts';
import { clearSecret, readSecret, storeSecret } from './librarySecret.ts';
import { runFs } from './sharedFolder.ts';
import { testServer } from './testServer.ts';

export interface LibraryParts {
  settings: LibrarySettings;
  cache: LibraryCache;
  /** The file of the login. */
  secret: string;
  /** While demo mode is on: its library, which takes the place of all the others. */
  demo(): Pick<LibraryConfig, 'folderPath' | 'userName'> | null;
}

/** `shell` has the window of the page that asks. */
export function libraryHandlers(
  { settings, cache, secret, demo }: LibraryParts,
  shell: { mainWindow: AppWindow | null },
): Handlers<LibraryRequests> {
  /** Gone at the next start. */
  const demoKv = new Map<string, string>();

  async function effectiveConfig(): Promise<LibraryConfig> {
    const config = await settings.getConfig();
    const library = demo();
    return library ? { mode: 'folder', ...library, serverUrl: config.serverUrl, demo: true } : config;
  }

  async function setConfig(next: unknown): Promise<LibraryConfig> {
    const before = await settings.getConfig();
    const config = await settings.setConfig(next);
    // What can't be removed now is not used all the same: it says which server has answered it.
    if (config.serverUrl !== before.serverUrl) await cache.forgetAnswers().catch(() => {});
    return config;
  }

  return {
    'lib:config:get': effectiveConfig,
    'lib:config:set': (next) => (demo() ? effectiveConfig() : setConfig(next)),
    'lib:pickFolder': async () => {
      const folder = shell.mainWindow && (await pickFolder(shell.mainWindow));
      if (folder) settings.pickedFolders.add(folder);
      return folder;
    },
    'lib:testServer': testServer,
    'lib:fs': (request) =>
      runFs(
        request,
        effectiveConfig().then(({ folderPath }) => folderPath),
      ),
    'lib:secret:available': available,
    'lib:secret:get': () => (demo() ? null : readSecret(secret)),
    'lib:secret:set': (value) => (demo() ? true : storeSecret(secret, value)),
    'lib:secret:clear': () => (demo() ? undefined : clearSecret(secret)),
    'lib:kv:get': (key) => (demo() ? (demoKv.get(key) ?? null) : cache.get(key)),
    'lib:kv:set': (key, value) => (demo() ? void demoKv.set(key, value) : cache.set(key, value)),
    'lib:kv:remove': (key) => (demo() ? void demoKv.delete(key) : cache.set(key, null)),
  };
}

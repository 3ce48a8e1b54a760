import { api } from '#bridge/api.ts';
import type { LibraryConfig } from '#bridge/library.ts';
import { flushSession, shortly } from '#ui/drawing/files/session.ts';
import { useStore } from '#ui/drawing/store.ts';
import { resetProvider } from './getProvider.ts';
import { loadConfig, serverOf } from './libraryConfig.ts';

/** Stores what is sound of the change. The page may reach one server only, so for another one it begins anew. */
export async function saveConfig(change: Partial<LibraryConfig>): Promise<LibraryConfig> {
  resetProvider();
  const before = await loadConfig().catch(() => null);
  const stored = await api.library.setConfig(change);
  if (!before) return stored;
  // In another library the open drawing is none of its drawings.
  if (placeOf(before) !== placeOf(stored)) useStore.getState().setLibRef(null);
  if (serverOf(before.serverUrl) !== serverOf(stored.serverUrl)) {
    await shortly(flushSession());
    location.reload();
  }
  return stored;
}

const placeOf = ({ mode, folderPath, serverUrl }: LibraryConfig): string =>
  mode === 'folder' ? folderPath : mode === 'pocketbase' ? serverOf(serverUrl) : '';

import { api } from '#bridge/api.ts';
import type { LibraryConfig } from '#bridge/library.ts';
import { errText } from '#model/errText.ts';
import { textsNow } from '#ui/text/texts.ts';
import { loadConfig } from '../connection/libraryConfig.ts';
import { isOffline } from '../folder/FolderFiles.ts';
import { ipcFs } from '../folder/libraryFs.ts';
import { libText } from '../provider/libText.ts';
import { SETUP } from './texts.ts';

/** What keeps this configuration from working; null when it works. */
export async function testConnection({ mode, folderPath, serverUrl }: LibraryConfig): Promise<string | null> {
  try {
    if (mode === 'pocketbase') return await testServer(serverUrl);
    return mode === 'folder' ? await testFolder(folderPath) : null;
  } catch (error) {
    return errText(error);
  }
}

async function testServer(address: string): Promise<string | null> {
  const text = textsNow(SETUP);
  const { ok, status, missing, offline, untrusted, message = '' } = await api.library.testServer(address);
  if (untrusted) return text.untrusted;
  if (offline || status === 0) return text.unreachable({ msg: message }).trim();
  if (!ok) return text.unhealthy({ status });
  return missing.length > 0 ? text.missing({ names: missing.join(', ') }) : null;
}

/** The back end touches files of the stored folder only, so this one is stored for as long as the test lasts. */
async function testFolder(folderPath: string): Promise<string | null> {
  const text = textsNow(SETUP);
  if (folderPath === '') return text.pickFirst;
  const before = await loadConfig();
  const stored = await api.library.setConfig({ folderPath });
  try {
    if (stored.folderPath.toLowerCase() !== folderPath.toLowerCase()) return text.refused;
    // A folder that is gone is not made anew: the drawings are where it was.
    await ipcFs.readdir(folderPath);
    return null;
  } catch (error) {
    if (isOffline(error) || (error as { code?: string }).code === 'ENOENT') return libText('folderAway');
    throw error;
  } finally {
    if (before.folderPath !== stored.folderPath) await api.library.setConfig({ folderPath: before.folderPath });
  }
}

// How the data of this computer passes through the LAN while that has its records.
import type { LanDataHooks } from '#backend/data/lanHooks.ts';
import { hashFile } from '#backend/files/digest.ts';
import type { Client } from './client/Client.ts';
import type { LanManager } from './LanManager.ts';
import type { Side } from './Side.ts';

/** `lan` fails while the configuration can't be read. */
export function recordHooks(lan: () => Promise<LanManager>): LanDataHooks {
  // Waits for settled() before it reads the state, so the answer is not taken while the manager is
  // still settling.
  async function isActive(): Promise<boolean> {
    const manager = await lan();
    await manager.settled();
    return manager.isActive;
  }
  // Throws without a side. load, peek and save use it without asking isActive, so they fail
  // instead of turning to the computer's own files.
  const running = async (): Promise<Side> => {
    const side = await (await lan()).side();
    if (!side) throw new Error('Yerel ağ kapalı.');
    return side;
  };
  /** Null while the records are the computer's own. */
  const client = async (): Promise<Client | null> => ((await isActive()) ? (await running()).client : null);
  return {
    isActive,
    load: async (kind, has) => (await running()).client.load(kind, has),
    peek: async (kind) => (await running()).client.peek(kind),
    save: async (kind, text, mark, save) => (await running()).save(kind, text, mark, save),
    // Without a client the optional chain gives undefined; the hook answers null instead, as
    // attachPath does.
    attachDir: async () => (await client())?.attachDir ?? null,
    async afterAttachImport(ref, file) {
      const { sha256, size } = await hashFile(file);
      await (await client())?.registerAttachment(ref, sha256, size);
    },
    attachPath: async (ref) => (await client())?.attachmentPath(ref) ?? null,
    // The answer tells whether the LAN took the removal: false means that nothing was done here,
    // because the records are the computer's own.
    async attachRemove(ref) {
      const owner = await client();
      await owner?.removeAttachment(ref);
      return owner !== null;
    },
    async attachRestore(ref) {
      const owner = await client();
      await owner?.restoreAttachment(ref);
      return owner !== null;
    },
    flush: async () => (await lan()).flush(),
    beforeDemo: async () => {
      const { demandAdmin } = await import('./serverRights.ts'); // most runs never need it
      await demandAdmin(await lan());
    },
    // Returns at once, without waiting for the manager.
    onDemo: () =>
      void lan().then(
        (manager) => manager.onDemo(),
        () => {},
      ), // without a configuration nothing runs
    // The order counts: a client is refused before the rights are asked, and the files are held
    // last, so neither refusal leaves them held. What holdFiles gives goes on to the caller.
    async beforeRestore() {
      const manager = await lan();
      await manager.settled();
      if (manager.isActive && manager.config.mode === 'client') {
        throw new Error(
          'Bu bilgisayar ağdaki sunucuya bağlı: yedek geri yüklenemez; önce Araçlar → Ağ’dan modu kapatın.',
        );
      }
      const { demandAdmin } = await import('./serverRights.ts'); // most runs never need it
      await demandAdmin(manager);
      return manager.holdFiles();
    },
    // Any mode but off blocks it, even that of a client which has chosen a server and not yet
    // joined it.
    blocksRootChange: async () => (await lan()).config.mode !== 'off',
  };
}

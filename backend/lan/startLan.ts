/*
 * Builds the LAN service of the application, which starts once and on demand. `begin` and the
 * request handlers share one `open`, so whichever comes first starts the manager and the others
 * wait for the same promise. A start reads the settings, creates the manager and plans the search
 * for neighbours, whose module is loaded only when needed. It also puts the real shutdown in the
 * place of the empty `stop`.
 */
import { hostname } from 'node:os';
import path from 'node:path';
import type { LanRequests, LanStatus } from '#bridge/lan.ts';
import type { LanAdminRequests } from '#bridge/lanAdmin.ts';
import type { Handlers } from '#bridge/requests.ts';
import { LanManager, type LanParts } from './LanManager.ts';
import { LanSettings } from './LanSettings.ts';
import { type Lan, lanHandlers } from './lanChannels.ts';
import type { Peers } from './Peers.ts';
import { recordHooks } from './recordHooks.ts';

/** From the start to the first look around, in ms. */
const FIRST_LOOK = 20_000;

export interface LanService {
  handlers: Handlers<LanRequests & LanAdminRequests>;
  /** From then on the data asks the LAN first. */
  begin(): Promise<void>;
  /** Null while the configuration can't be read. */
  status(): Promise<LanStatus | null>;
  /** The application ends. */
  end(): Promise<void>;
}

export function lanService(parts: Omit<LanParts, 'settings' | 'sessions'>): LanService {
  const { data, channel } = parts;
  const at = (name: string) => path.join(data.appData, name);
  let opened: Promise<Lan> | null = null;
  let stop = async () => {};

  async function start(): Promise<Lan> {
    const settings = await LanSettings.open(at('lan.json'), hostname(), channel);
    if (settings.damaged) {
      const what = `Ağ ayarları bozuk bulundu (saklandı: ${settings.damaged}).`;
      const advice = 'Bu bilgisayar kendi verisiyle çalışıyor; sunucuyu Araçlar → Ağ’dan yeniden seçin.';
      data.queueNotice({ text: `${what} ${advice}`, error: true });
    }
    const manager = new LanManager({ ...parts, settings, sessions: at('lan-gizli.json') });
    let loaded: Promise<Peers> | undefined;
    // The timer and the 'side' event may both ask; they share one import and one watcher.
    const peers = () => {
      loaded ??= import('./neighbours.ts').then(({ watchNeighbours }) => watchNeighbours(manager));
      return loaded;
    };
    const first = setTimeout(() => void peers().then((there) => there.scan()), FIRST_LOOK);
    manager.news.on('side', (side) => {
      if (side) void peers();
    });
    stop = async () => {
      clearTimeout(first);
      // Neighbours that were never asked for are not loaded just to be ended. The timer is cleared
      // first, so that it can't load them during the shutdown.
      (await loaded)?.end();
      await manager.end();
    };
    manager.begin();
    return { manager, peers };
  }
  const open = () => {
    opened ??= start().catch((error) => {
      opened = null; // the next call tries again
      throw error;
    });
    return opened;
  };

  const handlers = lanHandlers(open);
  return {
    handlers,
    async begin() {
      // The hooks are set before the start and open the LAN themselves, so data asked for
      // meanwhile waits for the manager.
      data.setLanHooks(recordHooks(async () => (await open()).manager));
      await open();
    },
    status: async () => handlers['lan:status'](),
    // `stop` is looked up at the call: handing over the function itself would keep the empty one.
    end: () => stop(),
  };
}

// A whole installation without its window, for a test: data, LAN and a page that does what it is told.
import { EventEmitter } from 'node:events';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { vi } from 'vitest';
import { DataService } from '#backend/data/DataService.ts';
import { dataHandlers } from '#backend/data/dataChannels.ts';
import { quitBackup } from '#backend/data/quitBackup.ts';
import { recordHandlers } from '#backend/data/recordChannels.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { Notifications, Notify } from '#bridge/notifications.ts';
import type { LoadedText } from '#bridge/records.ts';
import type { Requests } from '#bridge/requests.ts';
import { lanService } from './startLan.ts';

// Nothing of a test is told to the network.
vi.mock('./neighbours.ts', () => ({ watchNeighbours: () => ({ scan() {}, end() {} }) }));
vi.mock('./discovery/MdnsAdvertiser.ts', () => ({
  MdnsAdvertiser: class {
    async start() {}
    async stop() {}
  },
}));

/** Its page is a new one as soon as it is loaded anew. */
class TestWindow extends EventEmitter {
  closed = false;
  loads = 0;
  async reload(): Promise<void> {
    this.loads++;
    this.emit('navigate');
  }
}

export const ADMIN = { username: 'sef', password: 'gizli-1234' };

/** The folder is that of an earlier run, or a new one. */
async function startInstallation(given?: string) {
  const folder = given ?? (await newFolder());
  const appData = path.join(folder, 'app');
  const window = new TestWindow();
  const shell = { mainWindow: window as unknown as AppWindow };
  const told: { [Name in keyof Notifications]: [name: Name, ...Notifications[Name]] }[keyof Notifications][] = [];
  const notify = ((...news: unknown[]) => void told.push(news as never)) as Notify;
  const data = new DataService(appData, () => notify('data:notice'));
  const lan = lanService({ data, appVersion: '1.0.0', channel: 'setup', notify, window: () => shell.mainWindow });
  const channels = { ...lan.handlers, ...recordHandlers(data), ...dataHandlers(data, shell) };
  await lan.begin();
  return {
    folder,
    window,
    told,
    data,
    ask: async <Name extends keyof typeof channels>(name: Name, ...args: Parameters<Requests[Name]>) =>
      (channels[name] as (...args: unknown[]) => unknown)(...args) as Awaited<ReturnType<Requests[Name]>>,
    file: (...names: string[]) => path.join(folder, 'data/Veri', ...names),
    /** The folder stays. */
    async end() {
      await quitBackup(data);
      await lan.end();
    },
  };
}

async function newFolder(): Promise<string> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-lan-'));
  const root = path.join(folder, 'data');
  await Promise.all([mkdir(path.join(folder, 'app')), mkdir(root)]);
  const location = { root, migratedRoots: [root] };
  await writeFile(path.join(folder, 'app/data-location.json'), JSON.stringify(location));
  return folder;
}

export type Installation = Awaited<ReturnType<typeof startInstallation>>;

/** The installations of a test file: what still runs after a test is ended, and its folder removed. */
export function installations() {
  const running = new Set<Installation>();
  const folders = new Set<string>();
  async function start(folder?: string): Promise<Installation> {
    const one = await startInstallation(folder);
    running.add(one);
    folders.add(one.folder);
    return one;
  }
  async function end(one: Installation): Promise<void> {
    running.delete(one);
    await one.end();
  }
  async function endAll(): Promise<void> {
    for (const one of [...running].reverse()) await end(one);
    for (const folder of folders) await rm(folder, { recursive: true });
    folders.clear();
  }
  return { start, end, endAll };
}

/** Chooses the server; its fingerprint is the one that the user has compared. */
export async function choose(client: Installation, port: number): Promise<void> {
  const { fingerprint } = await client.ask('lan:probe', '127.0.0.1', port);
  await client.ask('lan:trust', '127.0.0.1', port, fingerprint);
}

export const signIn = (client: Installation, username = ADMIN.username) =>
  client.ask('lan:login', { ...ADMIN, username, remember: true });

export const welders = (...stamps: string[]) =>
  JSON.stringify({ welders: stamps.map((stamp) => ({ id: stamp, stamp, name: `Kaynakçı ${stamp}` })) });

/** The stamps in a file of welders. */
export function stampsIn(loaded: LoadedText): string[] {
  const text = typeof loaded === 'object' ? loaded?.text : loaded;
  return JSON.parse(text ?? '{"welders":[]}').welders.map(({ stamp }: { stamp: string }) => stamp);
}

export const shown = async (one: Installation) => stampsIn(await one.ask('welders:load'));

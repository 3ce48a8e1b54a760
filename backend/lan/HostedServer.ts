// What the server computer runs for everybody: the records, and the way to them over the network.
import { mkdir } from 'node:fs/promises';
import path from 'node:path';
import type { DataStore } from '#backend/data/DataStore.ts';
import { DIR_LAN } from '#backend/data/rootNames.ts';
import { keepLock } from '#backend/files/fileLock.ts';
import type { ServerStatus } from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import type { Auth } from './accounts/Auth.ts';
import { MdnsAdvertiser } from './discovery/MdnsAdvertiser.ts';
import { type EngineOptions, SyncEngine } from './engine/SyncEngine.ts';
import { shortFp } from './wire/fingerprint.ts';
import { keptCert } from './wire/keptCert.ts';
import { LanServer } from './wire/LanServer.ts';

export interface HostOptions extends Pick<EngineOptions, 'appVersion' | 'localFields'> {
  store: DataStore;
  name: string;
  port: number;
  /** The id of this installation. */
  installId: string;
  /** A sign-in waits for an administrator to approve its device. */
  onPending: Auth['onPending'];
  /** Another number of clients is connected. */
  onClients: () => void;
  /** Others can reach it only now: the port was taken at the start. */
  onOpen: () => void;
}

/** After which a port that was taken is tried again, in ms. */
const NEXT_ATTEMPT = 10_000;

export class HostedServer {
  readonly engine: SyncEngine;
  /** The server's own folder. */
  readonly dir: string;
  readonly #options: HostOptions;
  readonly #advertiser = new MdnsAdvertiser();
  #server: LanServer | null = null;
  #port: number;
  #fingerprint = '';
  /** Why nobody else can reach it. Its own client works all the same. */
  #error: string | null = null;
  #attempt: Promise<void> | undefined;
  #nextAttempt: NodeJS.Timeout | undefined;
  #isEnded = false;

  /** Two servers over the same files would each overwrite what the other has taken. */
  #letGo: () => Promise<void> = async () => {};

  static async open(options: HostOptions): Promise<HostedServer> {
    const { store, name, appVersion, localFields } = options;
    const dir = path.join(store.dataDir, DIR_LAN);
    await mkdir(dir, { recursive: true });
    let giveWay = () => {};
    const letGo = await keepLock(path.join(dir, 'sunucu'), { id: options.installId, lost: () => giveWay() });
    if (!letGo) throw new Error(TAKEN);
    const opening = SyncEngine.open({ dir, store, name, appVersion, ...(localFields && { localFields }) });
    const engine = await opening.catch(async (error) => {
      await letGo();
      throw error;
    });
    engine.auth.onPending = options.onPending;
    const hosted = new HostedServer(engine, dir, options);
    hosted.#letGo = letGo;
    giveWay = () => void hosted.#giveWay();
    await hosted.#open();
    engine.registerExistingAttachments().catch((error) => console.error('[lan] ekler', error));
    return hosted;
  }

  private constructor(engine: SyncEngine, dir: string, options: HostOptions) {
    this.engine = engine;
    this.dir = dir;
    this.#options = options;
    this.#port = options.port;
  }

  /** Tries until the port is free. */
  async #open(): Promise<void> {
    this.#attempt = this.#listen();
    await this.#attempt;
    if (this.#server || this.#isEnded) return;
    this.#nextAttempt = setTimeout(async () => {
      await this.#open();
      if (!this.#server || this.#isEnded) return;
      this.#error = null;
      this.#options.onOpen();
    }, NEXT_ATTEMPT);
  }

  async #listen(): Promise<void> {
    const { name, port, appVersion: app, onClients } = this.#options;
    try {
      const { certPem, keyPem, fingerprint256 } = await keptCert(this.dir, name);
      this.#fingerprint = fingerprint256;
      const server = new LanServer({ engine: this.engine, certPem, keyPem, port, onClients });
      this.#port = await server.start();
      this.#server = server;
    } catch (error) {
      this.#error = reasonOf(error as NodeJS.ErrnoException, port);
      return;
    }
    const { serverId } = this.engine;
    const advertised = { name, port: this.#port, serverId, fp: shortFp(this.#fingerprint), app };
    this.#advertiser.start(advertised).catch(() => {}); // it can be found in another way, too
  }

  get status(): Pick<ServerStatus, 'running' | 'port' | 'fingerprint' | 'short' | 'clients' | 'error'> {
    const fingerprint = this.#fingerprint;
    return {
      running: this.#server !== null,
      port: this.#port,
      fingerprint,
      short: shortFp(fingerprint),
      clients: this.#server?.sseCount ?? 0,
      error: this.#error,
    };
  }

  /** Pauses the server for a demo: nobody gets any records, but whoever asks is told why. */
  pause(): void {
    this.engine.paused = true;
    this.#server?.dropConnections();
  }

  /** This machine has slept, and meanwhile another one serves the same records. */
  async #giveWay(): Promise<void> {
    if (this.#error === TAKEN) return;
    this.#error = TAKEN;
    console.error('[lan]', TAKEN);
    await this.stop();
    this.#options.onClients();
  }

  /** Never fails: what can't be written now is in the journal. */
  async stop(): Promise<void> {
    this.#isEnded = true;
    clearTimeout(this.#nextAttempt);
    await this.#attempt;
    const ends = [this.#advertiser.stop(), this.#server?.stop()];
    for (const { reason } of failuresOf(await Promise.allSettled(ends))) console.error('[lan] kapanış', reason);
    this.#server = null;
    await this.engine.close().catch((error) => console.error('[lan] kapanış', error));
    await this.#letGo();
  }
}

const TAKEN =
  'Bu veri klasörünü başka bir Trivane sunucusu kullanıyor. Orada sunucuyu kapatın ya da bu bilgisayarı istemci yapın.';

const failuresOf = (ends: PromiseSettledResult<unknown>[]) => ends.filter((end) => end.status === 'rejected');

function reasonOf(error: NodeJS.ErrnoException, port: number): string {
  if (error.code === 'EADDRINUSE') {
    return `Port ${port} başka bir uygulama tarafından kullanılıyor. Ayarlardan farklı bir port seçin.`;
  }
  if (error.code === 'EACCES') return `Port ${port} açılamadı (izin yok / güvenlik duvarı).`;
  return `Sunucu başlatılamadı: ${errText(error)}`;
}

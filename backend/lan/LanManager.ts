// Which part this computer plays in the LAN, and whose records its page shows. Whenever those are others, the page is
// loaded anew: it must never save what it shows over records that it did not get.
import { EventEmitter, once } from 'node:events';
import type { DataService } from '#backend/data/DataService.ts';
import { type Switched, switchData } from '#backend/data/dataSwitch.ts';
import type { SaveRecord } from '#backend/data/heldSaves.ts';
import { saveNow } from '#backend/data/recordChannels.ts';
import { Turns } from '#backend/files/turns.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { Channel } from '#bridge/app.ts';
import type { FirewallState, LanStatus, PresenceEntry, SoftLock } from '#bridge/lan.ts';
import type { PeerPresence } from '#bridge/lanPeers.ts';
import type { Notify } from '#bridge/notifications.ts';
import { errText } from '#model/errText.ts';
import { SYNC_KINDS } from '#model/sync/schema.ts';
import type { Client, ClientStatus } from './client/Client.ts';
import type { LanSettings } from './LanSettings.ts';
import { type LanConfig, placeOf, sourceOf } from './lanConfig.ts';
import { SessionTokens } from './SessionTokens.ts';
import type { Side } from './Side.ts';
import { statusOf } from './statusOf.ts';
import { tellingPage } from './tellingPage.ts';

/** The longest that a sign-in waits for the first records, in ms. */
const FIRST_RECORDS = 60_000;

export interface LanParts {
  data: DataService;
  settings: LanSettings;
  /** The file of the sessions. */
  sessions: string;
  appVersion: string;
  channel: Channel;
  notify: Notify;
  window(): AppWindow | null;
}

interface LanNews {
  /** The client's status is another one. */
  client: [status: ClientStatus];
  /** Something else runs now. */
  side: [side: Side | null];
}

export class LanManager {
  readonly parts: LanParts;
  readonly tokens: SessionTokens;
  presence: PresenceEntry[] = [];
  locks: SoftLock[] = [];
  /** Other installations of the network, at the last look. */
  found: PeerPresence[] = [];
  firewall: FirewallState = 'unknown';
  /** This computer's addresses in networks where the firewall's rule does not hold. */
  publicAddresses: string[] = [];
  readonly news = new EventEmitter<LanNews>();
  #side: Side | null = null;
  #failure: string | null = null;
  /** A change that may still be taken back. The page hears of none. */
  #trial: Partial<LanConfig> | null = null;
  /** What starts and ends, one after the other. Loads and saves wait for it, so it must never wait for them. */
  readonly #steps = new Turns<never, never>();

  constructor(parts: LanParts) {
    this.parts = parts;
    this.tokens = new SessionTokens(parts.sessions);
  }

  get config(): LanConfig {
    return { ...this.parts.settings.now, ...this.#trial };
  }

  /** Whether the page works with the LAN's records. */
  get isActive(): boolean {
    return sourceOf(this.config) !== null && !this.parts.data.demoActive;
  }

  /** Starts what the configuration asks for. */
  begin(): void {
    this.step(() => this.#start()).catch((error) => console.error('[lan] başlatma', error));
  }

  step<T>(work: () => Promise<T>): Promise<T> {
    return this.#steps.take('', work);
  }

  /** Answers when nothing is being started or ended. */
  settled(): Promise<void> {
    return this.#steps.settled();
  }

  /** What runs. Null while the mode is off. Fails when it can't start; the next call tries again. */
  async side(): Promise<Side | null> {
    await this.settled();
    if (!this.#side && this.config.mode !== 'off') await this.step(() => this.#start());
    return this.parts.data.demoActive ? null : this.#side;
  }

  /** The client, for those who can do nothing without it; else it throws. */
  async client(): Promise<Client> {
    const side = await this.side();
    if (!side) throw new Error('Bağlantı yok.');
    return side.client;
  }

  async #start(): Promise<void> {
    if (this.#side || this.parts.data.demoActive) return;
    try {
      this.#side = await this.#open(this.config);
      this.#failure = null;
    } catch (error) {
      this.#failure = `Yerel ağ başlatılamadı: ${errText(error)}`;
      throw error;
    } finally {
      this.#tellAll();
    }
  }

  /** `last` ran for the same records: the page goes on with what it has got. */
  async #open(config: LanConfig, last?: Side | null): Promise<Side | null> {
    this.presence = [];
    this.locks = [];
    if (config.mode === 'off') return null;
    const { data, appVersion, notify } = this.parts;
    const { Side } = await import('./Side.ts'); // most installations never need it
    let side: Side | null = null;
    const tell = tellingPage(this, {
      isOurs: () => side !== null && side === this.#side,
      isFinal: () => this.#trial === null,
    });
    const store = await data.realDataStore();
    side = await Side.open(config, {
      store,
      appVersion,
      tokens: this.tokens,
      views: last?.views,
      tell,
      onClients: () => this.push(),
      onOpen: () => this.#tellAll(),
      onPending: ({ id, name, ip }, username) => notify('lan:pendingDevice', { id, name, username, ip }),
    });
    return side;
  }

  /**
   * Plays another part, or the same one anew. `enter` does what belongs to it. Whatever fails leaves all as it was, and the
   * page with what it shows.
   */
  async change<T>(patch: Partial<LanConfig>, enter: (side: Side | null) => Promise<T>): Promise<T> {
    const { data, window } = this.parts;
    try {
      return await switchData(data, window(), () => this.step(() => this.#change(patch, enter)));
    } finally {
      this.#tellAll();
      // The old side could not go on while a new one was tried in its place.
      if (!this.#side && this.config.mode !== 'off') this.begin();
    }
  }

  async #change<T>(patch: Partial<LanConfig>, enter: (side: Side | null) => Promise<T>): Promise<Switched<T>> {
    const { data, settings } = this.parts;
    const [before, old] = [this.config, this.#side];
    const next = { ...before, ...patch };
    const wasOwn = sourceOf(before) === null;
    const isSame = sourceOf(before) === sourceOf(next);
    // A lone computer that becomes the server shows already what the server takes over: its stores only reload.
    const keepsPage = isSame || (wasOwn && next.mode === 'server');
    const goesOn = Object.keys(patch).every((name) => name === 'joined');
    const isInPlace = !goesOn && placeOf(before) === placeOf(next);
    const store = await data.realDataStore();
    let answer: T;
    this.#trial = patch;
    try {
      if (isInPlace) {
        this.#side = null;
        await old?.stop();
      }
      if (!goesOn) this.#side = await this.#open(next, isSame ? old : null);
      answer = await enter(this.#side);
      await settings.set(patch);
    } catch (error) {
      if (this.#side !== old) await this.#side?.stop();
      this.#side = isInPlace ? null : old;
      throw error;
    } finally {
      this.#trial = null;
    }
    const end = async () => {
      if (old !== this.#side && !isInPlace) await this.step(async () => old?.stop());
      if (keepsPage && this.isActive) for (const kind of SYNC_KINDS) this.parts.notify('data:remote', kind);
    };
    if (keepsPage) return { answer, keepsPage, end };
    // What the page has saved meanwhile belongs where it came from.
    const saveHeld: SaveRecord = async (kind, text, mark) =>
      wasOwn || kind === 'oturum' ? saveNow(data, kind, text, mark, { into: store }) : old?.save(kind, text, mark);
    return { answer, saveHeld, end };
  }

  /** A demo has begun or ended. Meanwhile others are told why they get nothing. */
  onDemo(): void {
    const change = async () => {
      const side = this.#side;
      if (this.parts.data.demoActive) {
        await side?.client.stop();
        side?.hosted?.pause();
      } else {
        this.#side = null;
        await side?.stop();
        await this.#start();
      }
    };
    this.step(change)
      .catch((error) => console.error('[lan] demo', error))
      .then(() => this.#tellAll());
  }

  /** Before other record files take the place of those of this computer. The answered function takes them over. */
  async holdFiles(): Promise<() => Promise<void>> {
    await this.side().catch(() => {}); // a server that can't start finds the other files when it can
    const held = Promise.withResolvers<() => Promise<void>>();
    const over = Promise.withResolvers<void>();
    const hold = async () => {
      const engine = this.#side?.hosted?.engine;
      const release = await engine?.holdFiles();
      held.resolve(async () => {
        try {
          await engine?.reconcileFromDisk(SYNC_KINDS, 'Geri yüklenen yedek');
        } finally {
          release?.();
          over.resolve();
        }
      });
      await over.promise; // until then the server must not end
    };
    this.step(hold).catch(held.reject);
    return held.promise;
  }

  /** Everything is on the disk when this answers, or told. */
  async flush(): Promise<void> {
    await this.settled();
    await this.#side?.client.flush();
    await this.#side?.hosted?.engine.flush();
  }

  /** The application ends. */
  end(): Promise<void> {
    return this.step(async () => {
      const side = this.#side;
      this.#side = null;
      await side?.stop();
    });
  }

  /** Waits for the first records after a sign-in, or for what keeps them away. */
  async signedIn(client: Client): Promise<void> {
    const signal = AbortSignal.timeout(FIRST_RECORDS);
    const isWaiting = () => {
      const { state, error } = client.status;
      return !signal.aborted && (state === 'connecting' || (state === 'login' && error === null));
    };
    while (isWaiting()) await once(this.news, 'client', { signal }).catch(() => {});
  }

  get status(): LanStatus {
    const { data, channel, appVersion } = this.parts;
    const { config, firewall, publicAddresses } = this;
    const [side, failure, demo] = [this.#side, this.#failure, data.demoActive];
    return statusOf({ config, side, failure, demo, channel, appVersion, firewall, publicAddresses });
  }

  /** Tells the page. */
  push(): void {
    if (!this.#trial) this.parts.notify('lan:status', this.status);
  }

  #tellAll(): void {
    const { notify } = this.parts;
    this.push();
    notify('lan:conflicts', this.#side?.client.conflictList ?? []);
    notify('lan:presence', this.presence);
    notify('lan:locks', this.locks);
    this.news.emit('side', this.#side);
  }
}

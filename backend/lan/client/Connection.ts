// Keeps the client connected: greets the server, follows its events, and tries again when the network fails.
import { type ClientState, SERVER_IN_DEMO, type SessionUser } from '#bridge/lan.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { errText } from '#model/errText.ts';
import { isRecord, ownMember, textOf } from '#model/read.ts';
import { HttpError, NetError } from '../protocol/errors.ts';
import { PROTO, type ServerHello, speaksWith } from '../protocol/protocol.ts';
import type { EventHandlers, Revoked, ServerEvents, SyncTransport } from '../protocol/SyncTransport.ts';

const BACKOFF = [1000, 2000, 4000, 8000, 15_000]; // ms
const OFFLINE_AFTER = 10_000; // ms

const ENDED: Readonly<Record<Revoked, string>> = {
  password: 'Parolanız yönetici tarafından yenilendi; yeni parolanızla giriş yapın.',
  sessions: 'Oturumunuz yönetici tarafından kapatıldı; yeniden giriş yapın.',
  revoked: 'Bu cihazın / kullanıcının erişimi yönetici tarafından kaldırıldı.',
};

/**
 * A `why` that is missing or unknown is told as "revoked".
 */
const endedBy = (data: unknown): string =>
  ownMember<string>(ENDED, textOf(isRecord(data) && data.why)) ?? ENDED.revoked;

export interface ConnectionState {
  state: ClientState;
  serverId: string | null;
  serverName: string | null;
  me: SessionUser | null;
  error: string | null;
  /** ISO time. */
  lastSync: string | null;
}

export interface ConnectionParts {
  transport: SyncTransport;
  now(): number;
  offlineAfterMs?: number | undefined;
  backoff?: readonly number[] | undefined;
  /** Signed in: brings the records up to date before the events begin. */
  enter(me: SessionUser): Promise<void>;
  onEvent: EventHandlers['onEvent'];
  changed(): void;
}

/**
 * An attempt runs from `connect` through `#greet`, which checks the server, fetches the user and
 * waits for `enter`, to `#openEvents`; the state becomes "online" when the events open. Errors end
 * in `#fail`, which either plans the next attempt or stops at "login" or "error". Whatever waits
 * for an answer compares its run number afterwards, because a newer attempt, a logout or a stop
 * may have come in between.
 */
export class Connection {
  readonly #parts: ConnectionParts;
  #now: ConnectionState = {
    state: 'connecting',
    serverId: null,
    serverName: null,
    me: null,
    error: null,
    lastSync: null,
  };
  hello: ServerHello | undefined;
  /** Consecutive failures. */
  #attempt = 0;
  /** Rises with each new connection: what an earlier one still brings is void. */
  #run = 0;
  #isStopped = false;
  #closeEvents = () => {};
  #retry: NodeJS.Timeout | undefined;
  /**
   * Not cleared by `#end`, so that it goes on running across the attempts that follow a lost
   * connection.
   */
  #goesOffline: NodeJS.Timeout | undefined;

  constructor(parts: ConnectionParts) {
    this.#parts = parts;
  }

  get now(): ConnectionState {
    return this.#now;
  }

  get isOnline(): boolean {
    return this.#now.state === 'online';
  }

  set(patch: Partial<ConnectionState>): void {
    // Makes a new object, so whoever holds an earlier `now` can still compare it with this one.
    this.#now = { ...this.#now, ...patch };
    this.#parts.changed();
  }

  synced(): void {
    this.set({ lastSync: new Date(this.#parts.now()).toISOString() });
  }

  /** The server that the copy is of, when there is one. */
  begin(serverId: string | null): void {
    // After a `stop`, `connect` returns at once until this is taken back.
    this.#isStopped = false;
    this.#now = { ...this.#now, serverId };
  }

  async connect(): Promise<void> {
    if (this.#isStopped) return;
    this.#end();
    // Read after `#end`, which has just raised it: this is the new attempt's own number.
    const run = this.#run;
    try {
      if ((await this.#greet(run)) && run === this.#run) this.#openEvents();
    } catch (error) {
      // The error of an attempt that has been replaced must not end the newer one.
      if (run === this.#run) this.#fail(error);
    }
  }

  /** True when the records are up to date. */
  async #greet(run: number): Promise<boolean> {
    const { transport, enter } = this.#parts;
    const hello = await transport.hello();
    if (run !== this.#run) return false;
    this.hello = hello;
    const { proto, serverId, name: serverName } = hello;
    // Returning false after setting "error" plans no further attempt: waiting would not change the
    // versions.
    if (!speaksWith(hello)) {
      const versions = `sunucu protokolü ${proto}, bu uygulama ${PROTO}`;
      const advice = 'Sunucuyu ve bu bilgisayarı aynı Trivane sürümüne güncelleyin.';
      this.set({ state: 'error', serverName, error: `Sürüm uyumsuz: ${versions}. ${advice}` });
      return false;
    }
    // Thrown, unlike the cases around it, so that `#fail` tries again later.
    if (hello.demo) throw new NetError(SERVER_IN_DEMO);
    // Null accepts whichever server answers. Its id is stored below, and later attempts are held
    // to it.
    const known = this.#now.serverId;
    if (known !== null && known !== serverId) {
      const error = 'Bu adreste farklı bir Trivane sunucusu yanıt veriyor. Ayarlardan sunucuyu yeniden seçin.';
      this.set({ state: 'error', error });
      return false;
    }
    this.set({ serverId, serverName });
    if (!transport.hasToken) {
      this.set({ state: 'login', error: null });
      return false;
    }
    const me = await transport.me();
    if (run !== this.#run) return false;
    this.set({ me });
    await enter(me);
    return true;
  }

  #openEvents(): void {
    const run = this.#run;
    let isOpen = false;
    const isOurs = () => run === this.#run;
    this.#closeEvents = this.#parts.transport.events({
      onOpen: () => {
        if (!isOurs()) return;
        isOpen = true;
        // Set back here and not after the greeting: a server that greets but then drops the events
        // still meets growing pauses.
        this.#attempt = 0;
        clearTimeout(this.#goesOffline);
        this.set({ state: 'online', error: null, lastSync: new Date(this.#parts.now()).toISOString() });
      },
      onEvent: <Name extends keyof ServerEvents>(name: Name, data: ServerEvents[Name]) => {
        if (!isOurs()) return;
        if (name === 'bye') this.#lockedOut(endedBy(data));
        else this.#parts.onEvent(name, data);
      },
      onClose: (error) => {
        if (isOurs()) this.#fail(error ?? new NetError(isOpen ? 'Bağlantı koptu.' : 'Bağlanılamadı.'));
      },
    });
  }

  #lockedOut(error: string): void {
    this.#end();
    this.#parts.transport.setToken(null);
    this.set({ state: 'login', error, me: null });
  }

  /** An administrator may have changed what the user may do: the page has to know before somebody types in vain. */
  async checkRights(): Promise<void> {
    const run = this.#run;
    const { transport, enter } = this.#parts;
    try {
      const me = await transport.me();
      // Unchanged rights end here, which spares the page a new `enter`.
      if (run !== this.#run || !this.isOnline || deepEqual(me, this.#now.me)) return;
      this.set({ me });
      await enter(me);
    } catch (error) {
      if (run === this.#run) this.failed(error);
    }
  }

  /** A request has failed. The first one counts when several fail at once. */
  failed(error: unknown): void {
    // The first failure takes the state away from "online", so the others that arrive with it are
    // dropped and do not lengthen the pause.
    if (this.isOnline) this.#fail(error);
  }

  #fail(error: unknown): void {
    if (this.#isStopped) return;
    const { state } = this.#now;
    const message = errText(error);
    const status = error instanceof HttpError ? error.status : 0;
    // The token no longer counts, so trying again with it is pointless: the user has to sign in.
    if (status === 401) {
      this.#lockedOut(message);
      return;
    }
    this.#end();
    // Another protocol, or another certificate than the one that the user has confirmed.
    if (status === 426 || status === 495) {
      this.set({ state: 'error', error: message });
      return;
    }
    const { backoff = BACKOFF, offlineAfterMs = OFFLINE_AFTER } = this.#parts;
    // The timer starts when the connection is lost, not at each failed attempt. With the default,
    // "offline" shows 10 s after the loss, however many attempts fail meanwhile.
    if (state === 'online') {
      clearTimeout(this.#goesOffline);
      this.#goesOffline = setTimeout(() => {
        if (this.#now.state === 'reconnecting') this.set({ state: 'offline' });
      }, offlineAfterMs);
    }
    // With the default pauses the first failure waits 1000 ms and the fifth 15 000; the eighth has
    // index 7, cut to 4, and waits 15 000 again.
    const pause = backoff[Math.min(this.#attempt++, backoff.length - 1)];
    this.#retry = setTimeout(() => void this.connect(), pause);
    // A client that has not been online yet, or is "offline" already, goes to "offline" and not
    // back to "reconnecting".
    this.set({ state: state === 'online' || state === 'reconnecting' ? 'reconnecting' : 'offline', error: message });
  }

  reconnectNow(): void {
    this.#attempt = 0;
    void this.connect();
  }

  async logout(): Promise<void> {
    // Comes before the request, so that the events closing with the session are not taken for a
    // lost connection.
    this.#end();
    await this.#parts.transport.logout();
    this.set({ state: 'login', me: null, error: null });
  }

  stop(): void {
    this.#isStopped = true;
    this.#end();
    clearTimeout(this.#goesOffline);
  }

  #end(): void {
    // Raised before the events are closed: an `onClose` called by that very closing finds an old
    // number and does not reach `#fail`.
    this.#run++;
    clearTimeout(this.#retry);
    this.#retry = undefined;
    this.#closeEvents();
    this.#closeEvents = () => {};
  }
}

// The one door to the data: which store is open, what is being written to it, and what the page has to be told.
import { setImmediate } from 'node:timers/promises';
import type { DataNotice } from '#bridge/data.ts';
import type { DataStore } from './DataStore.ts';
import { openDataRoot } from './dataLocation.ts';
import { HeldSaves } from './heldSaves.ts';
import type { LanDataHooks } from './lanHooks.ts';
import { PageRequests } from './pageRequests.ts';

export class DataService {
  /** The application-data folder: settings, and the records of older versions. */
  readonly appData: string;
  readonly heldSaves = new HeldSaves();
  readonly requests = new PageRequests();
  readonly #signal: () => void;
  #real: Promise<DataStore> | null = null;
  #demo: DataStore | null = null;
  #lan: LanDataHooks | null = null;
  #notices: DataNotice[] = [];
  readonly #writes = new Set<Promise<unknown>>();
  /** Open unless the data is just being switched. */
  #gate: Promise<void> | null = null;

  /** `signal` tells the page that a notice waits. */
  constructor(appData: string, signal: () => void) {
    this.appData = appData;
    this.#signal = signal;
  }

  /** The store of every data operation. Take it before you `track` the operation: while data is switched this waits. */
  async dataStore(): Promise<DataStore> {
    while (this.#gate) await this.#gate;
    return this.#demo ?? this.realDataStore();
  }

  /** The user's own data, also during a demo. Opened by the first call; a failure is tried again by the next. */
  realDataStore(): Promise<DataStore> {
    this.#real ??= openDataRoot(this).catch((error) => {
      this.#real = null;
      throw error;
    });
    return this.#real;
  }

  /** Null as long as nothing has asked for the user's data. */
  get opened(): Promise<DataStore> | null {
    return this.#real;
  }

  setRealStore(store: DataStore): void {
    this.#real = Promise.resolve(store);
  }

  get demoActive(): boolean {
    return this.#demo !== null;
  }

  setDemoStore(store: DataStore | null): void {
    this.#demo = store;
    this.#lan?.onDemo(store !== null);
  }

  setLanHooks(hooks: LanDataHooks | null): void {
    this.#lan = hooks;
  }

  lanOn(): LanDataHooks | null {
    return this.#demo ? null : this.#lan;
  }

  /** Backups, zips, switches and the end of the application wait for what is tracked. */
  track<T>(pending: Promise<T>): Promise<T> {
    const settled = pending
      .catch(() => {}) // the caller has the failure
      .then(() => {
        this.#writes.delete(settled);
      });
    this.#writes.add(settled);
    return pending;
  }

  async settle(): Promise<void> {
    while (this.#writes.size > 0) await Promise.all(this.#writes);
  }

  /** All that was saved is in the record files when this answers: the server of a LAN writes them some time later. */
  async written(): Promise<void> {
    await this.lanOn()
      ?.flush()
      .catch(() => {}); // it tells of its own failures
    await this.settle();
  }

  /** Runs when nothing is being written, and lets nobody else at the data until it ends. */
  async alone<T>(work: () => Promise<T>): Promise<T> {
    while (this.#gate) await this.#gate;
    const { promise, resolve } = Promise.withResolvers<void>();
    this.#gate = promise;
    try {
      await setImmediate(); // who already has the store begins to write
      await this.settle();
      return await work();
    } finally {
      this.#gate = null;
      resolve();
    }
  }

  /** Tells the page at once. */
  notify(notice: DataNotice): void {
    this.queueNotice(notice);
    this.#signal();
  }

  /** Keeps a notice for a page that is not there yet, or is about to be loaded anew. */
  queueNotice(notice: DataNotice): void {
    this.#notices.push(notice);
  }

  /** Gives each notice out once. */
  takeNotices(): DataNotice[] {
    const taken = this.#notices;
    this.#notices = [];
    return taken;
  }
}

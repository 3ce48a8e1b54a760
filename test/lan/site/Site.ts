// A server and its people, in one process. Clock, network and the order of events come from a seed.
import { setMaxListeners } from 'node:events';
import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { vi } from 'vitest';
import { DataStore } from '#backend/data/DataStore.ts';
import { LAN_ACCOUNTS } from '#backend/data/rootNames.ts';
import { sha256Hex } from '#backend/files/digest.ts';
import { META_FILE } from '#backend/lan/engine/DayCopies.ts';
import { SyncEngine } from '#backend/lan/engine/SyncEngine.ts';
import { localDeviceId, publicDeviceId } from '#backend/lan/protocol/deviceId.ts';
import type { SyncTransport } from '#backend/lan/protocol/SyncTransport.ts';
import { LanServer } from '#backend/lan/wire/LanServer.ts';
import { LocalTransport } from '#backend/lan/wire/LocalTransport.ts';
import { RemoteTransport } from '#backend/lan/wire/RemoteTransport.ts';
import type { ServerCert } from '#backend/lan/wire/serverCert.ts';
import { Cable } from './Cable.ts';
import { Chance } from './Chance.ts';
import { DirectTransport } from './DirectTransport.ts';
import { Person } from './Person.ts';
import { settled, Traffic } from './Traffic.ts';

/** Linux has such a folder. Waiting for a disk would take most of the time. */
const IN_MEMORY = '/dev/shm';
/**
 * The place in this list matters: the first sits at the server, the last may get another role, and
 * each place is also the index of that person's cable.
 */
const NAMES = ['ali', 'ece', 'can'];
const SERVER_ID = 'sunucu-1';
const HOST = '127.0.0.1';
const START = Date.parse('2025-03-07T08:00:00Z');

/**
 * Holds the one server, its people and the traffic between them. `open` builds it, `run` plays
 * random steps and then lets everything come to rest, `end` takes it down. The engine can be
 * replaced on the way, so whoever needs it reads the field again.
 */
export class Site {
  readonly folder: string;
  readonly chance: Chance;
  readonly traffic: Traffic;
  readonly store: DataStore;
  readonly people: Person[];
  engine: SyncEngine;
  readonly #cables: readonly Cable[];
  readonly #cert: ServerCert | undefined;
  #server: LanServer | undefined;
  /**
   * Zero lets the system choose at the first start. The port found is kept, so a restarted server
   * listens where the clients already look.
   */
  #port = 0;

  /** With a certificate the requests take the real way, over HTTPS. Then their order is not always the same. */
  static async open(seed: number, cert?: ServerCert): Promise<Site> {
    const page = new EventTarget();
    setMaxListeners(0, page); // all pages share it
    vi.stubGlobal('window', page);
    // setImmediate is left out of the list, as `settled` counts its real turns to see whether work
    // goes on.
    vi.useFakeTimers({
      now: START,
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    });
    // Ids draw from a row of their own. Otherwise one more id made in the code under test would
    // shift every later step of the run.
    const ids = new Chance(-seed);
    vi.spyOn(Math, 'random').mockImplementation(() => ids.next());
    vi.spyOn(crypto, 'randomUUID').mockImplementation(() => ids.uuid());
    const folder = await mkdtemp(path.join(existsSync(IN_MEMORY) ? IN_MEMORY : tmpdir(), 'trivane-site-'));
    const store = new DataStore(path.join(folder, 'server'));
    await store.init();
    const chance = new Chance(seed);
    // Accounts have to be on the disk before the engine opens. In about 15 of 100 sites the last
    // person gets the role saha.
    await writeAccounts(folderOf(store), chance.is(0.15) ? 'saha' : 'kalite');
    const site = new Site(folder, store, await openEngine(store), chance, cert);
    await site.#listen();
    // Only now, with the server listening and its port known, can the transports be made.
    for (const person of site.people) person.begin();
    return site;
  }

  private constructor(folder: string, store: DataStore, engine: SyncEngine, chance: Chance, cert?: ServerCert) {
    this.folder = folder;
    this.store = store;
    this.engine = engine;
    this.chance = chance;
    this.#cert = cert;
    this.traffic = new Traffic(chance);
    this.#cables = NAMES.map((name) => new Cable(name, this.traffic));
    this.people = NAMES.map((name, place) => {
      // Runs anew for each client, so after a restart it picks up the current engine and port.
      const connect = () => {
        const transport = place === 0 ? new LocalTransport(this.engine) : this.#transportOf(name);
        transport.setToken(`token-${name}`);
        // The person at the server has no cable: nothing between that client and the engine gets
        // lost or delayed by the traffic.
        return place === 0 ? transport : (this.#cables[place]?.to(transport) ?? transport);
      };
      return new Person(name, path.join(folder, name), connect, this.traffic, chance);
    });
  }

  #transportOf(name: string): SyncTransport {
    const deviceSecret = `cihaz-${name}`;
    // Passes a function, so that requests reach the new engine after the server has restarted.
    if (!this.#cert) return new DirectTransport(deviceSecret, () => this.engine);
    const localAddress = `127.0.1.${NAMES.indexOf(name)}`; // limits count for each address
    const { fingerprint256: fingerprint } = this.#cert;
    return new RemoteTransport({ host: HOST, port: this.#port, fingerprint, deviceSecret, localAddress });
  }

  async #listen(): Promise<void> {
    if (!this.#cert) return;
    this.#server = new LanServer({ engine: this.engine, ...this.#cert, port: this.#port, host: HOST });
    this.#port = await this.#server.start();
  }

  /** Everything arrives, and all timers run out. */
  async calm(): Promise<void> {
    // Ends after two rounds in a row that find the queue empty, as one delivery can set new
    // timers. If the first round finds a message, the count returns to 0 and two quiet rounds must
    // follow: three rounds, 18 seconds of faked time.
    for (let still = 0; still < 2; ) {
      await vi.advanceTimersByTimeAsync(6000);
      await settled();
      if (this.#cert) await sleep(10); // events are on their way
      still = this.traffic.isEmpty ? still + 1 : 0;
      while (!this.traffic.isEmpty) await this.traffic.move();
    }
  }

  /**
   * Goes through four phases: up to 11 actions of the first person on a lossless network, the
   * random steps, the repair of all cables, and rounds of calm until everybody is done.
   */
  async run(steps: number): Promise<void> {
    const { chance, traffic, people } = this;
    const [first] = people;
    await this.calm();
    for (let record = chance.below(12); record > 0; record--) {
      await first?.act();
      await vi.advanceTimersByTimeAsync(400);
    }
    await this.calm();
    // Set only after the calm, so the starting records have reached everyone without loss.
    traffic.loss = chance.pick([0, 0.05, 0.2]) ?? 0;
    for (let step = 0; step < steps; step++) {
      await this.#step(chance.below(people.length));
      await settled();
    }
    traffic.loss = 0;
    for (const cable of this.#cables) cable.isOut = false;
    // Calm alone can leave conflicts open or edits unsent, so each round settles one conflict per
    // person and sends again. After 60 rounds it stops even if somebody isn't done; the caller has
    // to check that.
    for (let round = 0; round < 60; round++) {
      await this.calm();
      if (people.every(({ isDone }) => isDone)) break;
      for (const person of people) {
        // Not awaited, because the answers arrive only when the next calm moves the traffic.
        void person.client.resend();
        void person.settle();
      }
    }
    await this.engine.flush();
  }

  /**
   * One draw chooses the step by its range: 0.6 lies between 0.45 and 0.75, so the person acts.
   * From 0.975 on the steps concern the cable and do nothing for the first person, who has none.
   */
  async #step(place: number): Promise<void> {
    const { chance, traffic, people } = this;
    const person = people[place] as Person;
    const cable = place === 0 ? undefined : this.#cables[place]; // the first one sits at the server
    const what = chance.next();
    if (what < 0.45) await traffic.move();
    else if (what < 0.75) await person.act();
    else if (what < 0.92) await vi.advanceTimersByTimeAsync(chance.pick([50, 400, 700, 2500, 12_000]) ?? 0);
    else if (what < 0.94) void person.settle();
    else if (what < 0.96) void person.client.resend();
    else if (what < 0.965) void person.discard();
    else if (what < 0.97) person.reloadPage();
    else if (what < 0.975) void person.restart(cable ? undefined : () => this.#restartServer());
    else if (what < 0.99 && cable) cable.isOut = !cable.isOut;
    else cable?.breakStream();
  }

  /**
   * Called while the first person's client is stopped. The old engine closes before a new one
   * opens on the same folder, and the broken streams make the others connect again.
   */
  async #restartServer(): Promise<void> {
    await this.#server?.stop();
    await this.engine.close();
    for (const cable of this.#cables) cable.breakStream();
    this.engine = await openEngine(this.store);
    await this.#listen();
  }

  async journal(): Promise<JournalLine[]> {
    const dir = path.join(folderOf(this.store), 'gunluk');
    // Sorted, since the order of a directory listing isn't guaranteed; the lines then follow the
    // file names.
    const names = (await readdir(dir)).sort();
    const texts = await Promise.all(names.map((name) => readFile(path.join(dir, name), 'utf8')));
    return texts.flatMap((text) => text.split('\n').filter(Boolean)).map((line) => JSON.parse(line));
  }

  /** All that the person's conflict files hold. */
  async filesOf({ folder }: Person): Promise<string> {
    const dir = path.join(folder, 'cakisma');
    // No folder means that no conflict was ever written, which gives an empty text.
    const names = await readdir(dir).catch(() => []);
    const texts = await Promise.all(names.map((name) => readFile(path.join(dir, name), 'utf8')));
    // Parsed and written again, so that indentation doesn't matter when a text is searched for.
    return texts.map((text) => JSON.stringify(JSON.parse(text))).join('\n');
  }

  /**
   * Clients stop before the server and the engine they talk to, and the folder goes last, when
   * nothing writes to it any more.
   */
  async end(): Promise<void> {
    for (const person of this.people) await person.end();
    await this.#server?.stop();
    await this.engine.close();
    vi.useRealTimers();
    vi.restoreAllMocks();
    await rm(this.folder, { recursive: true, force: true, maxRetries: 3 });
  }
}

export interface JournalLine {
  rk: string;
  rev: number;
  seq: number;
  d?: Record<string, unknown>;
  deleted?: true;
  by: { deviceId: string; user: string };
}

const folderOf = (store: DataStore) => path.join(store.dataDir, 'lan');
const openEngine = (store: DataStore) => SyncEngine.open({ dir: folderOf(store), store, appVersion: '1.0.0' });

/** All have signed in already. */
async function writeAccounts(dir: string, lastRole: string): Promise<void> {
  const at = new Date(START).toISOString();
  // Must match what the transports present: the first person counts as the server's own device,
  // the others are known by the same secrets that `#transportOf` hands out.
  const devices = NAMES.map((name, place) => publicDeviceId(place === 0 ? localDeviceId(SERVER_ID) : `cihaz-${name}`));
  const accounts = {
    users: NAMES.map((name, place) => {
      const role = place === NAMES.length - 1 ? lastRole : 'kalite';
      return { id: name, username: name, name, role, pw: '', createdAt: at };
    }),
    devices: devices.map((id) => ({ id, name: id, firstSeen: at, lastSeen: at, approved: true, ip: '', lastUser: '' })),
    sessions: NAMES.map((name, place) => {
      // Only the hash is stored; the plain token is the one that `connect` sets on the transport.
      const hash = sha256Hex(`token-${name}`);
      return { hash, deviceId: devices[place], userId: name, createdAt: at, lastUsed: at, remember: true };
    }),
  };
  await mkdir(dir, { recursive: true });
  await writeFile(path.join(dir, LAN_ACCOUNTS), JSON.stringify(accounts));
  // The engine has to find this same id, as the first person's device id is derived from it.
  await writeFile(path.join(dir, META_FILE), JSON.stringify({ serverId: SERVER_ID }));
}

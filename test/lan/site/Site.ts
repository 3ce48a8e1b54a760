// A server and its people, in one process. Clock, network and the order of events come from a seed.
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { vi } from 'vitest';
import { DataStore } from '../../../backend/data/DataStore.ts';
import { LAN_ACCOUNTS } from '../../../backend/data/rootNames.ts';
import { sha256Hex } from '../../../backend/files/digest.ts';
import { localDeviceId } from '../../../backend/lan/accounts/Auth.ts';
import { META_FILE } from '../../../backend/lan/engine/DayCopies.ts';
import { SyncEngine } from '../../../backend/lan/engine/SyncEngine.ts';
import { LocalTransport } from '../../../backend/lan/wire/LocalTransport.ts';
import { CableTransport } from './CableTransport.ts';
import { Chance } from './Chance.ts';
import { Person } from './Person.ts';
import { settled, Traffic } from './Traffic.ts';

const NAMES = ['ali', 'ece', 'can'];
const SERVER_ID = 'sunucu-1';
const START = Date.parse('2025-03-07T08:00:00Z');

export class Site {
  readonly folder: string;
  readonly chance: Chance;
  readonly traffic: Traffic;
  readonly store: DataStore;
  readonly people: Person[];
  engine: SyncEngine;
  readonly #cables: (CableTransport | undefined)[] = [];

  static async open(seed: number): Promise<Site> {
    vi.stubGlobal('window', new EventTarget());
    vi.useFakeTimers({
      now: START,
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    });
    const ids = new Chance(-seed);
    vi.spyOn(Math, 'random').mockImplementation(() => ids.next());
    vi.spyOn(crypto, 'randomUUID').mockImplementation(() => ids.uuid());
    const folder = await mkdtemp(path.join(tmpdir(), 'trivane-site-'));
    const store = new DataStore(path.join(folder, 'server'));
    await store.init();
    const chance = new Chance(seed);
    await writeAccounts(folderOf(store), chance.is(0.15) ? 'saha' : 'kalite');
    return new Site(folder, store, await openEngine(store), chance);
  }

  private constructor(folder: string, store: DataStore, engine: SyncEngine, chance: Chance) {
    this.folder = folder;
    this.store = store;
    this.engine = engine;
    this.chance = chance;
    this.traffic = new Traffic(chance);
    this.people = NAMES.map((name, place) => {
      const connect = () => (place === 0 ? this.#atServer(name) : this.#overCable(name, place));
      return new Person(name, path.join(folder, name), connect, this.traffic, chance);
    });
  }

  #atServer(name: string): LocalTransport {
    const transport = new LocalTransport(this.engine);
    transport.setToken(`token-${name}`);
    return transport;
  }

  #overCable(name: string, place: number): CableTransport {
    const isOut = this.#cables[place]?.isOut === true;
    const cable = new CableTransport(`cihaz-${name}`, `token-${name}`, () => this.engine, this.traffic, isOut);
    this.#cables[place] = cable;
    return cable;
  }

  /** Everything arrives, and all timers run out. */
  async calm(): Promise<void> {
    for (let still = 0; still < 2; ) {
      await vi.advanceTimersByTimeAsync(6000);
      await settled();
      still = this.traffic.isEmpty ? still + 1 : 0;
      while (!this.traffic.isEmpty) await this.traffic.move();
    }
  }

  async run(steps: number): Promise<void> {
    const { chance, traffic, people } = this;
    const [first] = people;
    await this.calm();
    for (let record = chance.below(12); record > 0; record--) {
      await first?.act();
      await vi.advanceTimersByTimeAsync(400);
    }
    await this.calm();
    traffic.loss = chance.pick([0, 0.05, 0.2]) ?? 0;
    for (let step = 0; step < steps; step++) {
      await this.#step(chance.below(people.length));
      await settled();
    }
    traffic.loss = 0;
    for (const cable of this.#cables) if (cable) cable.isOut = false;
    for (let round = 0; round < 60; round++) {
      await this.calm();
      if (people.every(({ isDone }) => isDone)) break;
      for (const person of people) {
        void person.client.resend();
        void person.settle();
      }
    }
    await this.engine.flush();
  }

  async #step(place: number): Promise<void> {
    const { chance, traffic, people } = this;
    const person = people[place] as Person;
    const cable = this.#cables[place];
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

  async #restartServer(): Promise<void> {
    await this.engine.close();
    for (const cable of this.#cables) cable?.breakStream();
    this.engine = await openEngine(this.store);
  }

  async journal(): Promise<JournalLine[]> {
    const dir = path.join(folderOf(this.store), 'gunluk');
    const names = (await readdir(dir)).sort();
    const texts = await Promise.all(names.map((name) => readFile(path.join(dir, name), 'utf8')));
    return texts.flatMap((text) => text.split('\n').filter(Boolean)).map((line) => JSON.parse(line));
  }

  /** All that the person's conflict files hold. */
  async filesOf({ folder }: Person): Promise<string> {
    const dir = path.join(folder, 'cakisma');
    const names = await readdir(dir).catch(() => []);
    const texts = await Promise.all(names.map((name) => readFile(path.join(dir, name), 'utf8')));
    return texts.map((text) => JSON.stringify(JSON.parse(text))).join('\n');
  }

  async end(): Promise<void> {
    for (const person of this.people) await person.end();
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
  const devices = NAMES.map((name, place) => (place === 0 ? localDeviceId(SERVER_ID) : `cihaz-${name}`));
  const accounts = {
    users: NAMES.map((name, place) => {
      const role = place === NAMES.length - 1 ? lastRole : 'kalite';
      return { id: name, username: name, name, role, pw: '', createdAt: at };
    }),
    devices: devices.map((id) => ({ id, name: id, firstSeen: at, lastSeen: at, approved: true, ip: '', lastUser: '' })),
    sessions: NAMES.map((name, place) => {
      const hash = sha256Hex(`token-${name}`);
      return { hash, deviceId: devices[place], userId: name, createdAt: at, lastUsed: at, remember: true };
    }),
  };
  await mkdir(dir, { recursive: true });
  await writeFile(path.join(dir, LAN_ACCOUNTS), JSON.stringify(accounts));
  await writeFile(path.join(dir, META_FILE), JSON.stringify({ serverId: SERVER_ID }));
}

// Somebody at a computer of the site.
import path from 'node:path';
import { PageViews } from '#backend/lan/client/PageViews.ts';
import { SyncClient } from '#backend/lan/client/SyncClient.ts';
import type { SyncTransport } from '#backend/lan/protocol/SyncTransport.ts';
import type { SyncConflict } from '#bridge/lan.ts';
import type { Chance } from './Chance.ts';
import type { Note } from './notes.ts';
import { type BackEnd, Page } from './Page.ts';
import type { Traffic } from './Traffic.ts';

export class Person {
  readonly name: string;
  readonly folder: string;
  /**
   * Grows in the order of typing, over all pages that this person has had.
   */
  readonly notes: Note[] = [];
  /** Every conflict that there was. */
  readonly seen: SyncConflict[] = [];
  /** Records for which "Benimkini yaz" was chosen. */
  readonly forced = new Set<string>();
  hasDiscarded = false;
  client!: SyncClient;
  page!: Page;
  readonly #connect: () => SyncTransport;
  readonly #traffic: Traffic;
  readonly #chance: Chance;
  /**
   * Handed to every client in turn, so it outlives a restart.
   */
  readonly #views = new PageViews();
  /**
   * Pages that were left stay listed, as `end` has to release them too.
   */
  readonly #pages: Page[] = [];
  /**
   * The gate for the page's requests: each load and save waits for it before it touches the
   * client.
   */
  #started = Promise.resolve();
  #isStarting = false;
  #typed = 0;

  constructor(name: string, folder: string, connect: () => SyncTransport, traffic: Traffic, chance: Chance) {
    this.name = name;
    this.folder = folder;
    this.#connect = connect;
    this.#traffic = traffic;
    this.#chance = chance;
  }

  /**
   * The page comes last, since its stores begin to load at once and need both the client and the
   * gate.
   */
  begin(): void {
    this.client = this.#newClient();
    this.#started = this.client.start();
    this.page = this.#newPage();
  }

  #newClient(): SyncClient {
    const nothing = () => {};
    return new SyncClient({
      transport: this.#connect(),
      cacheDir: this.folder,
      conflictDir: path.join(this.folder, 'cakisma'),
      attachDir: path.join(this.folder, 'ekler'),
      appVersion: '1.0.0',
      deviceName: this.name,
      views: this.#views,
      // The page is looked up on arrival, so news queued before a reload goes to the new page.
      // Without `lose` it can't get lost on the way.
      onDoc: (kind) => this.#traffic.put({ lane: `${this.name}'s page`, arrive: () => this.page.reload(kind) }),
      onConflicts: (conflicts) => {
        // The client may report the same conflict repeatedly; its id keeps it to one entry.
        for (const one of conflicts) if (!this.seen.some(({ id }) => id === one.id)) this.seen.push(one);
      },
      onStatus: nothing,
      onNotice: nothing,
      onRemoteBy: nothing,
      onRemoteChanges: nothing,
      onPresence: nothing,
      onLocks: nothing,
    });
  }

  #newPage(): Page {
    const backEnd: BackEnd = {
      load: async (...asked) => {
        await this.#started;
        // Read after the wait: a request made during a restart goes to the new client, not to the
        // stopped one.
        return this.client.load(...asked);
      },
      save: async (...saved) => {
        await this.#started;
        const answer = await this.client.save(...saved);
        // Only a refusal is passed on; a successful save gives undefined.
        return 'refusal' in answer ? answer.refusal : undefined;
      },
    };
    const page = new Page(this.name, backEnd, this.#traffic, (typed) => {
      for (const note of typed) this.notes.push({ who: this.name, ...note });
    });
    this.#pages.push(page);
    return page;
  }

  get isDone(): boolean {
    // Online alone isn't enough: an edit not yet sent or an open conflict means that this computer
    // and the server may still differ.
    const { state, unsent, conflicts } = this.client.status;
    return state === 'online' && unsent + conflicts === 0;
  }

  /** Each value is another one. */
  act(): Promise<void> {
    // For ali the values run ali1, ali2 and so on, so a value found anywhere tells who typed it
    // and in which action. The number rises even when the page does nothing with it.
    return this.page.act(`${this.name}${++this.#typed}`, this.#chance);
  }

  reloadPage(): void {
    // The old page has to leave first, so that its stores can hand over what they hold before the
    // new ones ask for the records.
    this.page.leave();
    this.page = this.#newPage();
  }

  /** The page goes on, as when the server has another address. */
  async restart(meanwhile = async () => {}): Promise<void> {
    // A second restart during the first is ignored, as both would stop and replace the same
    // client.
    if (this.#isStarting) return;
    this.#isStarting = true;
    const { promise, resolve } = Promise.withResolvers<void>();
    // Replaced before stopping, so the page's requests wait from here until the new client has
    // started.
    this.#started = promise;
    await this.client.stop();
    await meanwhile();
    this.client = this.#newClient();
    await this.client.start();
    resolve();
    this.#isStarting = false;
  }

  discard(): Promise<void> {
    this.hasDiscarded = true;
    return this.client.discardUnsent();
  }

  async settle(): Promise<void> {
    const conflict = this.#chance.pick(this.client.conflictList);
    if (!conflict) return;
    const choice = this.#chance.is(0.5) ? 'mine' : 'theirs';
    // Written down before the answer, which may take long or get lost on the way.
    if (choice === 'mine') this.forced.add(conflict.rk);
    await this.client.resolveConflict(conflict.id, choice);
  }

  async end(): Promise<void> {
    // Stopped before the pages are released, because its callbacks still lead to them.
    await this.client.stop();
    for (const page of this.#pages) page.end();
  }
}

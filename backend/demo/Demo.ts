// The demo takes the place of the user's data, and gives it back untouched. Whatever step a computer dies at, the next
// start finds either the whole example or the user's data, and removes what nobody uses any more.
import { rm, rmdir } from 'node:fs/promises';
import { homedir } from 'node:os';
import path from 'node:path';
import type { DataService } from '#backend/data/DataService.ts';
import { DataStore } from '#backend/data/DataStore.ts';
import { chosenRoot, defaultRoot } from '#backend/data/dataLocation.ts';
import { type Switched, switchData } from '#backend/data/dataSwitch.ts';
import { because, notice } from '#backend/data/notices.ts';
import { saveNow } from '#backend/data/recordChannels.ts';
import { samePath } from '#backend/files/pathTests.ts';
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import { folder } from '#backend/platform/desktop.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { DemoState, EndedDemo, OnboardingRecord, StartedDemo } from '#bridge/demo.ts';
import { DEMO_DIR_DRAWINGS, DEMO_DIR_LIBRARY, DEMO_DIR_OUTPUT, DEMO_VERSION } from '#model/demo/folders.ts';
import { errText } from '#model/errText.ts';
import type { Language } from '#model/language.ts';
import { type Stored, textOf } from '#model/read.ts';
import { type DemoGuard, demoRootFor, hasDemoMarker, removeDemoRoot, seedDemoRoot } from './demoRoot.ts';
import { ONBOARDING_FILE } from './existingUser.ts';

/** What "demo.json" holds. */
type Stage =
  | { active: true; startedAt: string; version: number }
  /** With `leftover` the folder may be there all the same: the next start removes it. */
  | { active: false; leftover?: true };

const OFF: Stage = { active: false };
const LEFTOVER: Stage = { active: false, leftover: true };

const demoRoot = async () => demoRootFor(await defaultRoot());

export class Demo {
  readonly #data: DataService;
  readonly #window: () => AppWindow | null;
  readonly #stateFile: string;
  readonly #switches = new Turns<never, never>();
  #stage: Stage = OFF;
  #root: string | null = null;

  /** `window` is that of the page, which is loaded anew when the data changes. */
  constructor(data: DataService, window: () => AppWindow | null) {
    this.#data = data;
    this.#window = window;
    this.#stateFile = path.join(data.appData, 'demo.json');
  }

  get state(): DemoState {
    return { active: this.#stage.active, startedAt: this.#stage.active ? this.#stage.startedAt : null };
  }
  /** Null while no demo runs, like the folders in it. */
  readonly root = () => this.#root;
  readonly demoDrawingsDir = () => this.#root && path.join(this.#root, DEMO_DIR_DRAWINGS);
  readonly demoOutputDir = () => this.#root && path.join(this.#root, DEMO_DIR_OUTPUT);
  readonly demoLibraryRoot = () => this.#root && path.join(this.#root, DEMO_DIR_LIBRARY);

  /** Goes on with the demo of the last run. When that fails, there is none in this run. */
  readonly init = async (): Promise<void> => {
    const { active, leftover, startedAt } = await readSettings(this.#stateFile).then(
      ({ values }) => values,
      (): Stored => ({}),
    );
    if (leftover === true) void this.#inTurn(async () => this.#clearAway(await demoRoot())).catch(() => {}); // next time
    if (active !== true) return;
    const root = await demoRoot();
    if (!(await hasDemoMarker(root))) {
      this.#data.queueNotice(notice('demoMissing'));
      await this.#keep(OFF).catch(() => {}); // the next start finds the same
      return;
    }
    try {
      const store = await openStore(root);
      this.#show({ active: true, startedAt: textOf(startedAt), version: DEMO_VERSION }, root, store);
    } catch (error) {
      this.#data.queueNotice(notice('demoUnopened', because(error)));
      throw error;
    }
  };

  /** The example is whole and open before anything of the user's is held up. */
  start(language: Language = 'tr'): Promise<StartedDemo> {
    return this.#inTurn(async () => {
      if (this.#stage.active) return { ok: true, already: true };
      await this.#data.lanOn()?.beforeDemo();
      await this.#data.realDataStore(); // its first use may have something to tell
      const root = await demoRoot();
      await this.#keep(LEFTOVER);
      try {
        const now = new Date();
        const { buildDemoDataset } = await import('#model/demo/assembly/buildDemoDataset.ts');
        const dataset = buildDemoDataset(now, { root, sep: path.sep, language });
        await seedDemoRoot(root, dataset, await this.#guard(root));
        const store = await openStore(root);
        const stage: Stage = { active: true, startedAt: now.toISOString(), version: DEMO_VERSION };
        return await this.#exchange(async () => {
          await this.#keep(stage);
          void this.remember('demo').catch(() => {}); // the greeting comes again
          return {
            answer: { ok: true, root, localSeeds: dataset.localSeeds },
            saveHeld: (...held) => saveNow(this.#data, ...held),
            // Only now: what the page has saved last is the user's own, and a demo cuts off the server that may have it.
            end: async () => {
              await this.#data
                .lanOn()
                ?.flush()
                .catch(() => {}); // it tells of its own failures
              this.#show(stage, root, store);
            },
          };
        });
      } catch (error) {
        await this.#clearAway(root);
        throw error;
      }
    });
  }

  /** Also removes what is left of a demo that doesn't run. */
  end(): Promise<EndedDemo> {
    return this.#inTurn(async () => {
      const root = await demoRoot();
      const guard = await this.#guard(root);
      return this.#exchange(async () => {
        await this.#keep(LEFTOVER).catch(() => rm(this.#stateFile, { force: true })); // a full disk allows that
        this.#show(OFF, null, null);
        const answer = await this.#remove(root, guard);
        void this.remember('empty').catch(() => {}); // as at the start
        const { error } = answer;
        this.#data.queueNotice(error === undefined ? notice('demoEnded') : notice('demoRemoveFailed', { msg: error }));
        return { answer };
      });
    });
  }

  /** Keeps what a newcomer has chosen. */
  async remember(choice: OnboardingRecord['choice'], done = true): Promise<OnboardingRecord> {
    const record = { done, choice, at: new Date().toISOString() };
    await writeSettings(path.join(this.#data.appData, ONBOARDING_FILE), record, 2);
    return record;
  }

  /** Waits for a switch, or for what an earlier run has left to remove. */
  settled(): Promise<void> {
    return this.#switches.settled();
  }

  /** Each switch begins when the page of the one before has gone. */
  readonly #inTurn = <T>(work: () => Promise<T>) =>
    this.#switches.take('', async () => {
      await this.#data.heldSaves.caughtUp();
      return work();
    });

  /** Nothing of the page that goes meets the other data: neither what it has begun nor what it still asks for. */
  #exchange<T>(change: () => Promise<Switched<T>>): Promise<T> {
    const { requests, heldSaves } = this.#data;
    return requests.during(
      () => switchData(this.#data, this.#window(), change),
      () => heldSaves.caughtUp(),
    );
  }

  #show(stage: Stage, root: string | null, store: DataStore | null): void {
    this.#stage = stage;
    this.#root = root;
    this.#data.setDemoStore(store);
  }

  readonly #keep = (stage: Stage) => writeSettings(this.#stateFile, stage, 2);

  async #remove(root: string, guard: DemoGuard): Promise<EndedDemo> {
    try {
      const removed = await removeDemoRoot(root, guard);
      await this.#keep(OFF).catch(() => {}); // the next start finds nothing to remove
      const real = await this.#data.opened?.catch(() => null);
      const above = path.dirname(root);
      // Data that was moved elsewhere has left nothing there. A folder that holds anything stays.
      if (real && !samePath(real.root, above)) await rmdir(above).catch(() => {});
      return { ok: true, removed };
    } catch (error) {
      // What is no demo's folder is nobody's to remove, also later.
      if (!(await hasDemoMarker(root))) await this.#keep(OFF).catch(() => {});
      return { ok: true, removed: false, error: errText(error) };
    }
  }

  readonly #clearAway = async (root: string) => void (await this.#remove(root, await this.#guard(root)));

  async #guard(expected: string): Promise<DemoGuard> {
    const { appData } = this.#data;
    const real = await this.#data.realDataStore().catch(() => null);
    const chosen = await chosenRoot(appData).catch(() => '');
    return {
      expected,
      realRoots: [real?.root ?? '', chosen, path.dirname(expected)],
      protectedDirs: [await folder('documents'), appData, homedir()],
    };
  }
}

async function openStore(root: string): Promise<DataStore> {
  const store = new DataStore(root, undefined, { backups: false });
  await store.init();
  return store;
}

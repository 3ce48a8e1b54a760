// A throw-away folder with the data of one site, and the applications that work on it.
import { rmSync } from 'node:fs';
import { mkdir, mkdtemp, realpath, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { exists } from '#backend/files/missingFile.ts';
import { isInside } from '#backend/files/pathTests.ts';
import { Judge } from './judge.ts';
import { Page } from './Page.ts';
import { mountSmallDisk, unmountSmallDisk } from './smallDisk.ts';

/** What was tried how often. */
export type Figures = Map<string, number>;

export class Site {
  readonly judge: Judge;
  readonly folder: string;
  readonly root: string;
  /** A save may fail now. */
  full = false;
  /** The size of what is saved, in bytes. */
  largest = 1_000_000;
  /** Larger files can't be written; 0 for no such limit. */
  limit = 0;
  readonly #figures: Figures;
  readonly #pages: Page[] = [];
  #isDisk = false;
  #ended: Promise<void> | undefined;

  private constructor(folder: string, figures: Figures, tell: (fault: string) => void) {
    this.judge = new Judge((fault) => {
      if (!this.#ended) tell(fault); // what is missing after the end was removed
    });
    this.folder = folder;
    this.root = path.join(folder, 'Trivane');
    this.#figures = figures;
  }

  /** `tell` hears of what was lost. */
  static async make(figures: Figures, tell: (fault: string) => void): Promise<Site> {
    return new Site(await realpath(await mkdtemp(path.join(tmpdir(), 'trivane-torture-'))), figures, tell);
  }

  count(what: string): void {
    this.#figures.set(what, (this.#figures.get(what) ?? 0) + 1);
  }

  drawing(name: string): string {
    return path.join(this.folder, name);
  }

  /** Before anything is stored. */
  mountDisk(): boolean {
    this.#isDisk = mountSmallDisk(this.folder);
    return this.#isDisk;
  }

  /** Starts the application, which reads everything. Another name is another user of the same data. */
  async open(user = 'one'): Promise<Page> {
    if (this.#ended) throw new Error('The time is over.');
    const appData = path.join(this.folder, user);
    const location = path.join(appData, 'data-location.json');
    if (!(await exists(location))) {
      await mkdir(appData, { recursive: true });
      await writeFile(location, JSON.stringify({ root: this.root }));
    }
    const page = new Page(this, user, appData);
    this.#pages.push(page);
    const { root } = await page.request('data:status', []);
    if (!isInside(this.folder, root)) throw new Error(`${root} is no folder of the harness.`);
    await page.loadAll();
    return page;
  }

  async killAll(): Promise<void> {
    await Promise.all(this.#pages.map((page) => page.kill()));
  }

  /** Waits until another process has put the file there, or the work is done. */
  async appears(file: string, work: Promise<unknown>): Promise<void> {
    let done = false;
    const end = () => {
      done = true;
    };
    work.then(end, end);
    while (!done && !this.#ended && !(await exists(file))) await sleep(1);
  }

  /** Everything that has to be there is looked for. Nobody may write meanwhile. */
  check(): Promise<void> {
    return this.judge.check(this.folder);
  }

  end(): Promise<void> {
    this.#ended ??= this.#end();
    return this.#ended;
  }

  async #end(): Promise<void> {
    await Promise.all(this.#pages.map((page) => page.end()));
    this.remove();
  }

  /** Without waiting for anything: the harness itself may be ending. */
  remove(): void {
    if (this.#isDisk) unmountSmallDisk(this.folder);
    this.#isDisk = false;
    rmSync(this.folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

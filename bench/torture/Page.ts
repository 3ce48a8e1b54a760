// Stands for the page of a running application: it loads, saves, and knows which version it has before it.
import { DATA_FILE } from '#backend/data/rootNames.ts';
import type { DataNotice } from '#bridge/data.ts';
import { textVersion } from '#bridge/fileText.ts';
import { DATA_KINDS, type DataKind } from '#bridge/records.ts';
import { BackEnd } from './BackEnd.ts';
import type { Version } from './judge.ts';
import type { Site } from './Site.ts';

const DRAWINGS = ['Tank.velkor', 'Boru.velkor'];
/** All that is saved: the record files, among them the drawing session, and drawings. */
export const WORKS = [...DATA_KINDS, ...DRAWINGS];
export type Work = (typeof WORKS)[number];

const isKind = (work: Work): work is DataKind => DATA_KINDS.some((kind) => kind === work);
const channelOf = (kind: DataKind) => (kind === 'oturum' ? 'session' : kind);

/** A full disk, or a file beyond the limit. */
const FULL = ['ENOSPC', 'EFBIG'];

export class Page extends BackEnd {
  /** The keys of what the user was told. */
  readonly told: string[] = [];
  readonly #site: Site;
  readonly #user: string;
  readonly #known = new Map<Work, { version: Version | null; text: string | null }>();
  /** File names. */
  readonly #conflicts = new Set<string>();

  constructor(site: Site, user: string, appData: string) {
    const drawings = DRAWINGS.map((name) => site.drawing(name));
    const died = (why: string) => site.judge.fault(`The back end has ended by itself: ${why}`);
    super([appData, ...drawings], site.folder, site.limit, died);
    this.#site = site;
    this.#user = user;
  }

  protected override hear({ key = '', params }: DataNotice): void {
    this.told.push(key);
    if (key === 'writeConflict') this.#conflicts.add(String(params?.file));
  }

  /** Null when there is none, or something odd. */
  known(work: Work): Version | null {
    return this.#known.get(work)?.version ?? null;
  }

  async load(work: Work): Promise<void> {
    const asked = performance.now();
    const text = isKind(work)
      ? ((await this.request(`${channelOf(work)}:load`, [])) as string | null)
      : ((await this.request('doc:readPath', [this.#site.drawing(work)]))?.content ?? null);
    const version = this.#site.judge.read(work, text, asked);
    this.#note('has read', work, version);
    this.#known.set(work, { version, text });
  }

  async loadAll(): Promise<void> {
    await Promise.all(WORKS.map((work) => this.load(work)));
  }

  /** Saves a new version, in place of the one that it has before it. */
  async save(work: Work): Promise<void> {
    const site = this.#site;
    const { judge } = site;
    const version = judge.version(work, this.known(work), Math.random() ** 8 * site.largest);
    this.#note('saves', work, version);
    try {
      if (isKind(work)) await this.request(`${channelOf(work)}:save`, [version.text]);
      else await this.#saveDrawing(work, version.text);
    } catch (error) {
      if (this.gone) return;
      this.#note(`could not save (${error})`, work, version);
      if (!site.full || !FULL.includes(`${(error as NodeJS.ErrnoException).code}`))
        judge.fault(`${work} could not be saved: ${error}`, work);
      site.count('failed saves');
      return;
    }
    const conflict = this.#conflicts.delete(isKind(work) ? DATA_FILE[work] : work);
    this.#note(conflict ? 'has saved, with a conflict,' : 'has saved', work, version);
    judge.saved(version, conflict);
    this.#known.set(work, { version, text: version.text });
    site.count('saves');
    if (conflict) site.count('conflicts');
  }

  async #saveDrawing(name: string, content: string): Promise<void> {
    const before = this.#known.get(name)?.text ?? null;
    const version = before === null ? null : await textVersion(before);
    const path = this.#site.drawing(name);
    const saved = await this.request('doc:save', [{ content, path, version, suggestedName: '', saveAs: false }]);
    if (!saved) throw new Error('The back end has asked where to.');
  }

  async saveAll(): Promise<void> {
    await Promise.all(WORKS.map((work) => this.save(work)));
  }

  /** One version after the other, until it is killed. */
  async saveOn(): Promise<void> {
    const on = async (work: Work) => {
      while (!this.gone) await this.save(work);
    };
    await Promise.all(WORKS.map(on));
  }

  async kill(): Promise<void> {
    if (this.gone) return;
    this.#site.judge.note(`${this.#user} is killed`);
    this.#site.count('kills');
    await this.end();
  }

  #note(what: string, work: Work, version: Version | null): void {
    this.#site.judge.note(`${this.#user} ${what} ${work} ${version?.number ?? '?'}`, work);
  }
}

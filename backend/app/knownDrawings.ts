// The drawings that the user has chosen, also in earlier runs. The editor's session and the field records name drawings
// too, but it is the page that writes them: they prove nothing.
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import { textOf } from '#model/read.ts';
import { normalized } from './pathAllowList.ts';

/** Beyond them the one that was used the longest time ago is forgotten. */
const MOST = 5000;

export class KnownDrawings {
  readonly #file: string;
  readonly #named: () => Promise<string[]>;
  readonly #changes = new Turns<never, never>();
  #paths: Promise<Set<string>> | null = null;

  /** `named` tells the drawings that an earlier version's records name. It is asked in the first run, before a page is there. */
  constructor(file: string, named: () => Promise<string[]>) {
    this.#file = file;
    this.#named = named;
    this.#load().catch(() => {}); // the next call tries again
  }

  /** False also while nobody can tell: then the user is asked. */
  async has(file: string): Promise<boolean> {
    const paths = await this.#load().catch(() => null);
    return paths?.has(normalized(file)) === true;
  }

  add(file: string): void {
    const added = normalized(file);
    const add = async () => {
      const paths = await this.#load();
      if ([...paths].at(-1) === added) return;
      paths.delete(added);
      paths.add(added); // as the newest, which stands last
      const [oldest = ''] = paths;
      if (paths.size > MOST) paths.delete(oldest);
      await writeSettings(this.#file, { drawings: [...paths] });
    };
    this.#changes.take(this.#file, add).catch(() => {}); // at worst the user is asked once more
  }

  /** Waits until all of them are on the disk. */
  settled(): Promise<void> {
    return this.#changes.settled();
  }

  #load(): Promise<Set<string>> {
    this.#paths ??= this.#read().catch((error) => {
      this.#paths = null;
      throw error;
    });
    return this.#paths;
  }

  async #read(): Promise<Set<string>> {
    const { drawings } = (await readSettings(this.#file)).values;
    if (Array.isArray(drawings)) return new Set(drawings.map(textOf));
    return new Set((await this.#named()).filter((file) => file !== '').map(normalized));
  }
}

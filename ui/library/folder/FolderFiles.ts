// The files of a shared folder as its library reads and writes them: what is read is whole, what is written is written
// under the folder's lock.
import { currentLanguage, tx } from '#ui/text/language.ts';
import { LibraryError, OfflineError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import { jsonOf } from '../provider/jsonOf.ts';
import { libText } from '../provider/libText.ts';
import { FolderLock, type LockTimes } from './FolderLock.ts';
import type { LibraryFs } from './libraryFs.ts';

/** Codes of a folder that can't be reached. For a Windows share that is away Node has only the last. */
const OFFLINE_CODES = ['ENOTFOUND', 'EHOSTUNREACH', 'ENETUNREACH', 'ETIMEDOUT', 'ENETDOWN', 'EIO', 'EBUSY', 'UNKNOWN'];
/** Small files that are read at a time. */
const AT_ONCE = 50;

type NewFile = readonly [path: string, content: string | Uint8Array];
/** Writes all of these files, in their order, or none. */
export type Put = (...files: NewFile[]) => Promise<void>;

/** Somebody took this writer for dead: what it was about to write may rest on what has changed since. */
class LockLost extends Error {}

export class FolderFiles {
  readonly #root: string;
  readonly #fs: LibraryFs;
  readonly #lock: FolderLock;

  constructor(root: string, fs: LibraryFs, times: LockTimes) {
    this.#root = root.replace(/[\\/]+$/, '');
    this.#fs = fs;
    this.#lock = new FolderLock(`${this.#root}/index.lock`, fs, times);
  }

  /** Fails for a name that would lead to another folder. */
  at(...names: string[]): string {
    const wrong = names.find((name) => !isFileName(name));
    if (wrong !== undefined) {
      const [tr, en] = [`“${wrong}” adıyla dosya olmaz.`, `No file can be named “${wrong}”.`];
      throw new LibraryError(tx(currentLanguage(), tr, en), 400);
    }
    return [this.#root, ...names].join('/');
  }

  /** Null when there is no such file. */
  bytes(path: string): Promise<Uint8Array<ArrayBuffer> | null> {
    return this.#ifThere(this.#fs.readFile(path));
  }

  async text(path: string): Promise<string | null> {
    const bytes = await this.bytes(path);
    return bytes && new TextDecoder().decode(bytes);
  }

  /** Undefined also for what is no JSON. */
  async json(path: string): Promise<unknown> {
    return jsonOf(await this.text(path));
  }

  /** Empty for a folder that is not there. */
  async names(path: string): Promise<string[]> {
    return (await this.#ifThere(this.#fs.readdir(path))) ?? [];
  }

  /** What `read` finds for each name, without what it finds nothing for or can't read now. */
  async each<Found>(names: readonly string[], read: (name: string) => Promise<Found | null>): Promise<Found[]> {
    const found: Found[] = [];
    for (let from = 0; from < names.length; from += AT_ONCE) {
      const next = await Promise.all(names.slice(from, from + AT_ONCE).map((name) => read(name).catch(() => null)));
      found.push(...next.filter((one) => one !== null));
    }
    return found;
  }

  /**
   * Lets only this writer work on the folder. When the work took so long that another one took over, it begins anew: so
   * it writes once, after all that it has read.
   */
  async locked<Result>(owner: string, work: (put: Put) => Promise<Result>): Promise<Result> {
    for (;;) {
      const lock = await this.#reached(this.#lock.take(owner || 'anon'));
      try {
        return await work((...files) => this.#put(files, lock));
      } catch (error) {
        if (!(error instanceof LockLost)) throw error;
      } finally {
        await this.#lock.release(lock);
      }
    }
  }

  /** Changes a list that is a file of its own. One that can't be read is kept beside the new one. */
  async changeList(put: Put, path: string, change: (stored: readonly unknown[]) => readonly unknown[]): Promise<void> {
    const text = await this.text(path);
    const stored = jsonOf(text);
    const isList = Array.isArray(stored);
    const next: NewFile = [path, JSON.stringify(change(isList ? stored : []))];
    await (text === null || isList ? put(next) : put([`${path}.bozuk-${newDrawingId()}`, text], next));
  }

  /** A file that nobody needs any more. */
  remove(path: string): Promise<void> {
    return this.#fs.remove(path).catch(() => {}); // it only takes up room
  }

  /** Windows refuses to make a whole drive, though it is there. If it isn't, the first file will tell why. */
  async #makeFolder(folder: string): Promise<void> {
    await this.#fs.mkdir(folder, { recursive: true }).catch(() => {});
  }

  async #put(files: readonly NewFile[], lock: string): Promise<void> {
    const folders = new Set(files.map(([path]) => path.slice(0, path.lastIndexOf('/'))));
    await Promise.all([...folders].map((folder) => this.#makeFolder(folder)));
    const prepared = files.map(([path, content]) => ({ path, content, aside: `${path}.${newDrawingId()}.tmp` }));
    try {
      const written = await Promise.allSettled(
        prepared.map(({ aside, content }) => this.#reached(this.#fs.writeFile(aside, content))),
      );
      for (const result of written) if (result.status === 'rejected') throw result.reason;
      if (!(await this.#lock.isHeld(lock))) throw new LockLost();
      for (const { aside, path } of prepared) await this.#reached(this.#fs.rename(aside, path));
    } catch (error) {
      await Promise.all(prepared.map(({ aside }) => this.remove(aside)));
      throw error;
    }
  }

  async #ifThere<Value>(work: Promise<Value>): Promise<Value | null> {
    try {
      return await this.#reached(work);
    } catch (error) {
      if ((error as { code?: string }).code === 'ENOENT') return null;
      throw error;
    }
  }

  async #reached<Value>(work: Promise<Value>): Promise<Value> {
    try {
      return await work;
    } catch (cause) {
      if (!isOffline(cause) && ((cause as { code?: string }).code !== 'ENOENT' || (await this.#isThere()))) throw cause;
      throw new OfflineError(libText('folderAway'), { cause });
    }
  }

  /** A share that isn't connected is gone, not empty: a new folder in its place would hide what is saved into it. */
  #isThere(): Promise<boolean> {
    return this.#fs.readdir(this.#root).then(
      () => true,
      () => false,
    );
  }
}

export const isOffline = (error: unknown): boolean => OFFLINE_CODES.includes((error as { code?: string }).code ?? '');

export const isFileName = (name: string): boolean => !/^\.{0,2}$|[\\/\0]/.test(name);

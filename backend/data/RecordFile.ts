// One record file with its companions: the copy of its last content, damaged content, and what another instance wrote.
import { open, rename, rm, stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { withLock } from '#backend/files/fileLock.ts';
import { fileStamp, type PreparedFile, prepareFile, temporaryName } from '#backend/files/fileWriter.ts';
import { keepAside, keepBytes } from '#backend/files/keptBytes.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import type { DataNotice } from '#bridge/data.ts';
import { contentVersion, decodeText } from '#bridge/fileText.ts';
import type { Backup } from './backups.ts';
import { keepConflict, TEN_AN_HOUR } from './conflictCopies.ts';
import { notice } from './notices.ts';
import { isJson, readJsonFile } from './recordText.ts';

export interface RecordRead {
  /** Null for no file, or a damaged one that nothing could repair. */
  content: string | null;
  recovered?: DataNotice;
}

export interface RecordWritten {
  /** The copy of what another instance had written meanwhile. */
  conflict?: string;
}

/** New content that waits to take the file's place. */
interface PreparedRecord extends PreparedFile {
  content: Promise<string>;
}

const BAK = '.bak';

interface Version {
  /** Empty for a file that is not there. */
  stamp: string;
  /** The digest by which the same bytes are known, whenever and by whomever they were written. */
  content: Promise<string>;
  /** False for damaged content: it is kept before anything replaces it. */
  whole: boolean;
  conflict?: string;
}

interface Found extends Version {
  text: string | null;
}

const NONE: Version = { stamp: '', content: Promise.resolve(''), whole: true };

type Copies = AsyncIterable<Backup> | Iterable<Backup>;

/** Its callers see to it that only one of its methods runs at a time. */
export class RecordFile {
  readonly path: string;
  readonly #now: () => Date;
  readonly #thinning: typeof TEN_AN_HOUR;
  /** What this instance has read or written last. */
  #known: Version | undefined;
  /** What was read before anybody had asked. */
  #ahead: Found | undefined;
  /** The next write has to keep a copy of what is stored. */
  #aside = false;

  constructor(file: string, now: () => Date, thinning = TEN_AN_HOUR) {
    this.path = file;
    this.#now = now;
    this.#thinning = thinning;
  }

  /** The first `read` need not wait for a large file, if that is still the same then. */
  async readAhead(): Promise<void> {
    if (!this.#known) this.#ahead = await this.#look();
  }

  /** Repairs a damaged or missing file. The backups are those of this file, the newest first. */
  async read(backups: () => Copies): Promise<RecordRead> {
    const { text, ...live } = (await this.#takeAhead()) ?? (await this.#look(await this.#unchanged()));
    this.#known = live;
    if (text !== null && live.whole) return { content: text };
    const file = path.basename(this.path);
    const copy = await this.#newestCopy(backups());
    if (copy === null)
      return { content: null, recovered: text === null ? undefined : notice('brokenNoBackup', { file }) };
    const { text: content, source } = copy;
    try {
      if (!(await this.#replace(await this.prepare(content), true))) return this.read(backups);
    } catch {
      // the next save does it, or fails and says so
    }
    return { content, recovered: notice(text === null ? 'recoveredMissing' : 'recoveredBroken', { file, source }) };
  }

  async prepare(text: string): Promise<PreparedRecord> {
    const bytes = new TextEncoder().encode(text);
    const content = contentVersion(bytes);
    return { ...(await prepareFile(this.path, (temporary) => writeFile(temporary, bytes))), content };
  }

  /** The bytes of another file, without more space where the disk knows second names. */
  async prepareCopy(from: string): Promise<PreparedRecord> {
    const content = contentVersion((await readWhole(from)).bytes);
    return { ...(await prepareFile(this.path, (temporary) => keepBytes(from, temporary))), content };
  }

  /** Puts prepared content in the file's place. Sound old content becomes the ".bak" copy, damaged one is kept apart. */
  async replace(next: PreparedRecord): Promise<RecordWritten> {
    return (await this.#replace(next)) ?? {};
  }

  /** Null when a repair was to replace a damaged or missing file, and another instance has written it meanwhile. */
  async #replace(next: PreparedRecord, repairs = false): Promise<RecordWritten | null> {
    const bak = temporaryName(`${this.path}${BAK}`);
    try {
      return await withLock(this.path, async (lock) => {
        let conflict: string | undefined;
        do {
          await rm(bak, { force: true });
          if (repairs && !(await this.#unchanged())) {
            await next.discard();
            return null;
          }
          const live = await this.#current(next);
          conflict = live.conflict ?? conflict;
          if (live.stamp === '') continue;
          if (live.whole && !this.#aside)
            await keepBytes(this.path, bak).catch(() => {}); // better none than no save
          else if (!live.conflict) await keepAside(this.path, 'bozuk', this.#now());
        } while (!(await this.#unchanged()) || !(await lock.replace(next)));
        this.#known = { stamp: next.stamp, content: next.content, whole: true };
        this.#aside = false;
        await rename(bak, `${this.path}${BAK}`).catch(() => {}); // the save is done all the same
        return { conflict };
      });
    } catch (error) {
      await next.discard();
      throw error;
    } finally {
      await rm(bak, { force: true }).catch(() => {}); // the save is done, or its failure is the one to tell
    }
  }

  /** The page could not use or read what is stored: a copy of it stays when the next write replaces it. */
  async setAside(): Promise<void> {
    this.#aside = true;
  }

  /** Whether there is a file, and it isn't damaged. */
  async isSound(): Promise<boolean> {
    const { stamp, whole } = (await this.#unchanged()) ?? (await this.#look());
    return stamp !== '' && whole;
  }

  /** The file as it is now. When another instance has changed it since this one knew it, that version gets a copy. */
  async #current(next: PreparedRecord): Promise<Version> {
    for (;;) {
      const unchanged = await this.#unchanged();
      if (unchanged) return unchanged;
      const known = this.#known;
      const { text, ...live } = await this.#look();
      const isOther = ![await known?.content, await next.content].includes(await live.content);
      live.conflict =
        known && text !== null && isOther
          ? await keepConflict(this.path, this.#now(), this.#thinning)
          : known?.conflict; // of a save that failed: nobody was told
      this.#known = live;
    }
  }

  /** What is known, when the file still is that version: then it need not be parsed again. */
  async #unchanged(): Promise<Version | undefined> {
    return this.#ifUnchanged(this.#known);
  }

  async #takeAhead(): Promise<Found | undefined> {
    const ahead = this.#ahead;
    this.#ahead = undefined;
    return ahead && this.#ifUnchanged(ahead);
  }

  async #ifUnchanged<Of extends Version>(version: Of | undefined): Promise<Of | undefined> {
    const found = await ifThere(stat(this.path, { bigint: true }));
    return version?.stamp === (found ? fileStamp(found) : '') ? version : undefined;
  }

  async #look(known?: Version): Promise<Found> {
    const found = await ifThere(readWhole(this.path));
    if (found === null) return { text: null, ...NONE };
    const { stamp, bytes } = found;
    const text = decodeText(bytes);
    const whole = (known?.whole && known.stamp === stamp) || isJson(text);
    return { text, stamp, whole, content: contentVersion(bytes) };
  }

  /** The ".bak" copy or the newest sound backup, whichever holds the later content. */
  async #newestCopy(backups: Copies): Promise<RecordCopy | null> {
    const bak = await readCopy(`${this.path}${BAK}`, BAK);
    for await (const { path: file, stamp, takenAt } of backups) {
      const backup = await readCopy(file, `yedek ${stamp}`);
      // A copy's time is rounded, and a wrong clock may have written it.
      if (backup) return bak && bak.mtimeMs + 1 >= Math.min(backup.mtimeMs, takenAt) ? bak : backup;
    }
    return bak;
  }
}

interface RecordCopy {
  text: string;
  source: string;
  mtimeMs: number;
}

/** The stamp belongs to the bytes, also when the file is just being replaced. */
async function readWhole(file: string) {
  await using handle = await open(file);
  const stamp = fileStamp(await handle.stat({ bigint: true }));
  return { stamp, bytes: await handle.readFile() };
}

async function readCopy(file: string, source: string): Promise<RecordCopy | null> {
  const text = await readJsonFile(file);
  return text === null ? null : { text, source, mtimeMs: (await stat(file)).mtimeMs };
}

// Decides what is lost: a version that was reported as saved, that somebody who had not read it has replaced, and of which
// no copy was ever made. Copies that were thinned out since count as made.
import path from 'node:path';
import { readText } from '#backend/files/textFile.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';

export interface Version {
  /** The record file or drawing that it belongs to. */
  readonly work: string;
  readonly number: number;
  readonly text: string;
  /** What its author had read or saved last: when nobody came between, this takes the place of that. */
  over: Version | null;
  /** When somebody was told that it is saved, or has found it. */
  savedAt: number;
  /** When somebody who knew it was told that a newer one has taken its place. */
  replacedAt: number;
  copied: boolean;
}

const NEVER = Number.POSITIVE_INFINITY;
const REMEMBERED = 40; // lines

export class Judge {
  readonly #versions = new Map<string, Version>();
  readonly #read = new Set<Version>();
  /** Odd content that the harness itself has put somewhere. */
  readonly #odd = new Set<string>();
  readonly #history: { work: string; event: string }[] = [];
  readonly #tell: (fault: string) => void;

  constructor(tell: (fault: string) => void) {
    this.#tell = tell;
  }

  /** What happened to this work, or to all. It is told beside a fault, so that the cause can be found. */
  note(event: string, work = ''): void {
    this.#history.push({ work, event: `${performance.now().toFixed(0)} ${event}` });
  }

  fault(what: string, work = ''): void {
    const before = this.#history.filter((other) => work === '' || ['', work].includes(other.work)).slice(-REMEMBERED);
    this.#tell([what, ...before.map(({ event }) => event)].join('\n    '));
  }

  version(work: string, over: Version | null, size: number): Version {
    const number = this.#versions.size + 1;
    const text = JSON.stringify({ work, number, fill: 'ğ'.repeat(size / 2) });
    const version = { work, number, text, over, savedAt: NEVER, replacedAt: NEVER, copied: false };
    this.#versions.set(text, version);
    return version;
  }

  /** Somebody was told that it is saved. With a conflict it has replaced something else than its author knew. */
  saved(version: Version, conflict: boolean): void {
    version.savedAt = performance.now();
    if (version.over && !conflict) version.over.replacedAt = Math.min(version.over.replacedAt, version.savedAt);
  }

  /** From now on it may be there again, or not: a backup is restored. */
  mayReturn(version: Version): void {
    Object.assign(version, { over: null, savedAt: NEVER, replacedAt: NEVER });
    this.#read.delete(version);
  }

  /** Its file was damaged on purpose. */
  forgive(version: Version): void {
    version.copied = true;
  }

  /** The harness has put this there itself: whoever reads it has read no version. */
  putOdd(work: string, text: string): void {
    this.#odd.add(`${work} ${text}`);
  }

  /** What somebody has read who has asked at that time. */
  read(work: string, text: string | null, asked: number): Version | null {
    if (this.#odd.has(`${work} ${text}`)) return null;
    const version = this.#versions.get(text ?? '');
    const all = [...this.#versions.values()];
    if (text === null && all.some((other) => other.work === work && other.savedAt < asked))
      this.fault(`${work} is gone`, work);
    if (text !== null && version?.work !== work) this.fault(`${work} holds what nobody has saved there`, work);
    if (version && version.replacedAt < asked) this.fault(`${work} is ${version.number} again`, work);
    if (version) this.#read.add(version);
    return version ?? null;
  }

  /** Looks for every version that has to be there. Nothing may be written meanwhile. */
  async check(folder: string): Promise<void> {
    const there = new Set<Version>();
    for (const rel of await listFiles(folder)) {
      const version = rel.endsWith('.tmp') ? undefined : this.#versions.get(await readText(path.join(folder, rel)));
      if (!version) continue;
      there.add(version);
      version.copied ||= /\.(cakisma|bozuk)-|Yedekler/.test(rel);
    }
    // Of some their authors were never told: they were killed.
    for (const version of new Set([...there, ...this.#read])) if (version.savedAt === NEVER) this.saved(version, false);
    for (const version of this.#versions.values()) {
      if (version.savedAt === NEVER || version.replacedAt < NEVER || version.copied || there.has(version)) continue;
      this.fault(`${version.work} ${version.number} is lost`, version.work);
      version.copied = true; // told once
    }
  }

  /** The newest version that one of the files holds. */
  async newest(files: string[]): Promise<Version | null> {
    const texts = await Promise.all(files.map((file) => readText(file).catch(() => '')));
    const found = texts.map((text) => this.#versions.get(text)).filter((version) => version !== undefined);
    return found.sort((a, b) => b.number - a.number)[0] ?? null;
  }
}

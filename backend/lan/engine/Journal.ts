// Every change that was ever made, in files of some thousand lines. What stands here is saved.
import { mkdir, readdir } from 'node:fs/promises';
import path from 'node:path';
import { LineFile, readLines } from '#backend/files/lineFile.ts';
import { exists } from '#backend/files/missingFile.ts';
import { isRecord } from '#model/read.ts';
import { migrateData, migrateRk } from '#model/sync/migrate.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { JsonBytes } from '../protocol/JsonBytes.ts';
import type { JournalEntry } from './Engine.ts';
import { KNOWN_IDS, OpIndex } from './OpIndex.ts';

export interface JournalSizes {
  /** Lines in a file. */
  segmentSize: number;
  /** Number of the newest changes that are kept in memory: others can follow from there. */
  tailSize: number;
  /**
   * The size of a file, and of what is kept in memory, in bytes: where records are large, both would be full long
   * before.
   */
  bytes?: number;
}

const MOST_BYTES = 128 * 1024 * 1024;

export class Journal {
  readonly opIndex = new OpIndex();
  readonly #folder: string;
  readonly #sizes: JournalSizes;
  readonly #most: number;
  /** The newest changes without a gap. */
  #tail: JournalEntry[] = [];
  #segment: LineFile | undefined;
  #lines = 0;
  /** The size of the present file. */
  #bytes = 0;
  /** What each write has added to the tail: the number of its last change, and its bytes. */
  #writes: { last: number; bytes: number }[] = [];
  #weight = 0;
  /** The files with older changes, of which only the ids are read, and not before the records are there. */
  #older: readonly string[] = [];
  #ready: Promise<void> | undefined;

  constructor(folder: string, sizes: JournalSizes) {
    this.#folder = path.join(folder, 'gunluk');
    this.#sizes = sizes;
    this.#most = sizes.bytes ?? MOST_BYTES;
  }

  /** Answers what was changed after the given number, oldest first. */
  async open(after: number): Promise<JournalEntry[]> {
    await mkdir(this.#folder, { recursive: true });
    const names = (await readdir(this.#folder)).filter((name) => /^degisiklik-\d+\.jsonl$/.test(name)).sort();
    const files = names.map((name) => path.join(this.#folder, name));
    const last = files.at(-1);
    if (last) this.#segment = await LineFile.open(last);

    let entries: JournalEntry[] = [];
    let bytes = 0;
    const isEnough = () => entries.length >= this.#sizes.tailSize || bytes >= this.#most;
    while (files.length > 0 && !((entries[0]?.seq ?? 0) <= after + 1 && isEnough())) {
      const file = files.pop() ?? '';
      const lines = await readLines(file);
      for (const line of lines) bytes += line.length;
      if (file === last) [this.#lines, this.#bytes] = [lines.length, bytes];
      entries = [...lines.map(entryOf).filter((entry) => entry !== undefined), ...entries];
    }
    for (const entry of entries) {
      this.#remember(entry);
      if (entry.opId !== undefined) this.opIndex.add(entry.opId, entry.rk);
    }
    this.#writes = entries.map(({ seq }) => ({ last: seq, bytes: bytes / entries.length })); // about as large as each other
    this.#weight = bytes;
    // A journal that ends before the records do has lost its end.
    if ((this.#tail.at(-1)?.seq ?? 0) < after) this.#tail = [];
    if (this.#weight > this.#most) this.#lighten();
    this.#older = files;
    this.ready().catch(() => {}); // who waits for it hears of it
    return entries.filter(({ seq }) => seq > after);
  }

  /** The entries are on the disk when this answers. Otherwise it fails, and none of them is. */
  async append(entries: readonly JournalEntry[]): Promise<void> {
    const [first] = entries;
    if (!first) return;
    const json = new JsonBytes();
    for (const entry of entries) writeLine(json, entry);
    const lines = json.take();
    const isFull = this.#lines + entries.length > this.#sizes.segmentSize || this.#bytes + lines.length > this.#most;
    if (!this.#segment || (this.#lines > 0 && isFull)) {
      const name = `degisiklik-${String(first.seq).padStart(10, '0')}.jsonl`;
      const next = await LineFile.open(path.join(this.#folder, name));
      await this.#segment?.close();
      this.#segment = next;
      this.#lines = 0;
      this.#bytes = 0;
    }
    await this.#segment.append(lines);
    this.#lines += entries.length;
    this.#bytes += lines.length;
    for (const entry of entries) this.#remember(entry);
    this.#writes.push({ last: entries.at(-1)?.seq ?? 0, bytes: lines.length });
    this.#weight += lines.length;
    if (this.#weight > this.#most) this.#lighten();
  }

  /** The newest write stays, however large it is. */
  #lighten(): void {
    let gone = 0;
    let last = 0;
    for (const write of this.#writes.slice(0, -1)) {
      if (this.#weight <= this.#most / 2) break;
      this.#weight -= write.bytes;
      last = write.last;
      gone++;
    }
    this.#writes = this.#writes.slice(gone);
    this.#tail = [...this.since(last)];
  }

  /** Somebody may have removed the folder under us: then what comes next needs a new file. */
  async checkFile(): Promise<void> {
    if (!this.#segment || (await exists(this.#segment.path))) return;
    await this.close();
  }

  async close(): Promise<void> {
    const segment = this.#segment;
    this.#segment = undefined;
    await segment?.close();
  }

  /** The number of the change before the oldest one in memory; `last` is that of the newest. */
  tailStart(last: number): number {
    return (this.#tail[0]?.seq ?? last + 1) - 1;
  }

  /** What came after the change of this number, oldest first. It has to reach back so far. */
  since(seq: number): readonly JournalEntry[] {
    const [first] = this.#tail;
    return first ? this.#tail.slice(Math.max(0, seq + 1 - first.seq)) : [];
  }

  /** What is still in memory of the record's changes, oldest first. */
  historyOf(rk: string): JournalEntry[] {
    return this.#tail.filter((entry) => entry.rk === rk);
  }

  #remember(entry: JournalEntry): void {
    if (this.#tail.length > 0 && this.#tail.at(-1)?.seq !== entry.seq - 1) this.#tail = [];
    this.#tail.push(entry);
    if (this.#tail.length > 2 * this.#sizes.tailSize) this.#tail = this.#tail.slice(-this.#sizes.tailSize);
  }

  /** Done when it is known which changes were taken before. The next call tries a failure again. */
  ready(): Promise<void> {
    this.#ready ??= this.#readIds().catch((error) => {
      this.#ready = undefined;
      throw error;
    });
    return this.#ready;
  }

  async #readIds(): Promise<void> {
    const ids: [string, string][][] = [];
    let count = this.opIndex.size;
    for (const file of this.#older.toReversed()) {
      if (count >= KNOWN_IDS) break;
      const found = (await readLines(file)).map(idOf).filter((id) => id !== undefined);
      ids.unshift(found);
      count += found.length;
    }
    this.opIndex.addOlder(ids.flat());
  }
}

/** The members in the order of the file. Ids and times need no escapes. */
function writeLine(lines: JsonBytes, { seq, at, opId, rk, rev, d, by, chg, note }: JournalEntry): void {
  const id = opId === undefined ? '' : `"opId":"${opId}",`;
  lines.text(
    `{"seq":${seq},"at":"${at}",${id}"rk":${JSON.stringify(rk)},"rev":${rev},${d ? '"d":' : '"deleted":true'}`,
  );
  if (d) lines.record(d);
  lines.text(`,${JSON.stringify({ by, chg, note }).slice(1)}\n`);
}

/** Undefined for a damaged line. */
function entryOf(line: string): JournalEntry | undefined {
  try {
    const entry: unknown = JSON.parse(line);
    if (!isRecord(entry) || typeof entry.rk !== 'string' || typeof entry.seq !== 'number') return undefined;
    const rk = migrateRk(entry.rk);
    return { ...entry, rk, ...(isRecord(entry.d) && { d: migrateData(collOf(rk), entry.d) }) } as JournalEntry;
  } catch {
    return undefined;
  }
}

/** The id of a change and the key of its record: both stand at the start of the line. */
function idOf(line: string): [string, string] | undefined {
  const [, opId, rk] = /^\{"seq":\d+,"at":"[^"]*","opId":"([\w-]+)","rk":("(?:[^"\\]|\\.)*")/.exec(line) ?? [];
  return opId && rk ? [opId, migrateRk(JSON.parse(rk))] : undefined;
}

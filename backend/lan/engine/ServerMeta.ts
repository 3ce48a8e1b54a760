// What the server knows of itself.
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import { writeSettings } from '#backend/files/settingsFile.ts';
import { isFiniteNumber, isRecord, textOf } from '#model/read.ts';
import { isSyncKind, type SyncKind } from '#model/sync/schema.ts';
import { type DayCopies, META_FILE } from './DayCopies.ts';

/** What a record file was when the server wrote it last. */
export interface WrittenFile {
  /** SHA-256 of its text. Empty: it has to be written again. */
  hash: string;
  seq: number;
  /** That of the text which was about to take its place, until all is done. */
  next?: string;
}

export class ServerMeta {
  readonly serverId: string;
  readonly name: string;
  readonly createdAt: string;
  /** The highest number given by each counter. */
  readonly alloc: Map<string, number>;
  readonly materialized: Map<SyncKind, WrittenFile>;
  readonly #file: string;

  private constructor(file: string, stored: Record<string, unknown>, name: string | undefined, now: string) {
    this.#file = file;
    this.serverId = textOf(stored.serverId) || randomUUID();
    this.name = name || textOf(stored.name) || 'Trivane';
    this.createdAt = textOf(stored.createdAt) || now;
    this.alloc = new Map(
      entriesOf(stored.alloc).filter((entry): entry is [string, number] => isFiniteNumber(entry[1])),
    );
    this.materialized = new Map(
      entriesOf(stored.materialized).flatMap(([kind, written]) =>
        isSyncKind(kind) && isRecord(written) ? [[kind, written as unknown as WrittenFile]] : [],
      ),
    );
  }

  static async open(folder: string, copies: DayCopies, name: string | undefined, now: string): Promise<ServerMeta> {
    const meta = new ServerMeta(path.join(folder, META_FILE), await copies.read(META_FILE), name, now);
    await meta.save();
    return meta;
  }

  save(): Promise<void> {
    const { serverId, name, createdAt, alloc, materialized } = this;
    const [counters, files] = [Object.fromEntries(alloc), Object.fromEntries(materialized)];
    return writeSettings(this.#file, { serverId, name, createdAt, alloc: counters, materialized: files }, 1);
  }
}

const entriesOf = (value: unknown): [string, unknown][] => (isRecord(value) ? Object.entries(value) : []);

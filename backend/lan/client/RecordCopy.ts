// The client's copy of the server's records: all that its user may see.
import path from 'node:path';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { readSettings } from '#backend/files/settingsFile.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { record, text } from '#model/record.ts';
import { textOf } from '#model/sync/documentText.ts';
import { migrateData, migrateRk } from '#model/sync/migrate.ts';
import { moduleOfColl } from '#model/sync/modules.ts';
import { collOf, kindOfRk } from '#model/sync/recordKeys.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import { Pauses } from '../engine/Pauses.ts';
import { unhurried } from '../engine/unhurried.ts';
import type { Snapshot } from '../protocol/ops.ts';
import type { Known, Signer } from './edits.ts';

/** From a change to the file, in ms; longer when it takes long to write. */
const DELAY = 1000;

const readUser = record({ userId: text, username: text, name: text });

export class RecordCopy {
  /** The server's number of the last change that is in here; 0 before the first records have come. */
  seq = 0;
  serverId: string | null = null;
  /** The modules that it covers, in a fixed order. */
  modules = '';
  /** Who works with it, or was the last to do so. */
  user: Signer | undefined;
  readonly #file: string | undefined;
  #records = new Map<string, Known>();
  /** What has gone, with its last revision: an older change that comes late must not bring it back. */
  readonly #deleted = new Map<string, Known>();
  readonly #pauses = new Pauses<'file'>(DELAY, () =>
    this.#write().catch((error) => console.error('[lan] önbellek', error)),
  );

  /** Without a folder it lives in memory only. */
  constructor(folder: string | undefined) {
    this.#file = folder && path.join(folder, 'kayitlar.json');
  }

  async load(): Promise<void> {
    if (!this.#file) return;
    const { values } = await readSettings(this.#file);
    this.serverId = typeof values.serverId === 'string' ? values.serverId : null;
    this.seq = isFiniteNumber(values.seq) ? values.seq : 0;
    this.modules = typeof values.modules === 'string' ? values.modules : '';
    this.user = isRecord(values.user) ? readUser(values.user) : undefined;
    for (const [stored, record] of Object.entries(isRecord(values.recs) ? values.recs : {})) {
      if (!isRecord(record) || !isRecord(record.d) || !isFiniteNumber(record.rev)) continue;
      const rk = migrateRk(stored);
      this.#records.set(rk, { d: migrateData(collOf(rk), record.d), rev: record.rev });
    }
  }

  saveSoon(): void {
    if (this.#file) this.#pauses.soon('file');
  }

  /** What has changed is on the disk when this answers. */
  save(): Promise<void> {
    return this.#pauses.flush();
  }

  async #write(): Promise<void> {
    const { serverId, seq, modules, user } = this;
    const recs = Object.fromEntries(this.#records);
    const spec = { coll: '', children: { recs: { mode: 'map', spec: WRAPPED } } } as const;
    await writeAtomic(this.#file ?? '', await unhurried(textOf({ serverId, seq, modules, user, recs }, spec)));
  }

  /** Whether its user may view the record. */
  covers(rk: string): boolean {
    return this.modules.split(' ').includes(moduleOfColl(collOf(rk)));
  }

  get isEmpty(): boolean {
    return this.seq === 0 || this.#records.size === 0;
  }

  get(rk: string): Known | undefined {
    return this.#records.get(rk);
  }

  deleted(rk: string): Known | undefined {
    return this.#records.has(rk) ? undefined : this.#deleted.get(rk);
  }

  setOf(kind: SyncKind): RecordSet {
    const set: RecordSet = new Map();
    for (const [rk, { d }] of this.#records) if (kindOfRk(rk) === kind) set.set(rk, d);
    return set;
  }

  /** False for what is no news. */
  take({ rk, d, rev, deleted }: WireRecord): boolean {
    const known = this.#records.get(rk) ?? this.#deleted.get(rk);
    if (known && rev <= known.rev) return false;
    if (deleted) {
      this.#records.delete(rk);
      this.#deleted.set(rk, { d, rev });
    } else {
      this.#deleted.delete(rk);
      // What it holds already stays the very same.
      this.#records.set(rk, { d: known && deepEqual(known.d, d) ? known.d : d, rev });
    }
    this.saveSoon();
    return true;
  }

  /** Takes the place of all. Answers the keys of what is different now. */
  replace({ seq, serverId, records }: Snapshot, modules: string): string[] {
    const before = this.#records;
    this.#records = new Map();
    const changed: string[] = [];
    for (const { rk, d, rev } of records) {
      const known = before.get(rk)?.d;
      const isSame = known !== undefined && deepEqual(known, d);
      this.#records.set(rk, { d: isSame ? known : d, rev });
      this.#deleted.delete(rk);
      if (!isSame) changed.push(rk);
    }
    for (const rk of before.keys()) if (!this.#records.has(rk)) changed.push(rk);
    Object.assign(this, { seq, serverId, modules });
    this.saveSoon();
    return changed;
  }
}

const WRAPPED = { coll: '', children: { d: { mode: 'one', spec: { coll: '' } } } } as const;

// The server's records: put together from their parts, and opened from the folder in which they lie.
import type { Readable } from 'node:stream';
import type { DataStore } from '#backend/data/DataStore.ts';
import { LAN_ACCOUNTS } from '#backend/data/rootNames.ts';
import {
  type CounterRequest,
  type LockAction,
  type LockAnswer,
  type PresenceEntry,
  SERVER_IN_DEMO,
  type SoftLock,
} from '#bridge/lan.ts';
import type { AuditItem, LanRole } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import { isSyncKind, SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import { Auth } from '../accounts/Auth.ts';
import type { ChangesPage, OpResult, Snapshot } from '../protocol/ops.ts';
import { MIN_PROTO, PROTO, type ServerHello } from '../protocol/protocol.ts';
import { Attachments } from './Attachments.ts';
import { type AuditFilter, AuditLog } from './AuditLog.ts';
import type { Changes } from './Changes.ts';
import type { Engine, EngineEvent, JournalEntry, OpContext, SyncActor } from './Engine.ts';
import { Intake } from './Intake.ts';
import { Ledger } from './Ledger.ts';
import { Numbering } from './Numbering.ts';
import { canView } from './OpBatch.ts';
import { Presence } from './Presence.ts';
import { RecordFiles } from './RecordFiles.ts';
import { wireOf } from './Records.ts';

/**
 * The defaults are not set here but where the options are taken apart: open() has Date.now for the
 * clock and 5000 for segmentSize, tailSize and snapshotDelay, the constructor has 800 for
 * materializeDelay and no local fields.
 */
export interface EngineOptions {
  /** The server's own folder. */
  dir: string;
  store: Pick<DataStore, 'file' | 'read' | 'write' | 'attachDir' | 'backups'>;
  /** The server's name for others. */
  name?: string;
  appVersion: string;
  /** What the client of this computer chose for itself, such as the open project. */
  localFields?: (kind: SyncKind) => Stored;
  /** In ms. */
  now?: () => number;
  /** Lines in a file of the journal. */
  segmentSize?: number;
  /** Number of changes in memory. */
  tailSize?: number;
  /** From a change to the record file, in ms. */
  materializeDelay?: number;
  /** From a change to the file of all records, in ms. */
  snapshotDelay?: number;
}

/**
 * Joins the parts and passes most calls straight on to them. Changes go through the intake, which
 * reports back to #tellOf() what it has written; reads that need a number and records which fit
 * together go through the commits of the ledger.
 */
export class SyncEngine implements Engine {
  paused = false;
  readonly auth: Auth;
  readonly #options: EngineOptions;
  readonly #ledger: Ledger;
  readonly #numbering: Numbering;
  readonly #intake: Intake;
  readonly #files: RecordFiles;
  readonly #attachments: Attachments;
  readonly #presence: Presence;
  readonly #audit: AuditLog;
  readonly #listeners = new Set<(event: EngineEvent) => void>();
  #closed = false;

  /**
   * The order counts: the ledger has to be open before the engine can be built on its records, and
   * accounts and record files are read before anybody gets the engine.
   */
  static async open(options: EngineOptions): Promise<SyncEngine> {
    const { dir, name, store, now = Date.now, segmentSize = 5000, tailSize = 5000, snapshotDelay = 5000 } = options;
    const copiesDaily = store.backups !== null;
    const ledger = await Ledger.open({ dir, name, now, segmentSize, tailSize, snapshotDelay, copiesDaily });
    try {
      const engine = new SyncEngine(options, now, ledger);
      await engine.auth.load(() => ledger.copies.newest(LAN_ACCOUNTS));
      // At the start the second argument depends on whether the ledger is whole;
      // reconcileFromDisk() passes true.
      await engine.#files.reconcile(SYNC_KINDS, ledger.isWhole);
      return engine;
    } catch (error) {
      // The caller gets no engine that he could close, so the journal would stay open after a
      // failed start.
      await ledger.journal.close();
      throw error;
    }
  }

  private constructor(options: EngineOptions, now: () => number, ledger: Ledger) {
    const { dir, store, localFields = () => ({}), materializeDelay = 800 } = options;
    const { records, commits, meta } = ledger;
    this.#options = options;
    this.#ledger = ledger;
    this.#audit = new AuditLog(dir, now);
    const audit = (type: string, detail: object) => this.#audit.add(type, detail);
    this.auth = new Auth(dir, audit, now);
    // The members of the query are spread last and lie beside type and why in the event.
    this.auth.onRevoke = (query, why) => this.#emit({ type: 'revoke', why, ...query });
    // New rights change no record. Listeners get an ordinary seq event with the number as it is,
    // no kinds, and an empty deviceId, so that it counts as nobody's own change.
    this.auth.onRights = () => this.#emit({ type: 'seq', seq: this.currentSeq, kinds: [], deviceId: '' });
    this.#numbering = new Numbering(records, meta.alloc, now);
    this.#attachments = new Attachments(dir, store.attachDir, records, now);
    this.#presence = new Presence((event) => this.#emit(event), audit, now);
    // Intake and record files need each other. The intake is built while #files is still unset,
    // which works because #tellOf() looks it up when something has been written, not now.
    this.#intake = new Intake({
      ...{ dir, ledger, now, numbering: this.#numbering, attachments: this.#attachments, audit: this.#audit },
      checkOpen: () => this.#checkOpen(),
      written: (changes) => this.#tellOf(changes),
    });
    this.#files = new RecordFiles({
      ...{ folder: dir, store, records, commits, meta, localFields, delay: materializeDelay },
      take: (...changes) => this.#intake.takeFromFile(...changes),
    });
  }

  /**
   * Follows a written batch: the record files of the kinds it touched and the file of all records
   * are put on the schedule, then the listeners hear of it.
   */
  #tellOf({ entries, kinds, by }: Changes): void {
    for (const kind of kinds) if (isSyncKind(kind)) this.#files.scheduleMaterialize(kind);
    this.#ledger.snapshotSoon();
    // The number is that of the last entry, or 0 if the batch has none.
    this.#emit({ type: 'seq', seq: entries.at(-1)?.seq ?? 0, kinds: [...kinds], deviceId: by.deviceId });
  }

  get serverId(): string {
    return this.#ledger.meta.serverId;
  }

  get currentSeq(): number {
    return this.#ledger.commits.seq;
  }

  hello(): ServerHello {
    const { serverId, name } = this.#ledger.meta;
    const { requireApproval } = this.auth.settings;
    const greeting = {
      proto: PROTO,
      minProto: MIN_PROTO,
      app: this.#options.appVersion,
      serverId,
      name,
      requireApproval,
    };
    // While the server is not paused the member demo is left out, not set to false.
    return this.paused ? { ...greeting, demo: true } : greeting;
  }

  /**
   * Number and records are taken inside one read of the commits, so that they belong to the same
   * state. Deleted records are left out, and so are those which the role may not view.
   */
  snapshot(role: LanRole): Promise<Snapshot> {
    return this.#ledger.commits.read(() => {
      const records: WireRecord[] = [];
      for (const [rk, record] of this.#ledger.records.entries())
        if (!record.del && canView(role, rk)) records.push(wireOf(rk, record));
      return { seq: this.#ledger.records.seq, serverId: this.serverId, records };
    });
  }

  /**
   * Gives undefined if the journal in memory does not reach back to since, or if since lies ahead
   * of the server; the caller then needs a snapshot. Equal to the current number it gives an empty
   * page.
   */
  changes(since: number, role: LanRole, limit = 1000): Promise<ChangesPage | undefined> {
    return this.#ledger.commits.read(() => {
      const { seq } = this.#ledger.records;
      // Written as a negation so that NaN is turned away too: both comparisons are false for it.
      if (!(since >= this.#ledger.journal.tailStart(seq) && since <= seq)) return undefined;
      const entries: WireRecord[] = [];
      for (const entry of this.#ledger.journal.since(since)) {
        // The page ends just before the entry that no longer fits. With a limit of 2 and the
        // visible entries 11, 12 and 13 it carries seq 12, and the next call with 12 begins at 13.
        if (entries.length >= limit) return { seq: entry.seq - 1, entries, more: true };
        if (canView(role, entry.rk)) entries.push(this.#wireOf(entry));
      }
      // The number also covers entries that the role may not view; otherwise its client would ask
      // for them again and again.
      return { seq, entries, more: false };
    });
  }

  #wireOf({ rk, d, rev, seq, at, by, deleted }: JournalEntry): WireRecord {
    if (!deleted) return { rk, d: d ?? {}, rev, seq, at, by };
    // For a deletion the data comes from the record still kept under this key, or is empty if
    // there is none.
    return { rk, d: this.#ledger.records.get(rk)?.d ?? {}, rev, seq, at, by, deleted };
  }

  async applyOps(ops: unknown[], context: OpContext): Promise<OpResult[]> {
    // Checked before the intake sees anything. Whether the engine is closed is checked by the
    // intake itself, through checkOpen.
    if (this.paused) throw Object.assign(new Error(SERVER_IN_DEMO), { code: 'DEMO' });
    return this.#intake.apply(ops, context);
  }

  history(rk: string): JournalEntry[] {
    return this.#ledger.journal.historyOf(rk);
  }

  async alloc(counter: CounterRequest, { user, deviceId }: SyncActor): Promise<string> {
    this.#checkOpen();
    const value = this.#numbering.give(counter);
    // The counters are saved before the number leaves the server. If saving fails the caller gets
    // no number, so none is in use that a restart would not know of.
    await this.#ledger.meta.save();
    this.#audit.add('alloc', { counter, value, user, deviceId });
    return value;
  }

  blobPath(sha256: string): Promise<string | undefined> {
    return this.#attachments.blobPath(sha256);
  }

  putBlob(sha256: string, content: Readable): Promise<void> {
    return this.#attachments.putBlob(sha256, content);
  }

  /**
   * Makes records for files that have none, and returns how many. Without such files no batch is
   * written, so a second call in a row gives 0.
   */
  async registerExistingAttachments(): Promise<number> {
    const { ops, contents } = await this.#attachments.unknown();
    if (ops.length > 0) await this.#intake.applyOwn('İlk içe aktarma', ops, contents);
    if (this.#ledger.isWhole) await this.#attachments.removeUnnamed(); // else a record that is lost may name them
    return ops.length;
  }

  setPresence(actor: SyncActor, rk: string | null): void {
    this.#presence.set(actor, rk);
  }

  presenceList(): PresenceEntry[] {
    return this.#presence.list();
  }

  dropPresence(deviceId: string): void {
    this.#presence.drop(deviceId);
  }

  softLock(actor: SyncActor, rk: string, action: LockAction): LockAnswer {
    return this.#presence.lock(actor, rk, action);
  }

  lockList(): SoftLock[] {
    return this.#presence.lockList();
  }

  dropLocks(deviceId: string): void {
    this.#presence.dropLocks(deviceId);
  }

  subscribe(listener: (event: EngineEvent) => void): () => void {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  }

  #emit(event: EngineEvent): void {
    // Goes through a copy, so that a listener which subscribes or unsubscribes during the event
    // does not change who hears of this one.
    for (const listener of [...this.#listeners]) {
      try {
        listener(event);
      } catch (error) {
        console.error('[lan] dinleyici', error); // the others hear of it all the same
      }
    }
  }

  auditLog(limit?: number, filter?: AuditFilter): Promise<AuditItem[]> {
    return this.#audit.list(this.#ledger.journal.since(0), limit, filter);
  }

  reconcileFromDisk(kinds: readonly SyncKind[] = SYNC_KINDS, by?: string): Promise<void> {
    return this.#files.reconcile(kinds, true, by);
  }

  holdFiles(): Promise<() => void> {
    return this.#files.hold();
  }

  async flush(): Promise<void> {
    await this.#ledger.commits.read(() => {}); // every batch before this is on the disk
    await this.#files.flush();
    await this.#ledger.flush();
    await this.auth.flush();
    await this.#audit.flush();
  }

  async close(): Promise<void> {
    if (this.#closed) return;
    // Set before the flush, so that alloc() and new batches are refused while the rest is being
    // written. A second call returns at once and does not wait for the first.
    this.#closed = true;
    try {
      await this.flush();
    } finally {
      this.#listeners.clear();
      // The journal is closed even if the flush fails; the error still reaches the caller.
      await this.#ledger.journal.close();
    }
  }

  #checkOpen(): void {
    if (this.#closed) throw new Error('Sunucu kapalı.');
  }
}

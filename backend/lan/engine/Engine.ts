// What the server's records offer: to other installations over the network, to the client of the server computer, and
// to the LAN's manager.
import type { Readable } from 'node:stream';
import type { CounterRequest, LockAction, LockAnswer, PresenceEntry, SoftLock } from '#bridge/lan.ts';
import type { AuditItem, LanRole, SessionQuery } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { Auth } from '../accounts/Auth.ts';
import type { ChangesPage, OpResult, Snapshot } from '../protocol/ops.ts';
import type { ServerHello } from '../protocol/protocol.ts';
import type { Revoked } from '../protocol/SyncTransport.ts';

/** The author of a change, as the journal names them. */
export interface SyncActor {
  deviceId: string;
  userId: string;
  /** The user's name for others. */
  user: string;
}

export interface OpContext {
  actor: SyncActor;
  role: LanRole;
}

export type EngineEvent =
  /** A batch was written. The kinds are those of its records, "ekler" too. None: what users may do has changed. */
  | { type: 'seq'; seq: number; kinds: string[]; deviceId: string }
  | { type: 'presence'; list: PresenceEntry[] }
  | { type: 'locks'; list: SoftLock[] }
  /** The sessions of this device, or of this user, have ended. */
  | ({ type: 'revoke'; why: Revoked } & SessionQuery);

/** One change, as a line of the journal. */
export interface JournalEntry {
  seq: number;
  /** ISO time. */
  at: string;
  /** None for what the server itself has changed. */
  opId?: string | undefined;
  rk: string;
  rev: number;
  /** The new data, or `deleted`. */
  d?: Stored | undefined;
  deleted?: true | undefined;
  by: { deviceId: string; user: string };
  /** Each changed member before and after. Long values are left out. */
  chg: Record<string, [before: unknown, after: unknown]>;
  /** Why the server changed it, or changed it otherwise than asked. */
  note?: string | undefined;
}

export interface Engine {
  readonly auth: Auth;
  readonly serverId: string;
  readonly currentSeq: number;
  /** The computer shows the demo: nobody may work. */
  paused: boolean;
  hello(): ServerHello;

  snapshot(role: LanRole): Promise<Snapshot>;
  /** Undefined when the journal does not reach back so far. */
  changes(since: number, role: LanRole, limit?: number): Promise<ChangesPage | undefined>;
  /** What each change needs is checked here. Fails with the code "DEMO" while paused. */
  applyOps(ops: unknown[], context: OpContext): Promise<OpResult[]>;
  history(rk: string): JournalEntry[];
  /** Whoever asks has checked the right to add. */
  alloc(counter: CounterRequest, actor: SyncActor): Promise<string>;

  /** The file that holds the content. Undefined when there is none. */
  blobPath(sha256: string): Promise<string | undefined>;
  /** Fails with the code "TOO_LARGE", "DISK_FULL" or "BAD_HASH". */
  putBlob(sha256: string, content: Readable): Promise<void>;

  setPresence(actor: SyncActor, rk: string | null): void;
  presenceList(): PresenceEntry[];
  dropPresence(deviceId: string): void;
  softLock(actor: SyncActor, rk: string, action: LockAction): LockAnswer;
  lockList(): SoftLock[];
  dropLocks(deviceId: string): void;

  /** Answers the function that ends it. */
  subscribe(listener: (event: EngineEvent) => void): () => void;

  auditLog(limit?: number, filter?: { user?: string; deviceId?: string; rk?: string }): Promise<AuditItem[]>;
  /**
   * For who puts other record files in place, such as a restored backup: from then on the engine writes none, until the
   * answered function is called. Before that comes `reconcileFromDisk`.
   */
  holdFiles(): Promise<() => void>;
  /** Takes over what has changed in the record files. */
  reconcileFromDisk(kinds?: readonly SyncKind[], by?: string): Promise<void>;
  /** Answers how many attachments it did not know. */
  registerExistingAttachments(): Promise<number>;
  /** Everything is on the disk when this answers. */
  flush(): Promise<void>;
  close(): Promise<void>;
}

// What the client offers to the LAN's manager, and what it tells it.
import type { DataNotice } from '#bridge/data.ts';
import type {
  ClientState,
  ImportCounts,
  LanAnswer,
  PresenceEntry,
  RemoteChange,
  SessionUser,
  SoftLock,
  SyncConflict,
} from '#bridge/lan.ts';
import type { MarkedText, SaveNumber, SaveRefusal, SharedRecords } from '#bridge/records.ts';
import type { Stored } from '#model/read.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { LoginRequest, SyncTransport } from '../protocol/SyncTransport.ts';
import type { PageViews } from './PageViews.ts';

export interface ClientStatus {
  state: ClientState;
  serverId: string | null;
  serverName: string | null;
  me: SessionUser | null;
  seq: number;
  /** Numbers of changes and of conflicts. */
  unsent: number;
  conflicts: number;
  error: string | null;
  readOnly: boolean;
  /** ISO time. */
  lastSync: string | null;
}

export interface ClientOptions {
  transport: SyncTransport;
  /** The copy of the records lies here. The server computer has none: there its folder keeps only what waits. */
  cacheDir: string;
  conflictDir: string;
  attachDir: string;
  appVersion: string;
  deviceName: string;
  /** What the last client gave to a page that goes on while this one starts anew. */
  views?: PageViews;
  now?: () => number;
  /** From losing the connection to "offline", in ms. */
  offlineAfterMs?: number;
  /** Pauses between two attempts, in ms; the last one stays. */
  backoff?: readonly number[];
  /** The page has to load the records of this kind again. */
  onDoc(kind: SyncKind): void;
  onStatus(status: ClientStatus): void;
  onNotice(text: string, error: boolean, until?: DataNotice['until']): void;
  onRemoteBy(kind: SyncKind, users: string[]): void;
  onRemoteChanges(changes: RemoteChange[]): void;
  onPresence(entries: PresenceEntry[]): void;
  onLocks(locks: SoftLock[]): void;
  onConflicts(conflicts: SyncConflict[]): void;
}

export type SaveAnswer =
  | { sent: number; offline?: true }
  /** "stale": the mark is another page's, or too old. */
  | { refusal: NonNullable<SaveRefusal> };

export interface Client {
  readonly status: ClientStatus;
  readonly conflictList: SyncConflict[];
  readonly transport: SyncTransport;
  readonly attachDir: string;
  start(): Promise<void>;
  /** Waits for its work, and keeps its copy. */
  stop(): Promise<void>;
  /** Answers when everything asked so far is done. */
  idle(): Promise<void>;
  flush(): Promise<void>;
  reconnectNow(): void;
  /** The token is for whoever keeps it. */
  login(request: LoginRequest): Promise<{ ok: true; token: string } | { ok: false; pending?: true; error: string }>;
  logout(): Promise<void>;

  /** Loads for a page, which works on from this text. With `has` the answer holds only what differs from that. */
  load(kind: SyncKind, has?: SharedRecords): Promise<MarkedText>;
  /** Loads for the back end itself: the page's mark stays the newest. */
  peek(kind: SyncKind): Promise<string | null>;
  /** Without a mark the newest load counts. */
  save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveAnswer>;
  /** What this computer chose for itself, such as the open project. */
  localFor(kind: SyncKind): Stored;

  resolveConflict(id: string, choice: 'mine' | 'theirs'): Promise<LanAnswer>;
  resend(): Promise<{ sent: number; error?: string }>;
  discardUnsent(): Promise<void>;

  registerAttachment(ref: string, sha256: string, size: number): Promise<void>;
  removeAttachment(ref: string): Promise<void>;
  restoreAttachment(ref: string): Promise<void>;
  /** The local file, downloaded when it has to be. */
  attachmentPath(ref: string): Promise<string | null>;
  /** With `preview` it only counts. `fileOf` finds the computer's own attachments: those of the sent records go along. */
  importLocal(
    documents: Partial<Record<SyncKind, string>>,
    preview: boolean,
    fileOf?: (ref: string) => Promise<string | null>,
  ): Promise<ImportCounts>;
}

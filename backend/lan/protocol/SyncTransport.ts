import type {
  CounterRequest,
  Credentials,
  LockAction,
  LockAnswer,
  PresenceEntry,
  SessionUser,
  SoftLock,
} from '#bridge/lan.ts';
import type { ChangesPage, OpResult, Snapshot, SyncOp } from './ops.ts';
import type { ServerHello } from './protocol.ts';

export interface LoginRequest extends Credentials {
  deviceName: string;
}

export type LoginResult =
  | { token: string; me: SessionUser }
  /** The device waits for an administrator's approval. */
  | { pending: true; error: string }
  /** With a time (in ms) when too many attempts have failed. */
  | { error: string; retryAfterMs?: number };

/** Why an administrator has ended sessions: only to end them, by a new password, or with the access of the device or user. */
export type Revoked = 'sessions' | 'password' | 'revoked';

/** What the server tells by itself. Lists come whole. */
export interface ServerEvents {
  seq: { seq: number; kinds: string[] };
  presence: { list: PresenceEntry[] };
  locks: { list: SoftLock[] };
  /** The session has ended. Older servers don't say why. */
  bye: { reason: string; why?: Revoked };
  ping: Record<string, never>;
}

export interface EventHandlers {
  onOpen(): void;
  onEvent<Name extends keyof ServerEvents>(name: Name, data: ServerEvents[Name]): void;
  /** The stream has ended by itself: at most once, and never after it was closed here. */
  onClose(error?: Error): void;
}

/** The way to the server: over the network, or inside the server computer. Both answer and fail alike. */
export interface SyncTransport {
  /** The server runs here: it finds the attachments by itself. */
  readonly local: boolean;
  /** Under which the server notes what this client does. */
  readonly deviceIdForPresence: string;
  setToken(token: string | null): void;
  readonly hasToken: boolean;
  hello(): Promise<ServerHello>;
  /** Keeps the token of the answer. */
  login(request: LoginRequest): Promise<LoginResult>;
  /** Drops the token, whatever happens. */
  logout(): Promise<void>;
  me(): Promise<SessionUser>;
  changePassword(old: string, next: string): Promise<void>;
  snapshot(): Promise<Snapshot>;
  /** "gone" when the server's journal does not reach back so far. */
  changes(since: number): Promise<ChangesPage | 'gone'>;
  /** One result for each, in their order. */
  ops(ops: SyncOp[]): Promise<OpResult[]>;
  alloc(counter: CounterRequest): Promise<string>;
  presence(rk: string | null): Promise<void>;
  lock(rk: string, action: LockAction): Promise<LockAnswer>;
  blobHas(sha256: string): Promise<boolean>;
  blobPut(sha256: string, file: string): Promise<void>;
  blobGet(sha256: string, file: string): Promise<void>;
  /** Answers the function that closes the stream. */
  events(handlers: EventHandlers): () => void;
  /** Closes what is still open. */
  destroy(): void;
}

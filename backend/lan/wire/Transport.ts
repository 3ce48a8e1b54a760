/*
 * Turns the calls of a client into requests, and the replies into results or errors. A subclass
 * supplies ask, which hands back a refusal as an ordinary Reply. Where 200 is the only success,
 * methods go through #call, which throws for other statuses; login, logout and blobHas use ask
 * directly and judge the reply themselves. Login stores the token that the subclasses send with
 * later requests, and logout drops it.
 */
import type { CounterRequest, LockAction, LockAnswer, SessionUser } from '#bridge/lan.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import { publicDeviceId } from '../protocol/deviceId.ts';
import { HttpError } from '../protocol/errors.ts';
import type { ChangesPage, OpResult, Snapshot, SyncOp } from '../protocol/ops.ts';
import type { ServerHello } from '../protocol/protocol.ts';
import type { EventHandlers, LoginRequest, LoginResult, SyncTransport } from '../protocol/SyncTransport.ts';

export interface Reply {
  status: number;
  /** Null when it was empty. */
  body: unknown;
}

/** All requests of a client. Its kinds differ only in how they get there. */
export abstract class Transport implements SyncTransport {
  abstract readonly local: boolean;
  readonly deviceIdForPresence: string;
  protected token: string | undefined;
  protected readonly deviceSecret: string;

  constructor(deviceSecret = '') {
    this.deviceSecret = deviceSecret;
    this.deviceIdForPresence = publicDeviceId(deviceSecret);
  }

  /** Fails only when there is no answer. The limit is that of the silence, in ms. */
  protected abstract ask(method: string, path: string, body?: Stored, limit?: number): Promise<Reply>;
  abstract blobPut(sha256: string, file: string): Promise<void>;
  abstract blobGet(sha256: string, file: string): Promise<void>;
  abstract events(handlers: EventHandlers): () => void;
  abstract destroy(): void;

  setToken(token: string | null): void {
    // Null and an empty string both become undefined, so there is just one value that means signed
    // out.
    this.token = token || undefined;
  }

  get hasToken(): boolean {
    return this.token !== undefined;
  }

  hello(): Promise<ServerHello> {
    return this.#call('GET', '/api/hello');
  }

  async login({ username, password, deviceName, remember }: LoginRequest): Promise<LoginResult> {
    const credentials = { username, password, deviceId: this.deviceSecret, deviceName, remember };
    const { status, body } = await this.ask('POST', '/api/login', credentials);
    // A wrong version (426) or a paused server (503) says nothing about the credentials and is
    // thrown. Other statuses are results: 202 for pending, 401 and 429 come back with their body.
    if (status === 426 || status === 503) throw refusalOf(status, body);
    if (!isRecord(body)) return { error: `HTTP ${status}` };
    if (typeof body.token === 'string') this.setToken(body.token);
    return body as Stored & LoginResult;
  }

  async logout(): Promise<void> {
    // The request goes first, as it needs the token to name its session. A failure is swallowed so
    // that the token is dropped even when the server can't be reached.
    await this.ask('POST', '/api/logout').catch(() => {}); // the session ends by itself when it isn't used
    this.setToken(null);
  }

  me(): Promise<SessionUser> {
    return this.#call('GET', '/api/me');
  }

  async changePassword(old: string, next: string): Promise<void> {
    await this.#call('POST', '/api/password', { old, new: next });
  }

  snapshot(): Promise<Snapshot> {
    return this.#call('GET', '/api/snapshot', undefined, 120_000);
  }

  async changes(since: number): Promise<ChangesPage | 'gone'> {
    try {
      return await this.#call<ChangesPage>('GET', `/api/changes?since=${since}&limit=1000`);
    } catch (error) {
      // 410 is the one refusal the caller gets as a value; a 401, say, is thrown on.
      if (error instanceof HttpError && error.status === 410) return 'gone';
      throw error;
    }
  }

  async ops(ops: SyncOp[]): Promise<OpResult[]> {
    const { results } = await this.#call<{ results: OpResult[] }>('POST', '/api/ops', { ops }, 60_000);
    return results;
  }

  async alloc(counter: CounterRequest): Promise<string> {
    const { value } = await this.#call<{ value: string }>('POST', '/api/alloc', { counter });
    return value;
  }

  async presence(rk: string | null): Promise<void> {
    await this.#call('POST', '/api/presence', { rk });
  }

  lock(rk: string, action: LockAction): Promise<LockAnswer> {
    return this.#call('POST', '/api/lock', { rk, action });
  }

  async blobHas(sha256: string): Promise<boolean> {
    const { status, body } = await this.ask('HEAD', blobUrl(sha256));
    // 404 is an answer here, not a failure: 200 gives true, 404 gives false, and a 401 throws.
    if (status !== 200 && status !== 404) throw refusalOf(status, body);
    return status === 200;
  }

  async #call<Body>(method: string, path: string, body?: Stored, limit?: number): Promise<Body> {
    const reply = await this.ask(method, path, body, limit);
    if (reply.status !== 200) throw refusalOf(reply.status, reply.body);
    return reply.body as Body;
  }
}

/**
 * The server's route takes just 64 lowercase hex digits; a signed-in caller gets 404 for anything
 * else.
 */
export const blobUrl = (sha256: string): string => `/api/blobs/${sha256}`;

/** The server's own sentence, when there is one. */
export function refusalOf(status: number, body: unknown): HttpError {
  // Without usable text in error the status must do: a null body at 500 gives 'HTTP 500'. The
  // whole body goes along, so its other fields, such as demo, aren't lost.
  return new HttpError(status, (isRecord(body) && textOf(body.error)) || `HTTP ${status}`, body);
}

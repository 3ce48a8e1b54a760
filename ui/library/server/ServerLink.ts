// The way to one library server: its address, the user's sign-in there, and what its refusals mean.
import { isRecord, type Stored, textOf } from '#model/read.ts';
import {
  AuthError,
  ConflictError,
  LibraryError,
  libError,
  NotFoundError,
  OfflineError,
  PermissionError,
} from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type { LibrarySession, LibraryUser } from '../provider/records.ts';
import { ask, filePath, type RestAnswer, type RestRequest, recordsPath, withoutSlash } from '../rest.ts';
import { mapUser } from './serverRecords.ts';

export interface ServerOptions {
  baseUrl: string;
  session?: LibrarySession | null;
  /** Hears of every change of the sign-in, to keep it between runs. */
  onSession?(session: LibrarySession | null): void;
}

/** How long the server's word on a sign-in counts, in ms. */
const FRESH = 5 * 60_000;

export class ServerLink {
  readonly base: string;
  #session: LibrarySession | null;
  readonly #onSession: (session: LibrarySession | null) => void;
  #renewal: Promise<LibraryUser> | null = null;
  #renewedAt = Number.NEGATIVE_INFINITY;

  constructor({ baseUrl, session = null, onSession = () => {} }: ServerOptions) {
    this.base = withoutSlash(baseUrl);
    this.#session = session;
    this.#onSession = onSession;
  }

  get session(): LibrarySession | null {
    return this.#session;
  }

  set session(session: LibrarySession | null) {
    this.#session = session;
    this.#onSession(session);
  }

  /** A session that the server has just made. */
  begin(session: LibrarySession): void {
    this.#renewedAt = Date.now();
    this.session = session;
  }

  /** Who is signed in; fails for a guest. */
  needUser(): LibraryUser {
    if (!this.#session) throw new AuthError('loginFirst');
    return this.#session.user;
  }

  /** Fails with what a refusal means. */
  async request(path: string, request: RestRequest = {}): Promise<RestAnswer> {
    await this.#renewAfter(FRESH);
    try {
      return await this.#send(path, request);
    } catch (error) {
      if (error instanceof PermissionError) await this.#renewAfter(0); // it may have taken us for a guest
      throw error;
    }
  }

  async json(path: string, request?: RestRequest): Promise<Stored> {
    return recordOf(await this.request(path, request));
  }

  /** Without the sign-in; answers refusals too. */
  askAsGuest(path: string, body: object): Promise<RestAnswer> {
    return ask(this.base, path, { method: 'POST', body });
  }

  fileUrl(collection: string, id: string, name: string): string {
    return this.base + filePath(collection, id, name);
  }

  /** The text of the file that is named in a field of the record. */
  async fileText(collection: string, record: Stored, field: string): Promise<string> {
    const name = textOf(record[field]);
    if (name === '') throw new NotFoundError(libText('fileMissing'));
    return (await this.request(filePath(collection, textOf(record.id), name))).text();
  }

  /** Asks for a new token in time, which also brings the user's present role. */
  renew(): Promise<LibraryUser> {
    this.#renewal ??= this.#renew().finally(() => {
      this.#renewal = null;
    });
    return this.#renewal;
  }

  async #renew(): Promise<LibraryUser> {
    const token = this.#session?.token;
    const answer = await this.#send('/api/collections/users/auth-refresh', { method: 'POST' });
    const session = sessionOf(await recordOf(answer));
    if (this.#session?.token === token) this.begin(session); // the user may have signed out meanwhile
    return session.user;
  }

  /**
   * The server takes a request with a token that has expired, or is of before a new password, for a guest's: lists would be
   * empty, and a save would be refused as if the user had no right to it.
   */
  async #renewAfter(time: number): Promise<void> {
    const { token } = this.#session ?? {};
    if (token === undefined || Date.now() - this.#renewedAt < time) return;
    await this.renew().catch((error) => {
      if (error instanceof AuthError || error instanceof OfflineError) throw error;
    });
  }

  async #send(path: string, request: RestRequest): Promise<RestAnswer> {
    const token = this.#session?.token;
    const answer = await ask(this.base, path, { ...request, token });
    if (answer.ok) return answer;
    // Another sign-in may have taken its place meanwhile.
    if (answer.status === 401 && token !== undefined && this.#session?.token === token) this.session = null;
    throw await toError(answer, path, request.method);
  }
}

export const sessionOf = ({ token, record }: Stored): LibrarySession => ({
  token: textOf(token),
  user: mapUser(isRecord(record) ? record : {}),
});

/** Whatever answers without a record is not the library's server: the login page of a public network, for one. */
export async function recordOf(answer: RestAnswer): Promise<Stored> {
  const body = await answer.json();
  if (isRecord(body)) return body;
  throw new OfflineError();
}

/** Characters of what a server tells of a failure: the rest would push everything else out of sight. */
const TOLD = 300;

/** The server answers a forbidden write to these records like one that was badly formed, but without details. */
const EDITORS_ONLY = [recordsPath('drawings'), recordsPath('templates')];

export async function toError(answer: RestAnswer, path: string, method = 'GET'): Promise<LibraryError> {
  const { status } = answer;
  const body = await answer.json().catch(() => null);
  const { message: told, data } = isRecord(body) ? body : {};
  const message = textOf(told).slice(0, TOLD) || libText('serverError', { status });
  const fields = isRecord(data) ? data : {};
  const details = Object.entries(fields).map(([field, fault]) => `${field}: ${messageOf(fault)}`);
  switch (status) {
    case 401:
      return new AuthError();
    case 403:
      return new PermissionError(message);
    case 400:
      if (Object.values(fields).some((fault) => isRecord(fault) && fault.code === 'validation_file_size_limit'))
        return libError('tooLarge', status);
      if (details.length > 0) return new LibraryError(`${message} (${details.join('; ')})`, status);
      if (method !== 'GET' && EDITORS_ONLY.some((records) => path.startsWith(records)))
        return new PermissionError(libText('roleTooLow'), 'roleTooLow');
      return new LibraryError(message, status);
    case 404:
      return missing(path, method, message);
    case 409:
      // What a hook tells arrives as a sentence.
      return new ConflictError((textOf(fields.updated) || messageOf(fields.updated)).replace(/\.$/, ''));
    case 413:
      return libError('tooLarge', status);
    case 429:
      return libError('tooMany', status);
    default:
      return new LibraryError(message, status);
  }
}

const messageOf = (fault: unknown): string => (isRecord(fault) ? textOf(fault.message).slice(0, TOLD) : '');

function missing(path: string, method: string, message: string): LibraryError {
  const [isRecords, table = '', id] = /^\/api\/collections\/([^/]+)\/records(?:\/(.+))?$/.exec(path) ?? [];
  if (path.startsWith('/api/files/')) return new NotFoundError(libText('fileMissing'));
  if (isRecords === undefined) return new NotFoundError(message);
  if (id === undefined) return new NotFoundError(libText('tableMissing', { table }), 'tableMissing');
  // The server hides what its rules forbid to change.
  if (method !== 'GET') return new PermissionError(libText('recordDenied'), 'recordDenied');
  return new NotFoundError();
}

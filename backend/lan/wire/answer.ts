// What the server answers, whichever way a request has come. Nothing passes without its session and its right.
import type { Readable } from 'node:stream';
import { isRecord, ownMember, type Stored, textOf } from '#model/read.ts';
import type { AuthContext } from '../accounts/Auth.ts';
import type { Engine } from '../engine/Engine.ts';
import { isLocalDevice } from '../protocol/deviceId.ts';
import { HttpError } from '../protocol/errors.ts';
import { MIN_PROTO, PROTO } from '../protocol/protocol.ts';
import { demand, ROUTES } from './routes.ts';

export interface Asked {
  method: string;
  /** With the query. */
  path: string;
  /** The version of the protocol. */
  proto: number;
  token: string | undefined;
  deviceSecret: string | undefined;
  /** The other computer's address, or "local" for a call inside the server computer. */
  from: { ip: string } | 'local';
  /** The body, when it has at most so many bytes. */
  body(most?: number): Promise<Stored>;
  content(): Readable;
}

export interface Answer {
  status: number;
  body?: unknown;
  /** The answer is what this file holds. */
  file?: string;
  /** The answer is the stream of events, for this session. */
  events?: AuthContext;
}

/** In bytes. Whoever has no account yet gets no more of the server's memory. */
const MAX_LOGIN = 16_384;

/** Never fails: a refusal is an answer, too. */
export async function answer(engine: Engine, asked: Asked): Promise<Answer> {
  try {
    return await respond(engine, asked);
  } catch (error) {
    return refusal(error);
  }
}

async function respond(engine: Engine, asked: Asked): Promise<Answer> {
  const { method, token } = asked;
  const [path = '', query] = asked.path.split('?', 2);
  const route = `${method} ${path}`;
  if (route === 'GET /api/hello') return { status: 200, body: engine.hello() };
  if (!(asked.proto >= MIN_PROTO && asked.proto <= PROTO)) {
    const versions = { proto: PROTO, minProto: MIN_PROTO };
    throw new HttpError(426, 'Protokol sürümü uyumsuz: sunucuyu ve istemciyi aynı sürüme güncelleyin.', versions);
  }
  if (engine.paused) throw demoRuns();
  if (route === 'POST /api/login') return login(engine, asked);

  const { auth } = engine;
  const signedIn = (): AuthContext => {
    const isElsewhere = asked.from !== 'local' && isLocalDevice(asked.deviceSecret ?? '');
    const isUse = route !== 'GET /api/me'; // a client asks that by itself, day and night
    const context = isElsewhere ? undefined : auth.authenticate(token, asked.deviceSecret, isUse);
    if (!context) throw new HttpError(401, 'Oturum geçersiz; yeniden giriş yapın.');
    return context;
  };
  const before = signedIn();
  const { changes } = auth;
  if (route === 'GET /api/events') return { status: 200, events: before };
  const [, sha256] = /^\/api\/blobs\/([0-9a-f]{64})$/.exec(path) ?? [];
  if (sha256 && method === 'PUT') {
    demand(before, 'attachments', 'add');
    await engine.putBlob(sha256, asked.content());
    return { status: 201, body: { ok: true } };
  }
  if (sha256 && (method === 'HEAD' || method === 'GET')) {
    demand(before, 'attachments', 'view');
    const file = await engine.blobPath(sha256);
    return file ? { status: 200, file } : { status: 404 };
  }
  const handle = ownMember(ROUTES, route);
  if (!handle) throw new HttpError(404, 'Bulunamadı.');
  const body = method === 'POST' ? await asked.body() : {};
  if (engine.paused) throw demoRuns();
  const context = auth.changes === changes ? before : signedIn(); // it may have ended while the body was on its way
  const { user, device } = context;
  const actor = { deviceId: device.id, userId: user.id, user: user.name || user.username };
  const request = { engine, context, actor, token, query: new URLSearchParams(query), body };
  return { status: 200, body: await handle(request) };
}

async function login({ auth }: Engine, { body, from }: Asked): Promise<Answer> {
  const { username, password, deviceId, deviceName, remember } = await body(MAX_LOGIN);
  const result = await auth.login({
    username: textOf(username),
    password: textOf(password),
    deviceSecret: textOf(deviceId),
    deviceName: textOf(deviceName),
    remember: remember === true,
    ...(from === 'local' ? { local: true } : from),
  });
  const status = 'token' in result ? 200 : 'pending' in result ? 202 : result.retryAfterMs ? 429 : 401;
  return { status, body: result };
}

const demoRuns = () => new HttpError(503, 'Sunucu demo modunda; veri paylaşımı duraklatıldı.', { demo: true });

/** Codes of the engine, and of a request that broke off. Anything else may succeed when it is tried again. */
const STATUS: Readonly<Record<string, number>> = { TOO_LARGE: 413, DISK_FULL: 507, BAD_HASH: 400, ECONNRESET: 400 };

function refusal(error: unknown): Answer {
  const { code = '', message } = error as NodeJS.ErrnoException;
  if (code === 'DEMO') return refusal(demoRuns());
  if (error instanceof HttpError) {
    return { status: error.status, body: { error: message, ...(isRecord(error.body) && error.body) } };
  }
  const status = ownMember(STATUS, code) ?? 500;
  if (status === 500) console.error('[lan] istek', error);
  return { status, body: { error: message || 'Sunucu hatası.' } };
}

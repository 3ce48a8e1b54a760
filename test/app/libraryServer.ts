// Stands in for the drawing library's server, which not every computer has: the same requests and answers over HTTP, with
// the collections and hooks that administrators copy to theirs. Tests see what it holds, and break its connection.
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isRecord } from '#model/read.ts';
import { type Asked, answersOf, failed } from '../library/answers.ts';
import { Database, type Stored, UploadedFile } from '../library/Database.ts';
import { ApiError, describedCollections } from '../library/scripts.ts';

interface Options {
  /** A server that was stopped comes back at the same address. */
  port?: number;
  /** Collections that its administrator has not set up. */
  without?: readonly string[];
  /** How long a sign-in holds, in seconds. */
  tokenLife?: number;
}

export async function startLibraryServer({ port = 0, without = [], tokenLife = 7 * 24 * 3600 }: Options = {}) {
  const database = new Database();
  for (const collection of describedCollections()) if (!without.includes(collection.name)) database.add(collection);
  const answers = answersOf(database);
  const accounts = database.collection('users');
  if (!accounts) throw new Error('There are no accounts');

  /** Text that tells whose it is and how long it holds. A new password ends it. */
  const tokenOf = (id: string, life = tokenLife) => {
    const password = database.records('users').get(id)?.password;
    return Buffer.from(JSON.stringify({ id, password, end: Date.now() + life * 1000 })).toString('base64url');
  };

  /** Nobody for a token that no longer holds: the request counts as a guest's. */
  function userOf(token = ''): Stored | null {
    try {
      const { id, password, end } = JSON.parse(Buffer.from(token, 'base64url').toString());
      const user = database.records('users').get(id);
      return user && user.password === password && end > Date.now() ? user : null;
    } catch {
      return null;
    }
  }

  const signedIn = (user: Stored) => {
    const asked: Asked = { user, body: {}, query: new URLSearchParams() };
    return { token: tokenOf(user.id), record: answers.shown(accounts, user, asked) };
  };

  function signIn({ identity, password }: Record<string, unknown>): object {
    const user = [...database.records('users').values()].find(
      ({ email, username }) => identity !== '' && [email, username].includes(identity),
    );
    if (!user || user.password !== password) throw failed('Failed to authenticate.');
    return signedIn(user);
  }

  function answer(method: string, path: string, asked: Asked): object | undefined {
    const [, name = '', rest = ''] = /^\/api\/collections\/(\w+)\/(.+)$/.exec(path) ?? [];
    const collection = database.collection(name);
    if (!collection) throw new ApiError(404, 'Missing collection context.');
    if (rest === 'auth-with-password') return signIn(asked.body);
    if (rest === 'auth-refresh') {
      if (!asked.user) throw new ApiError(401, 'The request requires valid record authorization token.');
      return signedIn(asked.user);
    }
    const [isKnown, id] = /^records(?:\/(\w+))?$/.exec(rest) ?? [];
    if (isKnown === undefined) throw new ApiError(404, "The requested resource wasn't found.");
    if (id === undefined)
      return method === 'POST' ? answers.create(collection, asked) : answers.list(collection, asked);
    if (method === 'PATCH') return answers.update(collection, id, asked);
    if (method === 'DELETE') return void answers.remove(collection, id, asked);
    return answers.view(collection, id, asked);
  }

  async function respond(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url = '', headers } = request;
    if (server.connection === 'none') return void request.socket.destroy();
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*, Authorization, Content-Type');
    response.setHeader('Access-Control-Allow-Methods', '*, GET, POST, PATCH, DELETE');
    if (method === 'OPTIONS') return void response.writeHead(204).end();
    const { pathname, searchParams: query } = new URL(url, 'http://localhost');
    server.requests.push(`${method} ${pathname}`);
    const file = /^\/api\/files\/(.+)$/.exec(decodeURIComponent(pathname))?.[1];
    let status = 200;
    let content: Uint8Array | string = '';
    try {
      if (file !== undefined) {
        const [collection = '', ...rest] = file.split('/'); // by its name or id
        const bytes = database.files.get([database.collection(collection)?.name, ...rest].join('/'));
        if (!bytes) throw new ApiError(404, "The requested resource wasn't found.");
        content = bytes;
      } else if (pathname === '/api/library-hooks') {
        status = 204;
      } else if (pathname === '/api/health') {
        content = JSON.stringify({ code: 200, message: 'API is healthy.', data: {} });
      } else {
        const body = await bodyOf(request);
        const result = answer(method, pathname, { query, body, user: userOf(headers.authorization) });
        if (result) content = JSON.stringify(result);
        else status = 204;
      }
    } catch (error) {
      const { message, data } = error instanceof ApiError ? error : new ApiError(500, String(error));
      status = error instanceof ApiError ? error.status : 500;
      content = JSON.stringify({ status, message, data });
    }
    if (server.connection === 'lostAnswers') return void request.socket.destroy();
    response.writeHead(status, file === undefined ? { 'Content-Type': 'application/json' } : {}).end(content);
  }

  const http = createServer((request, response) => void respond(request, response));
  await once(http.listen(port, '127.0.0.1'), 'listening');
  const server = {
    url: `http://127.0.0.1:${(http.address() as AddressInfo).port}`,
    database,
    /** With "lostAnswers" it does what it is asked, and the connection breaks before it can tell. */
    connection: 'good' as 'good' | 'none' | 'lostAnswers',
    /** Every request so far, as "GET /api/health". */
    requests: [] as string[],
    /** An account, as the administrator makes it in the panel, and its token. */
    addUser(name: string, role = 'editor', password = 'password') {
      const values = { username: name.toLowerCase(), email: `${name.toLowerCase()}@firma.com`, name, role, password };
      const user = database.save(accounts, values, true);
      return { id: user.id, identity: values.username, password, token: tokenOf(user.id) };
    },
    tokenOf,
    async end() {
      http.closeAllConnections();
      http.close();
      await once(http, 'close');
    },
  };
  return server;
}

export type LibraryServer = Awaited<ReturnType<typeof startLibraryServer>>;

/** A form or JSON, as the fields that it gives. */
async function bodyOf(request: IncomingMessage): Promise<Record<string, unknown>> {
  const chunks: Uint8Array[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const bytes = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  if (!type.startsWith('multipart/')) {
    const body: unknown = bytes.length > 0 ? JSON.parse(bytes.toString()) : {};
    return isRecord(body) ? body : {};
  }
  const form = await new Response(bytes, { headers: { 'Content-Type': type } }).formData();
  const values = new Map<string, unknown>();
  for (const [name, value] of form) {
    const next =
      typeof value === 'string' ? value : new UploadedFile(value.name, new Uint8Array(await value.arrayBuffer()));
    values.set(name, values.has(name) ? [values.get(name), next].flat() : next);
  }
  return Object.fromEntries(values);
}

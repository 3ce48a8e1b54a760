// Lets the other computers of the local network work with the server's records, over HTTPS.
import { open } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { createServer, type Server } from 'node:https';
import type { AddressInfo, Socket } from 'node:net';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setImmediate } from 'node:timers/promises';
import { Turns } from '#backend/files/turns.ts';
import type { Engine } from '../engine/Engine.ts';
import { isPrivateAddress } from '../protocol/privateAddress.ts';
import { TokenBucket } from '../protocol/TokenBucket.ts';
import { type Answer, answer } from './answer.ts';
import { EventStreams } from './EventStreams.ts';
import { jsonParts } from './jsonParts.ts';
import { placeFor } from './places.ts';
import { readJson } from './readJson.ts';

const LIMITS = {
  // In ms. A whole request may be the upload of an attachment.
  handshakeTimeout: 15_000,
  headersTimeout: 15_000,
  requestTimeout: 120_000,
  connectionsCheckingInterval: 5000,
  keepAliveTimeout: 5000,
};
const MAX_CONNECTIONS = 200;
/** Requests of one address: for each second, and at once. */
const RATE = 40;
const BURST = 200;

export interface LanServerOptions {
  engine: Engine;
  certPem: string;
  keyPem: string;
  /** 0 for any that is free. */
  port: number;
  /** Every IPv4 address of the computer, unless one is given. */
  host?: string;
  /** Another number of clients is connected. */
  onClients?: () => void;
}

export class LanServer {
  readonly #options: LanServerOptions;
  readonly #server: Server;
  readonly #streams: EventStreams;
  readonly #connections = new Set<Socket>();
  readonly #bucket = new TokenBucket(RATE, BURST);
  /** Each address gets all records once at a time: else nobody else would be answered meanwhile. */
  readonly #snapshots = new Turns<never, never>();
  #unsubscribe = (): void => {};

  constructor(options: LanServerOptions) {
    this.#options = options;
    this.#streams = new EventStreams(options.engine, options.onClients);
    const { certPem: cert, keyPem: key } = options;
    this.#server = createServer({ cert, key, minVersion: 'TLSv1.2', ...LIMITS }, (request, response) => {
      this.#handle(request, response).catch((error) => {
        console.error('[lan] istek', error);
        response.destroy();
      });
    });
    this.#server.on('connection', (socket) => this.#accept(socket as Socket));
  }

  /** Answers the port. Fails with the system's code, such as EADDRINUSE. */
  async start(): Promise<number> {
    const { engine, port, host = '0.0.0.0' } = this.#options;
    await new Promise<void>((resolve, reject) => {
      this.#server.on('error', reject); // a later one is a connection that could not be accepted
      this.#server.listen(port, host, resolve);
    });
    this.#unsubscribe = engine.subscribe((event) => this.#streams.broadcast(event));
    return (this.#server.address() as AddressInfo).port;
  }

  async stop(): Promise<void> {
    this.#unsubscribe();
    const closed = new Promise((resolve) => this.#server.close(resolve));
    this.dropConnections();
    await closed;
  }

  /** New ones are still accepted. */
  dropConnections(): void {
    this.#streams.end();
    for (const socket of this.#connections) socket.destroy();
  }

  /** Number of connected clients. */
  get sseCount(): number {
    return this.#streams.size;
  }

  /** Comes before the handshake. */
  #accept(socket: Socket): void {
    const { remoteAddress = '' } = socket;
    if (!isPrivateAddress(remoteAddress) || !this.#hasPlace(remoteAddress)) {
      socket.destroy();
      return;
    }
    this.#connections.add(socket);
    socket.on('close', () => this.#connections.delete(socket));
  }

  #hasPlace(address: string): boolean {
    if (this.#connections.size < MAX_CONNECTIONS) return true;
    const given = placeFor(address, this.#connections, (one) => one.remoteAddress);
    if (given) this.#connections.delete(given.destroy());
    return given !== undefined;
  }

  async #handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { url = '', socket } = request;
    const ip = socket.remoteAddress;
    if (!ip) return; // has gone already
    const work = () => this.#answer(request, response, ip);
    if (!this.#bucket.take(ip)) {
      await send(response, { status: 429, body: { error: 'Çok fazla istek.' } }, { 'retry-after': '2' });
    } else await (url.startsWith('/api/snapshot') ? this.#snapshots.take(ip, work) : work());
  }

  async #answer(request: IncomingMessage, response: ServerResponse, ip: string): Promise<void> {
    if (response.destroyed) return; // while it waited
    const { method = '', url = '', headers } = request;
    const token = /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1];
    const deviceSecret = headers['x-trivane-device'];
    const given = await answer(this.#options.engine, {
      method,
      path: url,
      proto: Number(headers['x-trivane-proto']),
      token,
      deviceSecret: typeof deviceSecret === 'string' ? deviceSecret : undefined,
      from: { ip },
      body: (most) => readJson(request, most),
      // The engine may refuse the rest of it, but has to be able to say so.
      content: () => Readable.from(request.iterator({ destroyOnReturn: false }), { objectMode: false }),
    });
    if (response.destroyed) return;
    if (given.events) {
      if (this.#streams.hasPlace(ip)) this.#streams.open(response, given.events, { token, address: ip });
      else await send(response, { status: 503, body: { error: 'Çok fazla bağlı istemci.' } });
    } else if (given.file) {
      await sendFile(response, given.file, method);
    } else {
      await send(response, given);
      if (/^\/api\/logout(\?|$)/.test(url) && given.status === 200) this.#streams.end(token);
    }
    request.resume(); // what was refused unread would stop the connection
  }
}

const HEADERS = {
  'content-type': 'application/json; charset=utf-8',
  'cache-control': 'no-store',
  'x-content-type-options': 'nosniff',
};

async function send(response: ServerResponse, { status, body }: Answer, more = {}): Promise<void> {
  if (body === undefined) {
    response.writeHead(status).end();
    return;
  }
  const headers = { ...HEADERS, ...more };
  const parts = jsonParts(body);
  let part = parts.next().value as Buffer;
  let next = parts.next();
  if (next.done) {
    response.writeHead(status, { ...headers, 'content-length': part.length }).end(part);
    return;
  }
  response.writeHead(status, headers);
  for (; !next.done; next = parts.next()) {
    if (response.writableNeedDrain) await written(response); // who doesn't read it does not get all into our memory
    await setImmediate(); // others are answered in between
    if (response.destroyed) return;
    response.write(part);
    part = next.value;
  }
  response.end(part);
}

/** Answers when the other side has taken what was written, or has gone. */
const written = (response: ServerResponse): Promise<void> =>
  new Promise((resolve) => {
    if (response.destroyed) resolve();
    const end = () => {
      response.off('drain', end).off('close', end);
      resolve();
    };
    response.on('drain', end).on('close', end);
  });

async function sendFile(response: ServerResponse, name: string, method: string): Promise<void> {
  const file = await open(name).catch(() => undefined);
  if (!file) {
    await send(response, { status: 404 }); // was replaced a moment ago
    return;
  }
  const { size } = await file.stat();
  const type = { 'content-type': 'application/octet-stream', 'content-length': size, 'cache-control': 'no-store' };
  response.writeHead(200, type);
  const content = method === 'HEAD' ? [] : file.createReadStream();
  await pipeline(content, response).catch(() => {}); // the other side has the length, and sees that the rest is missing
  await file.close();
}

import { createHash } from 'node:crypto';
import { createReadStream, createWriteStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, OutgoingHttpHeaders } from 'node:http';
import { type Agent, type RequestOptions, request } from 'node:https';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import { replaceFile } from '#backend/files/fileWriter.ts';
import type { Stored } from '#model/read.ts';
import { NetError } from '../protocol/errors.ts';
import { PROTO } from '../protocol/protocol.ts';
import type { EventHandlers, ServerEvents } from '../protocol/SyncTransport.ts';
import { messagesOf } from './messagesOf.ts';
import { pinnedAgent } from './pinnedAgent.ts';
import { blobUrl, type Reply, refusalOf, Transport } from './Transport.ts';
import { unreachable } from './unreachable.ts';

/** Silence, in ms. */
const LIMIT = 20_000;
const BLOB_LIMIT = 300_000;
/** The largest answer in bytes before anybody has signed in there: any computer may claim to be a server. */
const MOST_OF_STRANGER = 65_536;
/** The server sends something every 15 s. */
const EVENT_LIMIT = 40_000;
/** While events are heard: the pause before the server is asked whether it is still there, and its time to answer, in ms. */
const [PULSE, PULSE_LIMIT] = [2000, 3000];

export interface RemoteOptions {
  host: string;
  port: number;
  /** The fingerprint of the certificate that the user has confirmed. */
  fingerprint: string;
  /** None for who only greets. */
  deviceSecret?: string;
  /** The address to call from, of a computer that has several. */
  localAddress?: string;
  /** Silence after which a request has failed, in ms. */
  timeoutMs?: number;
}

interface Sending extends RequestOptions {
  content?: Buffer | Readable;
  /** The failure when nothing was heard for too long. */
  late?: string;
}

export class RemoteTransport extends Transport {
  readonly local = false;
  readonly #options: RemoteOptions;
  readonly #pool: Agent;
  /** Streams stay open, so they don't take a place in the pool. */
  readonly #streams: Agent;
  readonly #open = new Set<() => void>();

  constructor(options: RemoteOptions) {
    super(options.deviceSecret);
    this.#options = options;
    this.#pool = pinnedAgent(options.fingerprint, { keepAlive: true, maxSockets: 6 });
    this.#streams = pinnedAgent(options.fingerprint, {});
  }

  protected async ask(method: string, path: string, body?: Stored, timeout?: number): Promise<Reply> {
    const most = this.#options.deviceSecret ? Number.POSITIVE_INFINITY : MOST_OF_STRANGER;
    if (!body) return replyOf(await this.#send(method, path, { timeout }), most);
    const content = Buffer.from(JSON.stringify(body));
    const headers = { 'content-type': 'application/json', 'content-length': content.length };
    return replyOf(await this.#send(method, path, { timeout, headers, content }));
  }

  async blobPut(sha256: string, file: string): Promise<void> {
    const { size } = await stat(file);
    const headers = { 'content-type': 'application/octet-stream', 'content-length': size };
    const sending = { timeout: BLOB_LIMIT, headers, content: createReadStream(file) };
    const { status, body } = await replyOf(await this.#send('PUT', blobUrl(sha256), sending));
    if (status !== 200 && status !== 201) throw refusalOf(status, body);
  }

  async blobGet(sha256: string, file: string): Promise<void> {
    const response = await this.#send('GET', blobUrl(sha256), { timeout: BLOB_LIMIT });
    if (response.statusCode !== 200) {
      const { status, body } = await replyOf(response);
      throw refusalOf(status, status === 404 ? { error: 'Ek sunucuda bulunamadı.' } : body);
    }
    const hash = createHash('sha256');
    await replaceFile(file, async (temporary) => {
      const hashed = async function* (content: AsyncIterable<Buffer>) {
        for await (const chunk of content) {
          hash.update(chunk);
          yield chunk;
        }
      };
      await pipeline(response, hashed, createWriteStream(temporary));
      if (hash.digest('hex') !== sha256) throw new Error('İndirilen ek doğrulanamadı (SHA-256).');
    });
  }

  events(handlers: EventHandlers): () => void {
    const end = new AbortController();
    const close = () => {
      this.#open.delete(close);
      end.abort();
    };
    this.#open.add(close);
    const fail = (error: Error) => {
      if (end.signal.aborted) return;
      close();
      handlers.onClose(error);
    };
    const onOpen = () => {
      handlers.onOpen();
      void this.#untilSilent(end.signal).then(fail);
    };
    this.#listen({ ...handlers, onOpen }, end.signal).catch(fail);
    return close;
  }

  /** A pulled cable says nothing by itself: what is under way would wait for its answer for a minute. */
  async #untilSilent(signal: AbortSignal): Promise<Error> {
    try {
      for (;;) {
        await sleep(PULSE, undefined, { signal });
        await this.ask('GET', '/api/hello', undefined, PULSE_LIMIT);
      }
    } catch (error) {
      if (!signal.aborted) setImmediate(() => this.#pool.destroy()); // after the failure was told
      return error as Error;
    }
  }

  destroy(): void {
    for (const close of this.#open) close();
    this.#pool.destroy();
    this.#streams.destroy();
  }

  /** Ends with a failure only. */
  async #listen(handlers: EventHandlers, signal: AbortSignal): Promise<never> {
    const response = await this.#send('GET', '/api/events', {
      headers: { accept: 'text/event-stream' },
      agent: this.#streams,
      signal,
      timeout: EVENT_LIMIT,
      late: 'Sunucudan yanıt yok.',
    });
    if (response.statusCode !== 200) {
      const { status, body } = await replyOf(response);
      throw refusalOf(status, body);
    }
    response.socket.setKeepAlive(true, 10_000);
    if (!signal.aborted) handlers.onOpen();
    try {
      for await (const { name, data } of messagesOf(response)) {
        if (!signal.aborted) handlers.onEvent(name as keyof ServerEvents, data as never);
      }
    } catch (error) {
      throw broken(error as Error);
    }
    throw new NetError('Olay akışı kapandı.');
  }

  /** The answer, not yet read. */
  #send(method: string, path: string, sending: Sending): Promise<IncomingMessage> {
    const { host, port, localAddress, timeoutMs = LIMIT } = this.#options;
    const { content, late = 'Zaman aşımı.', timeout = timeoutMs, headers, ...options } = sending;
    return new Promise((resolve, reject) => {
      const to = { agent: this.#pool, host, port, localAddress, method, path, timeout, ...options };
      const sent = request({ ...to, headers: { ...this.#headers(), ...headers } });
      let answer: IncomingMessage | undefined;
      sent.on('timeout', () => (answer ?? sent).destroy(new NetError(late)));
      sent.on('error', (error) => reject(unreachable(error)));
      sent.on('response', (response) => {
        answer = response;
        // A refusal may come long before everything was sent.
        response.once('end', () => sent.writableFinished || sent.destroy());
        resolve(response);
      });
      if (content instanceof Readable) pipeline(content, sent).catch((error) => reject(unreachable(error)));
      else sent.end(content);
    });
  }

  #headers(): OutgoingHttpHeaders {
    return {
      'x-trivane-proto': PROTO,
      // Nobody gets the device's secret before its user has signed in there.
      ...(this.token && { authorization: `Bearer ${this.token}`, 'x-trivane-device': this.deviceSecret }),
    };
  }
}

async function replyOf(response: IncomingMessage, most = Number.POSITIVE_INFINITY): Promise<Reply> {
  const { statusCode: status = 0 } = response;
  const chunks: Buffer[] = [];
  let size = 0;
  try {
    for await (const chunk of response) {
      size += chunk.length;
      if (size > most) throw new NetError('Yanıt çok uzun.');
      chunks.push(chunk);
    }
  } catch (error) {
    throw broken(error as Error);
  }
  const text = Buffer.concat(chunks).toString();
  try {
    return { status, body: text === '' ? null : JSON.parse(text) };
  } catch {
    return { status, body: { error: text } };
  }
}

const broken = (error: Error): Error =>
  error instanceof NetError ? error : new NetError(`Bağlantı koptu: ${error.message}`, { cause: error });

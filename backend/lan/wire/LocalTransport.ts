/*
 * Gives a client inside the server's own process its answers by calling answer directly, with
 * 'local' as the origin. Requests and uploads pass through #answer, which adds the token and
 * device secret of the moment. For events it subscribes to the engine and turns what toldOf yields
 * into handler calls. A stream counts as open just as long as its close function is in #open, so
 * that is added before anything is told.
 */
import { createReadStream } from 'node:fs';
import { Readable } from 'node:stream';
import type { Stored } from '#model/read.ts';
import type { Engine } from '../engine/Engine.ts';
import { localDeviceId } from '../protocol/deviceId.ts';
import { PROTO } from '../protocol/protocol.ts';
import type { EventHandlers } from '../protocol/SyncTransport.ts';
import { type Answer, type Asked, answer } from './answer.ts';
import { openingEvents, type Told, toldOf } from './serverEvents.ts';
import { blobUrl, type Reply, refusalOf, Transport } from './Transport.ts';

/** The way of the server computer's own client: its user signs in and works like everybody else. */
export class LocalTransport extends Transport {
  readonly local = true;
  readonly #engine: Engine;
  readonly #open = new Set<() => void>();

  constructor(engine: Engine) {
    super(localDeviceId(engine.serverId));
    this.#engine = engine;
  }

  protected async ask(method: string, path: string, body: Stored = {}): Promise<Reply> {
    // The copy is made only when a route reads the body, so a request refused before that costs
    // none.
    const given = await this.#answer(method, path, { body: async () => copyOf(body) });
    // Records are never changed in place, so those that are only read need no copy.
    return { status: given.status, body: method === 'POST' ? copyOf(given.body ?? null) : (given.body ?? null) };
  }

  async blobPut(sha256: string, file: string): Promise<void> {
    // The file is opened only when the content is asked for, so a refusal such as 401 leaves it
    // untouched.
    const { status, body } = await this.#answer('PUT', blobUrl(sha256), { content: () => createReadStream(file) });
    if (status !== 201) throw refusalOf(status, body);
  }

  async blobGet(): Promise<void> {
    throw new Error('Yerel istemci ekleri doğrudan okur.');
  }

  events(handlers: EventHandlers): () => void {
    let unsubscribe = () => {};
    const close = () => {
      this.#open.delete(close);
      unsubscribe();
    };
    const tell = ([name, data]: Told) => {
      if (this.#open.has(close)) handlers.onEvent(name, data);
    };
    this.#open.add(close);
    void this.#answer('GET', '/api/events').then(({ status, body, events }) => {
      // Closed while the answer was awaited: nothing is subscribed, and onClose stays silent
      // because the caller ended it.
      if (!this.#open.has(close)) return;
      if (!events) {
        close();
        handlers.onClose(refusalOf(status, body));
        return;
      }
      unsubscribe = this.#engine.subscribe((event) => {
        const told = toldOf(event, events);
        if (told) tell(told);
        // The farewell is told first, because tell drops everything once close has run. Here
        // onClose isn't called.
        if (told?.[0] === 'bye') close();
      });
      handlers.onOpen();
      for (const told of openingEvents(this.#engine)) tell(told);
    });
    return close;
  }

  destroy(): void {
    for (const close of this.#open) close();
  }

  #answer(method: string, path: string, sent: Partial<Pick<Asked, 'body' | 'content'>> = {}): Promise<Answer> {
    return answer(this.#engine, {
      method,
      path,
      proto: PROTO,
      token: this.token,
      deviceSecret: this.deviceSecret,
      from: 'local',
      // Defaults for requests that send nothing; sent comes last and replaces them.
      body: async () => ({}),
      content: () => Readable.from([]),
      ...sent,
    });
  }
}

/** A copy as it would arrive over the network. */
const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

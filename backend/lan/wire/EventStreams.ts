// The open streams of events, one for each connected client.
import type { ServerResponse } from 'node:http';
import type { AuthContext } from '../accounts/Auth.ts';
import type { Engine, EngineEvent } from '../engine/Engine.ts';
import { placeFor } from './places.ts';
import { openingEvents, type Told, toldOf } from './serverEvents.ts';

const MAX_STREAMS = 64;
const PING = 15_000; // ms
/** So much waits for a client that does not read, in bytes. When it comes again, it asks for what it has missed. */
const MOST_UNREAD = 1024 * 1024;

interface EventStream {
  response: ServerResponse;
  context: AuthContext;
  token: string | undefined;
  /** The address of the other computer. */
  address: string;
  ping: NodeJS.Timeout;
}

export class EventStreams {
  readonly #engine: Engine;
  readonly #streams = new Set<EventStream>();
  /** Their number is another one. */
  readonly #onCount: () => void;

  constructor(engine: Engine, onCount = () => {}) {
    this.#engine = engine;
    this.#onCount = onCount;
  }

  get size(): number {
    return this.#streams.size;
  }

  hasPlace(address: string): boolean {
    if (this.#streams.size < MAX_STREAMS) return true;
    const given = placeFor(address, this.#streams, (stream) => stream.address);
    if (given) this.#end(given);
    return given !== undefined;
  }

  open(response: ServerResponse, context: AuthContext, from: Pick<EventStream, 'token' | 'address'>): void {
    response.writeHead(200, {
      'content-type': 'text/event-stream; charset=utf-8',
      'cache-control': 'no-store',
      connection: 'keep-alive',
      'x-accel-buffering': 'no',
    });
    response.write('retry: 3000\n\n');
    const ping = setInterval(() => write(stream, ['ping', {}]), PING);
    const stream: EventStream = { response, context, ...from, ping };
    this.#streams.add(stream);
    this.#onCount();
    response.on('close', () => this.#end(stream));
    for (const told of openingEvents(this.#engine)) write(stream, told);
  }

  broadcast(event: EngineEvent): void {
    for (const stream of [...this.#streams]) {
      const told = toldOf(event, stream.context);
      if (!told) continue;
      write(stream, told);
      if (told[0] === 'bye') this.#end(stream);
    }
  }

  /** Ends the streams of a session, or all. */
  end(token?: string): void {
    for (const stream of [...this.#streams]) {
      if (token === undefined || stream.token === token) this.#end(stream);
    }
  }

  #end(stream: EventStream): void {
    if (!this.#streams.delete(stream)) return;
    this.#onCount();
    clearInterval(stream.ping);
    stream.response.end();
    const { id } = stream.context.device;
    // After a broken connection the new stream opens long before the old one is found to be dead.
    if ([...this.#streams].some(({ context }) => context.device.id === id)) return;
    this.#engine.dropPresence(id);
    this.#engine.dropLocks(id);
  }
}

const write = ({ response }: EventStream, [name, data]: Told): void => {
  if (response.writableLength > MOST_UNREAD) response.destroy();
  else response.write(`event: ${name}\ndata: ${JSON.stringify(data)}\n\n`);
};

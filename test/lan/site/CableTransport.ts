/*
 * Answers requests by calling the engine in this process, with Traffic standing between the two
 * for delay, reordering and loss. `ask` sends copies both ways as a queued call. `events` asks for
 * the stream in the same manner, then queues what the engine tells in a single lane, so that its
 * order holds. Both read `isOut` on arrival, and `destroy` rejects pending requests as well as
 * ending the stream.
 */
import type { Engine } from '../../../backend/lan/engine/Engine.ts';
import { NetError } from '../../../backend/lan/protocol/errors.ts';
import { PROTO } from '../../../backend/lan/protocol/protocol.ts';
import type { EventHandlers } from '../../../backend/lan/protocol/SyncTransport.ts';
import { answer } from '../../../backend/lan/wire/answer.ts';
import { openingEvents, type Told, toldOf } from '../../../backend/lan/wire/serverEvents.ts';
import { type Reply, refusalOf, Transport } from '../../../backend/lan/wire/Transport.ts';
import type { Stored } from '../../../model/read.ts';
import type { Traffic } from './Traffic.ts';

/**
 * A trip through JSON, so that sender and receiver share no object. An undefined value comes out
 * as null.
 */
const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value ?? null));

/** The way over the network, but for the sockets: requests and answers can get lost. */
export class CableTransport extends Transport {
  readonly local = false;
  /** Pulled out: nothing gets through. */
  isOut: boolean;
  /**
   * A function rather than an engine, so each request reaches the one in place when it arrives.
   */
  readonly #engine: () => Engine;
  readonly #traffic: Traffic;
  #close = () => {};
  readonly #destroyed = Promise.withResolvers<never>();

  constructor(deviceId: string, token: string, engine: () => Engine, traffic: Traffic, isOut: boolean) {
    super(deviceId);
    this.isOut = isOut;
    this.setToken(token);
    this.#engine = engine;
    this.#traffic = traffic;
  }

  #ask(method: string, path: string, body: Stored) {
    return answer(this.#engine(), {
      method,
      path,
      proto: PROTO,
      token: this.token,
      deviceId: this.deviceIdForPresence,
      from: { ip: '10.0.0.2' },
      body: async () => body,
      content: () => {
        throw new Error('No attachments here.');
      },
    });
  }

  protected ask(method: string, path: string, body: Stored = {}): Promise<Reply> {
    // Copied before queueing: what the caller changes while the request is under way must not show
    // in it.
    const sent = copyOf(body);
    const lost = () => new NetError('Zaman aşımı.');
    const arrived = this.#traffic.call(
      `${this.deviceIdForPresence} ${Math.random()}`,
      async () => {
        if (this.isOut) throw lost();
        const given = await this.#ask(method, path, sent);
        // Here the engine has already handled the request; only its answer is lost.
        if (this.isOut) throw lost();
        return { status: given.status, body: copyOf(given.body) };
      },
      lost,
    );
    return Promise.race([arrived, this.#destroyed.promise]);
  }

  events(handlers: EventHandlers): () => void {
    let isOpen = true;
    let unsubscribe = () => {};
    const lane = `${this.deviceIdForPresence} ${Math.random()}`;
    const close = () => {
      isOpen = false;
      unsubscribe();
    };
    const end = (error?: Error) => {
      // A lost message, a broken stream and a refusal can all lead here, but the handlers hear of
      // the first alone.
      if (!isOpen) return;
      close();
      handlers.onClose(error);
    };
    this.#close = () => end(new NetError('Olay akışı kapandı.'));
    const lose = this.#close;
    const put = (arrive: () => void) =>
      this.#traffic.put({ lane, arrive: () => (this.isOut ? lose() : isOpen && arrive()), lose });
    put(async () => {
      const { status, body, events } = await this.#ask('GET', '/api/events', {});
      // Without events the answer is a refusal, which closes the stream with its reason.
      if (!events) return end(refusalOf(status, body));
      const engine = this.#engine();
      const tell = ([name, data]: Told) => put(() => handlers.onEvent(name, copyOf(data)));
      unsubscribe = engine.subscribe((event) => {
        const told = toldOf(event, events);
        if (told) tell(told);
      });
      // Nothing is awaited between subscribing and the last opening event, so an event raised
      // later queues behind them all.
      put(() => handlers.onOpen());
      for (const told of openingEvents(engine)) tell(told);
    });
    return close;
  }

  breakStream(): void {
    this.#close();
  }

  async blobPut(): Promise<void> {}
  async blobGet(): Promise<void> {}
  destroy(): void {
    // Handled before it is rejected, as an unhandled rejection would otherwise be reported when no
    // request is waiting.
    this.#destroyed.promise.catch(() => {});
    this.#destroyed.reject(new NetError('Bağlantı koptu.'));
    this.#close();
  }
}

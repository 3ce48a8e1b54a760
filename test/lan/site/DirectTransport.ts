/*
 * Calls the engine's answering code directly, with no queue between, so delay and loss have to
 * come from whatever wraps this transport. `ask` and `events` share one private method that builds
 * the request, and both hand over JSON copies. A stream first asks for permission, then
 * subscribes, reports that it is open and delivers the opening events.
 */
import type { Engine } from '#backend/lan/engine/Engine.ts';
import { PROTO } from '#backend/lan/protocol/protocol.ts';
import type { EventHandlers } from '#backend/lan/protocol/SyncTransport.ts';
import { answer } from '#backend/lan/wire/answer.ts';
import { openingEvents, type Told, toldOf } from '#backend/lan/wire/serverEvents.ts';
import { type Reply, refusalOf, Transport } from '#backend/lan/wire/Transport.ts';
import type { Stored } from '#model/read.ts';

/**
 * Keeps either side from changing the other's objects; undefined turns into null.
 */
const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value ?? null));

/** The way over the network, but for the sockets. */
export class DirectTransport extends Transport {
  readonly local = false;
  readonly #engine: () => Engine;

  constructor(deviceSecret: string, engine: () => Engine) {
    super(deviceSecret);
    this.#engine = engine;
  }

  #answer(method: string, path: string, body: Stored) {
    const none = () => {
      throw new Error('No attachments here.');
    };
    // Read for each request, so a token set later counts from the next one on.
    const { token, deviceSecret } = this;
    const sent = { proto: PROTO, token, deviceSecret, from: { ip: '10.0.0.2' }, body: async () => body, content: none };
    return answer(this.#engine(), { method, path, ...sent });
  }

  protected async ask(method: string, path: string, body: Stored = {}): Promise<Reply> {
    const { status, body: answered } = await this.#answer(method, path, copyOf(body));
    return { status, body: copyOf(answered) };
  }

  events(handlers: EventHandlers): () => void {
    let isOpen = true;
    let unsubscribe = () => {};
    void this.#answer('GET', '/api/events', {}).then(({ status, body, events }) => {
      // Closed before the answer came: there is nothing to subscribe to and nobody to tell.
      if (!isOpen) return;
      if (!events) return handlers.onClose(refusalOf(status, body));
      // Checked per event, because a handler may close the stream halfway through the opening
      // events.
      const tell = ([name, data]: Told) => isOpen && handlers.onEvent(name, copyOf(data));
      const engine = this.#engine();
      unsubscribe = engine.subscribe((event) => {
        const told = toldOf(event, events);
        if (told) tell(told);
      });
      handlers.onOpen();
      openingEvents(engine).forEach(tell);
    });
    return () => {
      isOpen = false;
      unsubscribe();
    };
  }

  async blobPut(): Promise<void> {}
  async blobGet(): Promise<void> {}
  /**
   * Holds nothing of its own; pending requests are left to finish.
   */
  destroy(): void {}
}

/*
 * Wraps a transport so that its requests and its event stream pass through the shared Traffic
 * queue, where they wait, overtake one another or get lost. Through the proxy that `to` returns,
 * setToken and destroy act at once, other functions become queued calls, and plain values are read
 * straight from the transport. Whether the cable is out is looked up when a message arrives, not
 * when it is sent.
 */
import { NetError } from '#backend/lan/protocol/errors.ts';
import type { EventHandlers, SyncTransport } from '#backend/lan/protocol/SyncTransport.ts';
import type { Traffic } from './Traffic.ts';

const lost = () => new NetError('Zaman aşımı.');

/** Between a computer and the server: requests, answers and events can get lost on it, or all when it is pulled out. */
export class Cable {
  isOut = false;
  readonly #name: string;
  readonly #traffic: Traffic;
  #lanes = 0;
  #breakStream = () => {};

  constructor(name: string, traffic: Traffic) {
    this.#name = name;
    this.#traffic = traffic;
  }

  breakStream(): void {
    this.#breakStream();
  }

  /** The same transport at the far end of the cable. */
  to(transport: SyncTransport): SyncTransport {
    const destroyed = Promise.withResolvers<never>();
    destroyed.promise.catch(() => {}); // perhaps nobody waits
    const request =
      (ask: (...args: unknown[]) => Promise<unknown>) =>
      (...args: unknown[]) => {
        const arrive = async () => {
          if (this.isOut) throw lost();
          const answer = await ask.apply(transport, args);
          // The cable may have been pulled out during the work: the far end has then acted on the
          // request, though the caller sees a timeout.
          if (this.isOut) throw lost();
          return answer;
        };
        // A lane of its own lets each request overtake others, and the race frees callers still
        // waiting when the transport is destroyed.
        return Promise.race([this.#traffic.call(this.#lane(), arrive, lost), destroyed.promise]);
      };
    const own: Partial<SyncTransport> = {
      events: (handlers) => this.#events(transport, handlers),
      setToken: (token) => transport.setToken(token),
      destroy: () => {
        destroyed.reject(new NetError('Bağlantı koptu.'));
        this.#breakStream();
        transport.destroy();
      },
    };
    return new Proxy(transport, {
      get(_, name: keyof SyncTransport) {
        const value = own[name] ?? transport[name];
        return typeof value === 'function' && !own[name] ? request(value as () => Promise<unknown>) : value;
      },
    });
  }

  #lane(): string {
    return `${this.#name}'s cable ${this.#lanes++}`;
  }

  #events(transport: SyncTransport, handlers: EventHandlers): () => void {
    const lane = this.#lane();
    let isOpen = true;
    let closeFar = () => {};
    const close = () => {
      isOpen = false;
      closeFar();
    };
    const end = (error: Error = lost()) => {
      // Only the first end counts, so onClose is called at most once, and not at all after the
      // listener itself has closed.
      if (!isOpen) return;
      close();
      handlers.onClose(error);
    };
    this.#breakStream = end;
    const put = (arrive: () => void) =>
      this.#traffic.put({ lane, arrive: () => (this.isOut ? end() : isOpen && arrive()), lose: () => end() });
    put(() => {
      closeFar = transport.events({
        onOpen: () => put(() => handlers.onOpen()),
        // Pings would only fill the queue, so they stop here.
        onEvent: (name, data) => name !== 'ping' && put(() => handlers.onEvent(name, data)),
        onClose: (error) => put(() => end(error)),
      });
    });
    return close;
  }
}

// The back end's half of the bridge: takes the page's requests, answers them and sends it notifications.
import type { Protocol } from 'devtools-protocol';
import type { Command } from './devtools.ts';
import type { PageFile } from './pageFiles.ts';
import { Inbox, LONG, type Message, pack, unpack } from './wire.ts';

/** Bytes of a large answer that the page takes at a time: many small slices pass sooner than a few large ones. */
const SLICE = 48_000;
/** Slices on their way. */
const AHEAD = 16;

type Handle = (channel: string, args: unknown[]) => unknown;

export class PageBridge {
  readonly #page: Command;
  readonly #frame: string;
  readonly #origin: string;
  readonly #handle: Handle;
  #context = { id: 0, uniqueId: '' };
  #inbox = new Inbox();
  #answers = new Map<number, Uint8Array[]>();

  constructor(page: Command, frame: string, origin: string, handle: Handle) {
    this.#page = page;
    this.#frame = frame;
    this.#origin = origin;
    this.#handle = handle;
  }

  /** If it is the application's page that has come, what was on its way to or from the one before is dropped. */
  enter({ id, uniqueId, origin, auxData }: Protocol.Runtime.ExecutionContextDescription): void {
    if (!auxData.isDefault || auxData.frameId !== this.#frame || origin !== this.#origin) return;
    this.#context = { id, uniqueId };
    this.#inbox = new Inbox();
    this.#answers = new Map();
    // The browser asks the page before it closes only after a user gesture.
    this.#page('Runtime.evaluate', { expression: '0', userGesture: true, uniqueContextId: uniqueId }).catch(() => {});
  }

  receive({ executionContextId, payload }: Protocol.Runtime.BindingCalledEvent): void {
    if (executionContextId !== this.#context.id) return;
    const request = this.#inbox.take(payload);
    if (request) void this.#answer(request.number, request.message);
  }

  /** Notifications carry plain JSON: no bytes. */
  async notify(channel: string, value?: unknown): Promise<void> {
    await this.call('notify', channel, JSON.stringify(value)).catch(() => {}); // no page there to hear it
  }

  /** Calls a function of the page's half and waits for what it answers. */
  async call(name: string, ...args: unknown[]): Promise<Protocol.Runtime.RemoteObject> {
    const given = args.map((arg) => JSON.stringify(arg) ?? 'undefined');
    const { result, exceptionDetails } = await this.#page('Runtime.evaluate', {
      expression: `__shell.${name}(${given})`,
      uniqueContextId: this.#context.uniqueId,
      awaitPromise: true,
      silent: true,
    });
    if (exceptionDetails) throw new Error(`${name}: ${exceptionDetails.exception?.description}`);
    return result;
  }

  /** A piece of a large answer, by its address in the page. */
  collect(address: string): PageFile | undefined {
    const [, number, part, from, to] = /^\/~\/answers\/(\d+)\/(\d+)\/(\d+)-(\d+)$/.exec(address) ?? [];
    const body = this.#answers.get(Number(number))?.[Number(part)]?.subarray(Number(from), Number(to));
    return body && { type: 'application/octet-stream', body };
  }

  async #answer(number: number, message: Message): Promise<void> {
    const asking = this.#context;
    const gone = () => asking !== this.#context;
    try {
      const [channel, ...args] = unpack(message) as [string, ...unknown[]];
      const value = await this.#handle(channel, args);
      if (gone()) return;
      if (value === undefined) await this.call('answer', number);
      else await this.#reply(number, pack(value));
    } catch (cause) {
      const { message = String(cause), code } = (cause ?? {}) as NodeJS.ErrnoException;
      if (!gone()) await this.call('fail', number, { message, code }).catch(() => {}); // gone meanwhile
    }
  }

  async #reply(number: number, { text, parts }: Message): Promise<void> {
    const all = [...parts, text];
    const bodies = all.map((part) => Buffer.from(part));
    if (bodies.reduce((sum, { length }) => sum + length, 0) <= LONG) {
      const bytes = bodies.slice(0, -1).map((body) => body.toString('base64'));
      await this.call('answer', number, text, bytes);
      return;
    }
    const sent: Promise<unknown>[] = [];
    for (const [place, body] of bodies.entries()) {
      sent.push(this.call('part', number, typeof all[place] === 'string' ? 't' : 'b', body.length));
      for (let from = 0; from < body.length; from += SLICE) {
        if (sent.length > AHEAD) await sent.shift();
        sent.push(this.call('slice', number, body.toString('base64', from, from + SLICE)));
      }
    }
    await Promise.all([...sent, this.call('answer', number)]);
  }
}

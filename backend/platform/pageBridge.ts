// The back end's half of the bridge: takes the page's requests, answers them and sends it notifications.
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Protocol } from 'devtools-protocol';
import type { Command } from './devtools.ts';
import { Inbox, LONG, type Message, pack, unpack } from './wire.ts';

/** Bytes of a large answer that the page takes at a time: many small slices pass sooner than a few large ones. */
const SLICE = 48_000;
/** What the page answers later; the rest it answers at once. */
const LATER = ['ask', 'arrived'];
/** Slices on their way. */
const AHEAD = 16;

const compress = promisify(gzip);

type Handle = (channel: string, args: unknown[]) => unknown;

export class PageBridge {
  readonly #page: Command;
  readonly #frame: string;
  readonly #origin: string;
  readonly #handle: Handle;
  #context = { id: 0, uniqueId: '' };
  #inbox = new Inbox();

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
  call(name: string, ...args: unknown[]): Promise<Protocol.Runtime.RemoteObject> {
    return this.#callIn(this.#context.uniqueId, name, ...args);
  }

  async #callIn(uniqueContextId: string, name: string, ...args: unknown[]): Promise<Protocol.Runtime.RemoteObject> {
    const given = args.map((arg) => JSON.stringify(arg) ?? 'undefined');
    const { result, exceptionDetails } = await this.#page('Runtime.evaluate', {
      expression: `__shell.${name}(${given})`,
      uniqueContextId,
      awaitPromise: LATER.includes(name), // sooner without it
      silent: true,
    });
    if (exceptionDetails) throw new Error(`${name}: ${exceptionDetails.exception?.description}`);
    return result;
  }

  async #answer(number: number, message: Message): Promise<void> {
    const asking = this.#context.uniqueId; // a page that has come since numbers its requests anew
    const tell = (name: string, ...args: unknown[]) => this.#callIn(asking, name, number, ...args);
    try {
      const [channel, ...args] = unpack(message) as [string, ...unknown[]];
      const value = await this.#handle(channel, args);
      if (value === undefined) await tell('answer');
      else await reply(tell, pack(value));
    } catch (cause) {
      const { message = String(cause), code, en } = (cause ?? {}) as NodeJS.ErrnoException & { en?: string };
      await tell('fail', { message, code, en }).catch(() => {}); // gone meanwhile
    }
  }
}

type Tell = (name: string, ...args: unknown[]) => Promise<unknown>;

async function reply(tell: Tell, { text, parts }: Message): Promise<void> {
  if (parts.reduce((sum, part) => sum + part.length, text.length) <= LONG) {
    await tell('answer', text, ...parts.map((part) => Buffer.from(part).toString('base64'))); // long texts are not among them
    return;
  }
  const all = await Promise.all(
    [...parts, text].map(async (part) =>
      typeof part === 'string'
        ? { kind: 't', bytes: await compress(part, { level: 1 }) } // records shrink to a tenth, in less time than they take to pass
        : { kind: 'b', bytes: Buffer.from(part.buffer, part.byteOffset, part.byteLength) },
    ),
  );
  const steps = (function* () {
    for (const { kind, bytes } of all) {
      yield tell('part', kind, bytes.length);
      for (let from = 0; from < bytes.length; from += SLICE)
        yield tell('slice', bytes.toString('base64', from, from + SLICE));
    }
  })();
  const lane = async () => {
    for (const step of steps) await step;
  };
  await Promise.all(Array.from({ length: AHEAD }, lane));
  await tell('arrived');
}

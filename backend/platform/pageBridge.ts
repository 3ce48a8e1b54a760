// The back end's half of the bridge: takes the page's requests, answers them and sends it notifications.
import type { Protocol } from 'devtools-protocol';
import type { Command } from './devtools.ts';
import { Inbox, LONG, type Message, pack, unpack } from './wire.ts';

/** Where the page collects a large answer: quicker than telling it, and the page does not stand still. */
const ANSWERS = '/~/answers/';

type Context = Pick<Protocol.Runtime.ExecutionContextDescription, 'id' | 'uniqueId'>;

export class PageBridge {
  readonly #page: Command;
  readonly #handle: (channel: string, args: unknown[]) => unknown;
  #answers = new Map<number, Buffer>();
  #inbox = new Inbox();
  #context: Context = { id: 0, uniqueId: '' };

  constructor(page: Command, handle: (channel: string, args: unknown[]) => unknown) {
    this.#page = page;
    this.#handle = handle;
  }

  /** A new page has come. What was on its way to or from the one before is dropped. */
  enter(context: Context): void {
    this.#context = context;
    this.#inbox = new Inbox();
    this.#answers = new Map();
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
  collect(address: string): Buffer | undefined {
    const [, number, from, to] = /^\/~\/answers\/(\d+)\/(\d+)-(\d+)$/.exec(address) ?? [];
    return this.#answers.get(Number(number))?.subarray(Number(from), Number(to));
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
    const bodies = parts.map((part) => (typeof part === 'string' ? Buffer.from(part) : part));
    if (bodies.reduce((sum, { length }) => sum + length, text.length) <= LONG) {
      await this.call(
        'answer',
        number,
        text,
        bodies.map((body) => Buffer.from(body).toString('base64')),
      );
      return;
    }
    const answers = this.#answers;
    const message = Buffer.from(text);
    answers.set(number, Buffer.concat([...bodies, message]));
    const sizes = parts.map((part, place) => [typeof part === 'string' ? 't' : 'b', bodies[place]?.length]);
    sizes.push(['t', message.length]);
    await this.call('collect', number, `${ANSWERS}${number}`, sizes).finally(() => answers.delete(number));
  }
}

// Everything that is on its way between the pages, their back ends and the server. It arrives when chance says so.
import { setImmediate } from 'node:timers/promises';
import type { Chance } from './Chance.ts';

interface Message {
  /** Messages of one lane arrive in their order. */
  lane: string;
  arrive(): unknown;
  /** What happens instead when it can get lost. */
  lose?: () => unknown;
}

export class Traffic {
  readonly #chance: Chance;
  #messages: Message[] = [];
  #answers = 0;
  /** Requests with which the server is busy. */
  #asked = 0;
  /** How likely a message gets lost. */
  loss = 0;

  constructor(chance: Chance) {
    this.#chance = chance;
  }

  get isEmpty(): boolean {
    return this.#messages.length === 0;
  }

  put(message: Message): void {
    this.#messages.push(message);
  }

  /** One leg of a call, and then the other. */
  call<Answer>(lane: string, work: () => Promise<Answer>, lost?: () => Error): Promise<Answer> {
    const { promise, resolve, reject } = Promise.withResolvers<Answer>();
    const lose = lost && (() => reject(lost()));
    const arrive = async () => {
      if (lost) this.#asked++;
      const back = await work().then(
        (answer) => () => resolve(answer),
        (error) => () => reject(error),
      );
      if (lost) this.#asked--;
      this.put({ lane: `${lane}, back ${this.#answers++}`, arrive: back, ...(lose && { lose }) });
    };
    this.put({ lane, arrive, ...(lose && { lose }) });
    return promise;
  }

  /** Lets one arrive. */
  async move(): Promise<void> {
    const lanes = new Map<string, Message>();
    for (const message of this.#messages) if (!lanes.has(message.lane)) lanes.set(message.lane, message);
    const message = this.#chance.pick([...lanes.values()]);
    if (!message) return;
    this.#messages = this.#messages.filter((one) => one !== message);
    if (message.lose && this.#chance.is(this.loss)) message.lose();
    else void message.arrive();
    do await settled();
    while (this.#asked > 0);
  }
}

const DISK = ['FSReqPromise', 'FSReqCallback', 'CloseReq'];

/** Waits until nothing moves any more but what waits for a timer or for the traffic. */
export async function settled(): Promise<void> {
  for (let quiet = 0; quiet < 3; quiet++) {
    await setImmediate();
    if (process.getActiveResourcesInfo().some((name) => DISK.includes(name))) quiet = -1;
  }
}

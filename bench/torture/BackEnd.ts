// One running application without its window: a process of its own, which answers the requests of a page.
import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { DataNotice } from '#bridge/data.ts';
import type { Requests } from '#bridge/requests.ts';

export interface ToBackEnd {
  id: number;
  channel: string;
  args: unknown[];
  /** What the user picks in the dialogs that open. */
  choice: string[] | null;
}
export interface FromBackEnd {
  id: number;
  value: unknown;
  failure?: { message: string; code?: string | undefined };
  /** What the page shows the user. */
  told: DataNotice[];
}

const PATIENCE = 30_000; // ms, for one answer

export class BackEnd {
  readonly #process: ChildProcess;
  readonly #waiting = new Map<number, PromiseWithResolvers<unknown>>();
  #requests = 0;
  #gone = false;

  /**
   * `args` are the application's own folder and the drawings that the user has chosen. Files beyond the limit can't be
   * written; 0 is none. `died` hears why the process has ended by itself.
   */
  constructor(args: string[], home: string, limit: number, died: (why: string) => void) {
    const limited = {
      execPath: '/bin/sh',
      execArgv: ['-c', `ulimit -f ${Math.ceil(limit / 512)}; exec "$0" "$@"`, process.execPath],
    };
    this.#process = fork(path.join(import.meta.dirname, 'backEndProcess.ts'), args, {
      env: { ...process.env, HOME: home, TRIVANE_DATA_ROOT: undefined },
      stdio: ['ignore', 'ignore', 'pipe', 'ipc'],
      ...(limit > 0 && limited),
    });
    let errors = '';
    this.#process.stderr?.on('data', (text) => {
      errors = (errors + text).slice(-1000);
    });
    this.#process.on('message', ({ id, value, failure, told }: FromBackEnd) => {
      for (const notice of told) this.hear(notice);
      if (failure === undefined) this.#waiting.get(id)?.resolve(value ?? null);
      else this.#waiting.get(id)?.reject(Object.assign(new Error(failure.message), { code: failure.code }));
      this.#waiting.delete(id);
    });
    this.#process.once('exit', () => {
      if (!this.#gone) died(errors);
      this.#gone = true;
      for (const { reject } of this.#waiting.values()) reject(new Error('The back end is gone.'));
    });
  }

  get gone(): boolean {
    return this.#gone;
  }

  /** Takes what the user is told, before the answer to the request comes. */
  protected hear(_notice: DataNotice): void {}

  /** `choice` is what the user picks in the dialogs that open. */
  request<Name extends keyof Requests>(
    channel: Name,
    args: Parameters<Requests[Name]>,
    choice: string[] | null = null,
  ) {
    return this.#send({ channel, args, choice }) as Promise<Awaited<ReturnType<Requests[Name]>>>;
  }

  /** Writes the last of everything, as when the user closes the window. */
  async close(): Promise<void> {
    await this.#send({ channel: 'finish', args: [], choice: null });
    await this.end();
  }

  /** Puts the process to sleep like its computer; Windows can't do that to a single process. */
  async sleep(ms: number): Promise<void> {
    this.#process.kill('SIGSTOP');
    await sleep(ms);
    this.#process.kill('SIGCONT');
  }

  async end(): Promise<void> {
    if (this.#gone) return;
    this.#gone = true;
    const ended = once(this.#process, 'exit');
    this.#process.kill('SIGKILL');
    await ended;
  }

  async #send(request: Omit<ToBackEnd, 'id'>): Promise<unknown> {
    if (this.#gone) throw new Error('The back end is gone.');
    const answer = Promise.withResolvers<unknown>();
    const message: ToBackEnd = { id: this.#requests++, ...request };
    this.#waiting.set(message.id, answer);
    this.#process.send(message, () => {}); // it was killed just now
    const late = setTimeout(() => answer.reject(new Error(`No answer to ${request.channel}`)), PATIENCE);
    return answer.promise.finally(() => clearTimeout(late));
  }
}

// One of several computers of a test, each with an application, folders and a process of its own.
import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { AppWindow } from '#backend/platform/window.ts';
import { drive } from '../app/driver.ts';
import { greeted } from '../app/greeted.ts';
import { keepQuiet } from '../app/quietNetwork.ts';
import { until } from '../app/until.ts';
import { END, type Order, type Reply } from './applicationProcess.ts';

const SCRIPT = path.join(import.meta.dirname, 'applicationProcess.ts');

type Begin = (program: string, args: string[], env: NodeJS.ProcessEnv) => ChildProcess;

const beginHere: Begin = (_, [script = '', ...args], env) => fork(script, args, { env: { ...process.env, ...env } });

export type Computer = Awaited<ReturnType<typeof startComputer>>;

/** The folder is that of an earlier run, or a new one. `begin` starts a program on the computer. */
export async function startComputer(given?: string, begin = beginHere) {
  const folder = given ?? (await mkdtemp(path.join(tmpdir(), 'trivane-')));
  await keepQuiet(path.join(folder, 'app'));
  await greeted(path.join(folder, 'app'));
  const application = begin(process.execPath, [SCRIPT], {
    TRIVANE_USER_DATA: path.join(folder, 'app'),
    TRIVANE_DATA_ROOT: path.join(folder, 'data'),
    TRIVANE_BROWSER_ARGS: '--headless=new --accept-lang=tr-TR',
  });
  const exited = once(application, 'exit');
  const { window, loads } = await steer(application, exited);
  const driver = await drive(window);
  const ready = () => until(() => driver.js('!!globalThis.useLan && document.querySelector("button") !== null'));
  await ready();

  return {
    ...driver,
    folder,
    /** Asks the back end as the page does, such as `ask('lan.login', …)`. */
    ask: <T>(method: string, ...args: unknown[]): Promise<T> =>
      driver.js(`api.${method}(${args.map((arg) => JSON.stringify(arg)).join()})`),
    /** Runs what has the page loaded anew, and waits for that. */
    async reloaded<T>(work: () => Promise<T>): Promise<T> {
      const before = loads();
      const answer = await work();
      await until(() => loads() > before);
      await ready();
      return answer;
    },
    /** Like a power cut. */
    async kill() {
      application.kill('SIGKILL');
      await exited;
    },
    async end() {
      await driver.end();
      await exited;
    },
  };
}

/** The window of another process, as far as a driver needs it, and how often its page was loaded. */
async function steer(application: ChildProcess, exited: Promise<unknown>) {
  const ended = exited.then(() => {
    throw new Error('The application has ended.');
  });
  ended.catch(() => {}); // whoever waits for an answer is told
  const waiting = new Map<number, PromiseWithResolvers<unknown>>();
  const opened = Promise.withResolvers<void>();
  let loads = 0;
  let orders = 0;
  application.on('message', (reply: Reply) => {
    const { number } = reply;
    if ('error' in reply) waiting.get(number)?.reject(new Error(reply.error));
    else if (number > 0) waiting.get(number)?.resolve(reply.answer);
    else if (reply.answer === 'navigate') loads++;
    else opened.resolve();
    waiting.delete(number);
  });
  function order(method: string, params?: unknown): Promise<unknown> {
    const answer = Promise.withResolvers<unknown>();
    const next: Order = { number: ++orders, method, params };
    waiting.set(next.number, answer);
    application.send(next, (error) => error && answer.reject(error));
    return Promise.race([answer.promise, ended]);
  }
  await Promise.race([opened.promise, ended]);
  return { window: { page: order, destroy: () => order(END) } as unknown as AppWindow, loads: () => loads };
}

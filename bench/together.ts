// How soon a colleague has a weld that was just changed, and how long both pages stand still for it. The baseline is a bare
// window that sends the same log to its back end and gets it back.
import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { greeted } from '../test/app/greeted.ts';
import { keepQuiet } from '../test/app/quietNetwork.ts';
import type { Reply } from '../test/lan/applicationProcess.ts';
import { openBareWindow, STANDSTILL } from './bareWindow.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';

const ROUNDS = 9;
const LIMITS = { time: 2, standstill: 3 };
const PORT = 47_690;
const ADMIN = { username: 'sef', password: 'gizli-1234' };

type Js = <Result>(expression: string) => Promise<Result>;

export default async function bench(): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-bench-together-'));
  const project = generatedWeldLog();
  const log = JSON.stringify({ version: 1, projects: [project], activeId: project.id });
  const all: ChildProcess[] = [];
  const open = async (name: string, content?: string) => {
    const data = path.join(folder, name, 'data/Veri');
    await mkdir(data, { recursive: true });
    await keepQuiet(path.join(folder, name, 'app'));
    await greeted(path.join(folder, name, 'app'));
    if (content) await writeFile(path.join(data, 'weldlog.json'), content);
    const { child, js } = await openApplication(path.join(folder, name));
    all.push(child);
    return js;
  };
  try {
    const server = await open('server', log);
    const setup = { serverName: 'Büro', port: PORT, name: '', ...ADMIN };
    await server(`api.lan.serverSetup(${JSON.stringify(setup)})`);
    const site = await open('site');
    await site(`api.lan.probe('127.0.0.1', ${PORT}).then((at) => api.lan.trust('127.0.0.1', ${PORT}, at.fingerprint))`);
    await site(`api.lan.login(${JSON.stringify({ ...ADMIN, remember: true })})`);
    for (const page of [server, site]) await loaded(page, project.welds.length);

    const bare = await openBareWindow(path.join(folder, 'bare'), (channel, args) =>
      channel === 'echo' ? args[0] : log,
    );
    await bare.js(`bridge.request('log').then((log) => void Object.assign(globalThis, { log }))`);
    const times = { together: [] as number[], baseline: [] as number[], parse: [] as number[] };
    const stands = { sender: [] as number[], receiver: [] as number[] };
    for (let round = 0; round <= ROUNDS; round++) {
      const arrived = site<number>(`(${STANDSTILL})(() => new Promise((done) => {
        const end = useWeldLog.subscribe(({ projects }) => {
          if (projects[0].welds[77].note === '${round}') done(end());
        });
      }))`);
      await site('0'); // it listens
      await server(`useWeldLog.getState().updateWeld('w77', (weld) => ({ ...weld, note: '${round}' }))`);
      const begin = performance.now();
      const sent = server<number>(`(${STANDSTILL})(() => flushRecords())`);
      const receiver = await arrived;
      const together = performance.now() - begin;
      const sender = await sent;
      const start = performance.now();
      await bare.js(`bridge.request('echo', log).then(() => 0)`);
      const baseline = performance.now() - start;
      const parsed = await bare.js('((begin) => (JSON.parse(log), performance.now() - begin))(performance.now())');
      const parse: number = parsed.result.value;
      if (round === 0) continue; // the first one warms up
      times.together.push(together);
      times.baseline.push(baseline);
      times.parse.push(parse);
      stands.sender.push(sender);
      stands.receiver.push(receiver);
    }
    await bare.window.destroy();
    const [together, baseline, parse] = [times.together, times.baseline, times.parse].map(median) as [
      number,
      number,
      number,
    ];
    const ratio = (ms: number, of: number) => (ms / of).toFixed(2);
    console.log(`one weld of ${project.welds.length} is in the other page's store after ${together.toFixed(0)} ms`);
    console.log(`  ${ratio(together, baseline)} × moving the log there and back (at most ${LIMITS.time})`);
    for (const [who, longest] of Object.entries(stands))
      console.log(
        `  the ${who}'s page stands still for ${ratio(median(longest), parse)} × JSON.parse of it (at most ${LIMITS.standstill})`,
      );
  } finally {
    for (const child of all) child.kill();
    await Promise.all(all.map((child) => child.exitCode ?? child.signalCode ?? once(child, 'exit')));
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** An application in a process of its own. */
async function openApplication(folder: string): Promise<{ child: ChildProcess; js: Js }> {
  const child = fork(path.join(import.meta.dirname, '../test/lan/applicationProcess.ts'), {
    env: {
      ...process.env,
      TRIVANE_USER_DATA: path.join(folder, 'app'),
      TRIVANE_DATA_ROOT: path.join(folder, 'data'),
      TRIVANE_BROWSER_ARGS: '--headless=new',
    },
  });
  const waiting = new Map<number, PromiseWithResolvers<unknown>>();
  child.on('message', (reply: Reply) => {
    const asked = waiting.get(reply.number);
    if ('error' in reply) asked?.reject(new Error(reply.error));
    else asked?.resolve(reply.answer);
  });
  await once(child, 'message');
  let last = 0;
  const page = async (method: string, params?: object) => {
    const answer = Promise.withResolvers<unknown>();
    waiting.set(++last, answer);
    child.send({ number: last, method, params });
    return answer.promise;
  };
  const js: Js = async <Result>(expression: string) => {
    const params = { expression, awaitPromise: true, returnByValue: true };
    const answer = (await page('Runtime.evaluate', params)) as {
      result: { value: Result };
      exceptionDetails?: { exception?: { description?: string } };
    };
    if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.exception?.description);
    return answer.result.value;
  };
  await untilTrue(js, 'globalThis.useWeldLog !== undefined');
  return { child, js };
}

async function untilTrue(js: Js, expression: string): Promise<void> {
  // The page may just be loading anew.
  while (!(await js<boolean>(expression).catch(() => false))) await new Promise((resolve) => setTimeout(resolve, 50));
}

const loaded = (js: Js, count: number) =>
  untilTrue(
    js,
    `useWeldLog.getState().load().then(() => useWeldLog.getState().projects[0]?.welds.length === ${count} && !useLan.getState().status.readOnly)`,
  );

// How soon the window shows its first screen, and what a request to the back end and back costs.
import { execFileSync } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { greeted } from '../test/app/greeted.ts';
import { openBareWindow, STANDSTILL } from './bareWindow.ts';
import { median } from './median.ts';
import { within } from './within.ts';

const ARGS = ['--headless=new'];
const SIZE = 20_000_000;
const PAINTED = 'new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))';

export default async function (): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-bench-'));
  try {
    await firstScreen(folder);
    await requests(folder);
  } finally {
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

function print(what: string, ms: number, baseline: number, than: string, limit: number): void {
  const [own, least] = [ms, baseline].map((time) => time.toFixed(ms < 10 ? 2 : 0));
  console.log(`${what.padEnd(22)}${own} ms, ${than} ${least}: ${within(ms / baseline, limit)}`);
}

/** Takes the runs in turn, so that all meet the same machine. */
async function inTurn(rounds: number, ...runs: (() => unknown)[]): Promise<number[]> {
  const times = runs.map((): number[] => []);
  for (let round = 0; round < rounds; round++) {
    for (const [place, run] of runs.entries()) {
      const begin = performance.now();
      await run();
      times[place]?.push(performance.now() - begin);
    }
  }
  return times.map(median);
}

async function firstScreen(folder: string): Promise<void> {
  await greeted(path.join(folder, 'application'));
  const run = (what: keyof typeof screens) => () =>
    execFileSync(process.execPath, [import.meta.filename, what, path.join(folder, what)]);
  await inTurn(4, run('application'), run('empty')); // the browsers settle into their profiles
  const [application = 0, empty = 0] = await inTurn(11, run('application'), run('empty'));
  print('first screen', application, empty, 'Node and the browser with an empty window', 1.5);
}

/** Each runs in a process of its own, which ends as soon as the screen is painted; the browser ends with it. */
const screens = {
  async application(folder: string) {
    process.env.TRIVANE_USER_DATA = folder;
    process.env.TRIVANE_DATA_ROOT = path.join(folder, 'data');
    process.env.TRIVANE_BROWSER_ARGS = ARGS.join(' ');
    const { start } = await import('#backend/app/start.ts');
    const app = await start();
    const expression = `new Promise((done) => {
      const look = () => requestAnimationFrame(document.querySelector('#root *') ? done : look);
      look();
    }).then(() => ${PAINTED})`;
    await app?.window.page('Runtime.evaluate', { expression, awaitPromise: true });
  },
  async empty(folder: string) {
    const { browsers } = await import('#backend/platform/browser.ts');
    const { startBrowser } = await import('#backend/platform/launch.ts');
    const { tools } = await startBrowser(browsers()[0] ?? '', folder, ARGS);
    for (let painted = false; !painted; ) {
      const page = (await tools.send('Target.getTargets')).targetInfos.find(({ type }) => type === 'page');
      if (!page) continue;
      const { sessionId } = await tools.send('Target.attachToTarget', { targetId: page.targetId, flatten: true });
      const paint = tools.send('Runtime.evaluate', { expression: PAINTED, awaitPromise: true }, sessionId);
      painted = await paint.then(
        () => true,
        () => false,
      ); // asked just before the page came
    }
  },
};

async function requests(folder: string): Promise<void> {
  const bytes = new Uint8Array(SIZE).fill(7);
  const { window, js } = await openBareWindow(folder, (channel) => (channel === 'load' ? bytes : null));
  await js(`globalThis.bytes = new Uint8Array(${SIZE}).fill(7); 0`);

  const hundred = (run: string) => () => js(`(async () => { for (let i = 0; i < 100; i++) await ${run}; })()`);
  const small = await inTurn(7, hundred(`bridge.request('nothing')`), async () => {
    for (let i = 0; i < 100; i++) await js('0');
  });
  const [request = 0, command = 0] = small.map((ms) => ms / 100);
  print('small request', request, command, 'a bare command to the browser', 1.5);

  const [save = 0, load = 0, pack = 0] = await inTurn(
    7,
    () => js(`bridge.request('save', bytes)`),
    () => js(`bridge.request('load').then(() => 0)`), // the browser can't hand out so many bytes as a value
    () => Buffer.from(JSON.parse(JSON.stringify(Buffer.from(bytes).toString('base64'))), 'base64'),
  );
  print('20 MB to the back end', save, pack, 'making a message of them and reading it', 8);
  print('20 MB to the page', load, pack, 'making a message of them and reading it', 8);
  for (const [name, run] of [
    ['to the back end', `bridge.request('save', bytes)`],
    ['to the page', `bridge.request('load')`],
  ]) {
    const times: number[] = [];
    for (let round = 0; round < 7; round++) times.push((await js(`(${STANDSTILL})(() => ${run})`)).result.value);
    console.log(`Meanwhile the page stands still for at most ${median(times).toFixed(0)} ms (${name})`);
  }
  await window.destroy();
}

if (import.meta.main) {
  const [, , what, folder = ''] = process.argv;
  await screens[what as keyof typeof screens](folder);
  process.exit();
}

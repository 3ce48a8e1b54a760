// From the press that starts the demo to the drawing of the example, beside what can't be spared one after the other:
// building the example, writing its files with a flush each, and loading the page anew.
import { execFileSync } from 'node:child_process';
import { mkdtemp, open, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const LIMIT = 1.5;
const RUNS = 5;

export default function (): void {
  const found = Array.from({ length: RUNS }, () => ({ ...run('press'), ...run('build') }));
  const [press, build, write, reload] = (['press', 'build', 'write', 'reload'] as const).map((what) =>
    median(found.map((one) => one[what] ?? Number.NaN)),
  ) as [number, number, number, number];
  const ratio = press / (build + write + reload);
  const parts = `building ${build.toFixed(0)}, writing ${write.toFixed(0)}, page ${reload.toFixed(0)}`;
  console.log(`the example is there  ${press.toFixed(0)} ms, its parts ${parts}: ${within(ratio, LIMIT)}`);
}

/** Each in a process of its own: the first demo of a run also has to load what builds it. */
const run = (what: keyof typeof steps): Record<string, number> =>
  JSON.parse(
    execFileSync(process.execPath, [import.meta.filename, what], { encoding: 'utf8' })
      .trim()
      .split('\n')
      .at(-1) ?? '',
  );

async function time(work: () => Promise<unknown>): Promise<number> {
  const begin = performance.now();
  await work();
  return performance.now() - begin;
}

const SHOWN = `globalThis.useStore?.getState().filePath?.includes('_Demo') && document.querySelector('.canvas svg') !== null`;
const PAINTED = 'new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))';

const steps = {
  async press() {
    const page = path.join(import.meta.dirname, '../dist/kit');
    const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
    const there = async (expression: string) => {
      while (!(await js(expression).catch(() => false)));
    };
    const shown = () => there(`${SHOWN} && ${PAINTED}.then(() => true)`);
    const button = `[...document.querySelectorAll('button')].find((one) => one.textContent === 'Demo veri setini başlat')`;
    await there('globalThis.useStore !== undefined');
    await js('loadAhead().then(() => useStore.getState().setShortcutsOpen(true))');
    await there(`${button} !== undefined`);
    const press = await time(() => js(`${button}.click()`).then(shown));
    const reload = await time(async () => {
      await js('delete globalThis.useStore');
      await window.reload();
      await shown();
    });
    const write = await time(() => writeOneByOne(path.join(process.env.TRIVANE_DATA_ROOT ?? '', '_Demo')));
    await end();
    return { press, reload, write };
  },
  async build() {
    const build = await time(async () => {
      const { buildDemoDataset } = await import('#model/demo/assembly/buildDemoDataset.ts');
      buildDemoDataset(new Date(), { root: '/', sep: '/' });
    });
    return { build };
  },
};

async function writeOneByOne(from: string): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-bench-'));
  for (const [i, name] of (await listFiles(from)).entries()) {
    await using file = await open(path.join(folder, `${i}`), 'w');
    await file.writeFile(await readFile(path.join(from, name)));
    await file.sync();
  }
  await rm(folder, { recursive: true });
}

if (import.meta.main) {
  console.log(JSON.stringify(await steps[process.argv[2] as keyof typeof steps]()));
  process.exit();
}

// What a tick of the field page's clock costs while three tests are timed at once, beside the same with hardly any passes.
import path from 'node:path';
import { newSession } from '#model/field/fieldSession.ts';
import { setPassValue } from '#model/field/passPlan.ts';
import { startTimer } from '#model/field/passTimer.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const RUNS = 200;
const COUNTS = [3, 400];
const VALUES = { process: '135', filler: 'G3Si1', wireDia: '1.2', current: '200-220', voltage: '24-27' } as const;

/** Three tests, of which the first has all passes but two. */
function fieldFile(passes: number): string {
  const sessions = [passes - 2, 1, 1].map((passCount) => {
    const values = Object.entries(VALUES) as [keyof typeof VALUES, string][];
    const filled = values.reduce((now, [key, text]) => setPassValue(now, 1, key, text), newSession({ passCount }));
    const [first, ...others] = filled.passes.map((pass) => ({ ...pass, lengthMm: '300' }));
    if (!first) throw new Error('A test has a pass.');
    return { ...filled, passes: [{ ...first, timer: startTimer(first.timer, Date.now()) }, ...others] };
  });
  return JSON.stringify({ version: 1, activeId: sessions[0]?.id, sessions });
}

const PAGE = `
  globalThis.frame = () => new Promise(requestAnimationFrame);
  globalThis.opened = async () => {
    useStore.getState().setView('field');
    while (!document.querySelector('tr [data-stopwatch]')) await frame();
  };
  /** Until everything is drawn and laid out, in ms. */
  globalThis.tick = async () => {
    await frame();
    const begin = performance.now();
    useField.getState().tick();
    await new Promise((done) => queueMicrotask(() => queueMicrotask(done)));
    document.body.getBoundingClientRect();
    return performance.now() - begin;
  };`;

export default async function bench(): Promise<void> {
  const [few = 0, many = 0] = [await tickOf(COUNTS[0] ?? 0), await tickOf(COUNTS[1] ?? 0)];
  console.log(`  a tick among ${COUNTS[0]} passes ${few.toFixed(2)} ms, among ${COUNTS[1]} ${many.toFixed(2)} ms`);
  console.log(`  ${within(many / few, 2)}`);
}

async function tickOf(passes: number): Promise<number> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { js, end } = await openPage({ page, start: '/dev/app.html' });
  try {
    while (!(await js('globalThis.useField !== undefined')));
    await js(`api.field.save(${JSON.stringify(fieldFile(passes))}).then(() => { ${PAGE} return opened(); })`);
    const times: number[] = [];
    for (let run = 0; run < RUNS; run++) times.push(await js<number>('tick()'));
    return median(times);
  } finally {
    await end();
  }
}

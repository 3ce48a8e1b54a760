// What the welder register costs, beside reading its text: each run has a register that nothing is known of yet. Then how
// soon its page shows a new name, beside a register of a few.
import path from 'node:path';
import { addDays } from '#model/days.ts';
import { canWeld } from '#model/qualification/coverage/canWeld.ts';
import { qualificationStatus } from '#model/qualification/validity/qualificationStatus.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { readWelders } from '#model/qualification/weldersFile.ts';
import { press, type } from '../test/app/keyboard.ts';
import { generatedWelders } from './generatedWelders.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const [FEW, WELDERS, RUNS] = [20, 2000, 25];
const FIRST_TEST = '2024-01-10';
const TODAY = addDays(FIRST_TEST, 600);

const allStatuses = (welders: readonly WelderRecord[], today: string) => {
  for (const { qualifications } of welders)
    for (const certificate of qualifications) qualificationStatus(certificate, today, qualifications);
};

const DAYS = Array.from({ length: 400 }, (_, day) => addDays(TODAY, day));
const JOB = { process: '135', weld: 'BW', product: 'P', position: 'PF', thickness: 10 } as const;
const manyWelds = (welders: readonly WelderRecord[]) => {
  for (let weld = 0; weld < 40_000; weld++) {
    const [welder, day] = [welders[weld % welders.length], DAYS[weld % DAYS.length]];
    if (welder && day) canWeld(welder, JOB, day);
  }
};

/** How many times as long as the baseline each may take. */
const MEASURED: readonly [name: string, limit: number, work: (welders: readonly WelderRecord[]) => void][] = [
  ['status of all certificates', 1, (welders) => allStatuses(welders, TODAY)],
  ['the same on the next day', 1, (welders) => allStatuses(welders, addDays(TODAY, 1))],
  ['who may make 40,000 welds', 5, manyWelds],
];

export default async function bench(): Promise<void> {
  rateRegister();
  const [few, many] = [await newName(FEW), await newName(WELDERS)];
  console.log(`A new name stands in the list, ms (median of ${RUNS})`);
  console.log(`  ${FEW} welders ${few.toFixed(0)}, ${WELDERS} welders ${many.toFixed(0)}   ${within(many / few, 2)}`);
}

function rateRegister(): void {
  const text = JSON.stringify({ version: 1, welders: generatedWelders(WELDERS, FIRST_TEST), cardSeq: {} });
  const baseline: number[] = [];
  const times = MEASURED.map((): number[] => []);
  for (let run = 0; run < RUNS; run++) {
    let stored: unknown;
    baseline.push(timed(() => (stored = JSON.parse(text))));
    const { welders } = readWelders(stored);
    for (const [place, [, , work]] of MEASURED.entries()) times[place]?.push(timed(() => work(welders)));
  }
  const least = median(baseline);
  console.log(`${WELDERS} welders, ms (median of ${RUNS}); JSON.parse of the register ${least.toFixed(0)}`);
  for (const [place, [name, limit]] of MEASURED.entries()) {
    const ms = median(times[place] ?? []);
    console.log(`  ${name.padEnd(28)}${ms.toFixed(0).padStart(5)}   ${within(ms / least, limit)}`);
  }
}

function timed(work: () => void): number {
  const begin = performance.now();
  work();
  return performance.now() - begin;
}

/** What the page is asked to do. */
const PAGE = `
  const until = async (ready) => { while (!ready()) await new Promise(requestAnimationFrame); };
  const list = () => document.querySelector('[role=grid]');
  const nameBox = () => [...document.querySelectorAll('[data-record-detail] label')]
    .find(({ textContent }) => textContent === 'Ad soyad')?.control;
  /** From the key that takes the typed name to the end of the frame in which the list has it, in ms. */
  const nextName = () => new Promise((done) => addEventListener('keydown', async ({ target: { value } }) => {
    const begin = performance.now();
    await until(() => list().textContent.includes(value));
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => done(performance.now() - begin);
    port2.postMessage(0);
  }, { capture: true, once: true }));`;

async function newName(welders: number): Promise<number> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  try {
    while (!(await js('globalThis.useStore !== undefined')));
    const register = JSON.stringify({ version: 1, welders: generatedWelders(welders, FIRST_TEST), cardSeq: {} });
    await js(`${PAGE} api.welders.save(${JSON.stringify(register)})`);
    await js(`setLanguage('tr'); localStorage.setItem('vnl.tools.tab', 'welders'); useStore.getState().setView('tools');
      until(list).then(() => list().focus())`);
    await press(window, 'ArrowDown', 'Enter');
    const times: number[] = [];
    for (let run = 0; run < RUNS; run++) {
      await js('until(nameBox).then(() => { nameBox().focus(); nameBox().select(); })');
      await type(window, `Ayşe ${run}`);
      await js('globalThis.shown = nextName(); 0');
      await press(window, 'Enter');
      times.push(await js<number>('shown'));
    }
    return median(times);
  } finally {
    await end();
  }
}

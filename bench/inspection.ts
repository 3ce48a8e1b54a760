// What the inspections cost, beside reading their text: each run has a file of which nothing is known yet. Then how soon
// the page shows what is typed, beside a file of a few.
import path from 'node:path';
import { normalizeFile } from '#model/inspection/record/inspectionFile.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { type } from '../test/app/keyboard.ts';
import { generatedInspections } from './generatedInspections.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const [FEW, MANY, RUNS] = [50, 5000, 25];

export default async function bench(): Promise<void> {
  judgeAll();
  const [few, many] = [await typing(FEW), await typing(MANY)];
  console.log(`What is typed stands on the page, ms (median of ${RUNS}), with ${FEW} and ${MANY} inspections`);
  for (const [place, { name }] of PLACES.entries()) {
    const [least = 0, most = 0] = [few[place], many[place]];
    const figures = `${least.toFixed(1).padStart(6)} ${most.toFixed(1).padStart(6)}`;
    console.log(`  ${name.padEnd(16)}${figures}   ${within(most / least, 2)}`);
  }
}

function judgeAll(): void {
  const text = JSON.stringify({ v: 1, records: generatedInspections(MANY), seq: {} });
  const times = { parse: [] as number[], judge: [] as number[], again: [] as number[] };
  for (let run = 0; run < RUNS; run++) {
    let stored: unknown;
    times.parse.push(timed(() => (stored = JSON.parse(text))));
    const { records } = normalizeFile(stored);
    const judge = () => records.forEach(summaryOf);
    times.judge.push(timed(judge));
    times.again.push(timed(judge));
  }
  const [parse, judge, again] = Object.values(times).map(median);
  if (!parse || !judge) return;
  console.log(`${MANY} inspections, ms (median of ${RUNS}); JSON.parse of their file ${parse.toFixed(0)}`);
  console.log(`  all are judged once  ${judge.toFixed(0).padStart(5)}   ${within(judge / parse, 10)}`);
  console.log(`  once more            ${again?.toFixed(1).padStart(5)}`);
}

function timed(work: () => void): number {
  const begin = performance.now();
  work();
  return performance.now() - begin;
}

/** Where something is typed, and the tab that shows it. */
const PLACES = [
  { name: 'search', tab: 'info', box: 'input[type=search]', text: 'e' },
  { name: 'measurement', tab: 'checks', box: '[data-record-detail] input[inputmode=decimal]', text: '1' },
  { name: 'note', tab: 'result', box: '[data-record-detail] textarea', text: 'a' },
];

/** From a key to the end of the frame that follows it, in ms. */
const PAGE = `
  const until = async (ready) => { while (!ready()) await new Promise(requestAnimationFrame); };
  const nextKey = () => new Promise((done) => addEventListener('beforeinput', () => {
    const begin = performance.now();
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => done(performance.now() - begin);
      port2.postMessage(0);
    });
  }, { capture: true, once: true }));`;

/** How long it takes until a key is shown, at each place (ms). */
async function typing(count: number): Promise<number[]> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  try {
    while (!(await js('globalThis.useStore !== undefined')));
    const file = JSON.stringify({ v: 1, records: generatedInspections(count), seq: {} });
    await js(`${PAGE} api.inspection.save(${JSON.stringify(file)})`);
    const medians: number[] = [];
    for (const { tab, box, text } of PLACES) {
      const state = JSON.stringify({ sel: 'mi_0', tab });
      await js(`useStore.getState().setView('wps'); until(() => !document.querySelector('[data-record-detail]'))`);
      await js(`localStorage.setItem('vnl.tools.inspection', '${state}'); localStorage.setItem('vnl.tools.tab', 'inspection');
        useStore.getState().setView('tools');
        until(() => document.querySelector('${box}')).then(() => document.querySelector('${box}').focus())`);
      const times: number[] = [];
      for (let run = 0; run < RUNS; run++) {
        await js('globalThis.shown = nextKey(); 0');
        await type(window, text);
        times.push(await js<number>('shown'));
      }
      medians.push(median(times));
    }
    return medians;
  } finally {
    await end();
  }
}

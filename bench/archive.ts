// The archive of a site with many request days: written for the first time, when nothing has changed since, and after a
// day's corrections.
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const DAYS = 40;
const A_DAY = 40;
/** How long an update may take that finds all as it was, as a share of the first time. */
const LIMIT = 0.25;

const CORRECTION = `useWeldLog.getState().updateWelds(['w7'], (weld) => ({ ...weld, weldNo: 'W-7A' }))`;
const STEPS = { 'first time': '0', unchanged: '0', 'one weld corrected': CORRECTION };

export default async function bench(): Promise<void> {
  const projects = [generatedWeldLog(DAYS * A_DAY, DAYS * A_DAY)];
  const records = JSON.stringify({ version: 1, projects, activeId: 'p1' });
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { js, end } = await openPage({ page, start: '/dev/app.html' }, { '../data/Veri/weldlog.json': records });
  const until = async (expression: string) => {
    while (!(await js(expression))) await sleep(20);
  };
  await until('globalThis.askText !== undefined && document.querySelector("button") !== null');
  await js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('settings')`);
  const button = `[...document.querySelectorAll('button')].find((one) => one.textContent === 'Arşivi şimdi güncelle')`;
  await until(`${button} !== undefined`);
  console.log(`an archive of ${DAYS} request days, s`);
  let first = 0;
  for (const [name, edit] of Object.entries(STEPS)) {
    await js(`${edit}; useStore.getState().showToast('')`);
    const begin = performance.now();
    await js(`${button}.click()`);
    await until(`useStore.getState().toast?.text.startsWith('Arşiv güncellen')`);
    const seconds = (performance.now() - begin) / 1000;
    first ||= seconds;
    const ratio = name === 'unchanged' ? `   the first time ${within(seconds / first, LIMIT)}` : '';
    console.log(`  ${name.padEnd(20)}${seconds.toFixed(1).padStart(6)}${ratio}`);
  }
  await end();
}

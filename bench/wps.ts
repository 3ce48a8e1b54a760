// An edit in the pass table of a procedure, findings included: what ten times as many passes add.
import path from 'node:path';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { makePass } from '#model/drawing/objects.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { press, type } from '../test/app/keyboard.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { withinTimes } from './within.ts';

const RUNS = 25;
const COUNTS = [40, 400];
/** The time ends with a frame: two of them are felt by nobody, and now and then an edit just misses the first. */
const UNFELT = 33;

const PAGE = `
  /** From Enter to the next frame, in ms. */
  globalThis.keyed = [];
  addEventListener('keydown', ({ key }) => {
    if (key !== 'Enter') return;
    const begin = performance.now();
    requestAnimationFrame(() => setTimeout(() => keyed.push(performance.now() - begin)));
  }, true);
  globalThis.frame = () => new Promise(requestAnimationFrame);
  /** Once to the end of the form and back to the passes, as a reader does. */
  globalThis.readAll = async () => {
    const page = document.querySelector('article').parentElement;
    for (let top = 0; top < page.scrollHeight; top += 300) {
      page.scrollTop = top;
      await frame();
    }
    const firstCurrent = () => page.querySelector('table [aria-label="Akım [A] 1"]');
    page.querySelector('[aria-label="Kaynak parametreleri tablosu"]').scrollIntoView();
    while (!firstCurrent()) await frame();
    firstCurrent().focus();
  };`;

function procedure(passes: number): string {
  const doc = createDocument('ISO2553', String(passes));
  const square = [newVec(0, 0), newVec(3, 0), newVec(3, 2), newVec(0, 2)];
  const process = { process: '135', filler: 'G3Si1', wireDia: '1.2', polarity: 'DC+', transfer: 'S' };
  const values = { current: '200-220', voltage: '24-27', travel: '26-32', efficiency: '0.8', interpass: '180' };
  for (let number = 1; number <= passes; number++) {
    doc.objects.push(makePass({ x: (number % 20) * 4, y: Math.floor(number / 20) * 3, pts: square, number }));
    doc.wps.rows.push(newWpsRow({ pass: number, layer: String(number), ...process, ...values }));
  }
  Object.assign(doc.wps.joint, { type: 'BW', position: 'PA' });
  doc.wps.materials.push(newWpsMaterial({ group: '1.2', thickness: '40' }));
  return serializeDocument(doc);
}

export default async function bench(): Promise<void> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  try {
    while (!(await js('globalThis.openText !== undefined')));
    await js(`restoreSession().then(() => { ${PAGE} })`);
    const edits: number[] = [];
    for (const count of COUNTS) {
      await js(`openText(${JSON.stringify(procedure(count))})`);
      const opened = await js<number>(`(async () => {
        await loadAhead();
        const begin = performance.now();
        useStore.getState().setView('wps');
        await frame().then(frame);
        return performance.now() - begin;
      })()`);
      await js('readAll()');
      await js('keyed.length = 0');
      for (let run = 0; run < RUNS; run++) {
        await js('document.activeElement.select()');
        await type(window, String(150 + run));
        await press(window, 'Enter');
      }
      await js('frame().then(frame)');
      edits.push(median(await js('keyed')));
      console.log(`  ${count} passes: opened in ${opened.toFixed(0)} ms, an edit takes ${edits.at(-1)?.toFixed(1)} ms`);
    }
    const [few = 0, many = 0] = edits;
    console.log(`  ten times the passes: ${withinTimes(many, few, 2, UNFELT)}`);
  } finally {
    await end();
  }
}

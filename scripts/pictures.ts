// "npm run pictures" takes the pictures of README.md anew, from the example in English.
import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { openPage } from '../bench/openPage.ts';
import { needBrowser } from './machine.ts';
import { buildPage } from './page.ts';

const WIDTH = 1440;
const HEIGHT = 900;
const DEMO = `[...document.querySelectorAll('button')].find((one) => one.textContent === 'Start the demo data set')`;
const STRIP = `document.querySelector('[aria-label="Demo mode"]')?.getBoundingClientRect().bottom`;
/** The seventh step of the tour leads to the weld log. */
const RECORDS = `document.querySelectorAll('section[data-demo-tour] li > button:last-child')[6].click()`;
const TOUR = `document.querySelector('section[data-demo-tour]')`;
const TANK = 'useWeldLog.getState().projects.find((project) => project.tanks?.length > 0).id';

/** What brings each on screen, and what is there then. */
const PICTURES: Readonly<Record<string, [open: string, shown: string]>> = {
  workspace: ['useStore.getState().setView(1)', '.canvas svg'],
  procedure: [`useStore.getState().setView('wps')`, 'main'],
  weldlog: [RECORDS, '[role=grid]'],
  tank: [`useWeldLog.getState().setActive(${TANK}), useWeldLog.getState().setView('map')`, 'main svg'],
};

needBrowser();
await buildPage('kit');
const { window, js, end } = await openPage({
  page: path.join(import.meta.dirname, '../dist/kit'),
  start: '/dev/app.html',
});
async function see<Value>(expression: string): Promise<Value> {
  for (;;) {
    const found = await js<Value>(expression).catch(() => undefined); // the page is on its way to another one
    if (found) return found;
    await new Promise((done) => setTimeout(done, 50));
  }
}
try {
  await see('globalThis.useStore');
  await js(`loadAhead().then(() => { setLanguage('en'); useStore.getState().setShortcutsOpen(true); })`);
  await see(`${DEMO} !== undefined`);
  await js(`${DEMO}.click()`);
  const top = await see<number>(STRIP);
  const size = { width: WIDTH, height: HEIGHT + top, deviceScaleFactor: 1, mobile: false };
  await window.page('Emulation.setDeviceMetricsOverride', size);
  for (const [name, [open, shown]] of Object.entries(PICTURES)) {
    await js(`void (${TOUR} ?? document.querySelector('[aria-expanded][data-demo-tour]').click())`);
    await see(`${TOUR} !== null`);
    await js(`void (${open})`);
    await see(`document.querySelector('${shown}') !== null`);
    await js('new Promise((done) => setTimeout(done, 1500))'); // for what is loaded and worked out after the first frame
    await js(`${TOUR}?.style.setProperty('visibility', 'hidden')`);
    // Everything below the strip that names the example.
    const clip = { x: 0, y: top, width: WIDTH, height: HEIGHT, scale: 1 };
    const { data } = await window.page('Page.captureScreenshot', { format: 'png', clip });
    await writeFile(path.join(import.meta.dirname, `../docs/${name}.png`), Buffer.from(data, 'base64'));
  }
} finally {
  await end();
}

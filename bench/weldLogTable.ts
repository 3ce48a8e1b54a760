// The comprehensive weld log on the screen, beside a bare table of the same texts.
import { mkdir, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { press } from '../test/app/keyboard.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { withinTimes } from './within.ts';

const [RUNS, EDITS] = [15, 25];

/** How many times as long as the baseline each may take. */
const LIMITS = { shown: 2, filtered: 2, edited: 1.5 };
type Times = Record<keyof typeof LIMITS, number[]>;
/** In ms, two frames: an entry also asks for rights, requests and repairs, and whoever types sees no difference. */
const UNFELT: Partial<Record<keyof Times, number>> = { edited: 33 };

export default async function bench(): Promise<void> {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  const [log, bare]: Times[] = [
    { shown: [], filtered: [], edited: [] },
    { shown: [], filtered: [], edited: [] },
  ];
  /** Writes over cells, one row after the other. The answer is what each Enter costs the page. */
  async function edit(table: string): Promise<number[]> {
    await js(`document.querySelector('[aria-label="${table}"]').focus()`);
    await press(window, 'Control+Home', ...Array(6).fill('ArrowRight'), 'ArrowDown');
    const times: number[] = [];
    for (let run = 0; run < EDITS; run++) {
      await press(window, 'X');
      times.push(...(await js<number[]>('enter()')));
      await press(window, 'ArrowDown');
      await js('new Promise((resolve) => setTimeout(resolve, 100))'); // nobody types faster
    }
    return times;
  }
  try {
    while (!(await js('globalThis.logBaseline !== undefined')));
    await window.page('Emulation.setDeviceMetricsOverride', {
      width: 1440,
      height: 900,
      deviceScaleFactor: 1,
      mobile: false,
    });
    const project = generatedWeldLog();
    const records = path.join(process.env.TRIVANE_DATA_ROOT ?? '', 'Veri');
    await mkdir(records, { recursive: true });
    await writeFile(path.join(records, 'weldlog.json'), JSON.stringify({ version: 1, projects: [project] }));
    await js(`restoreSession().then(async () => {
      globalThis.frame = () => new Promise(requestAnimationFrame);
      Object.assign(globalThis, await logBaseline());
      await loadAhead();
      useStore.getState().setView('tools');
      await useWeldLog.getState().load();
      globalThis.project = useWeldLog.getState().projects[0];
    })`);
    for (let run = 0; run < RUNS; run++) {
      await js(`(async () => {
        useWeldLog.getState().setView('nothing'); // no such view: what is taken away would count too
        for (let i = 0; i < 5; i++) await frame();
      })()`);
      log?.shown.push(await js('showLog()'));
      await js('frame().then(frame)');
      for (const typed of ['W-0', 'W-01', ''])
        log?.filtered.push(await js(`searchLog('${typed}').then((ms) => frame().then(() => ms))`));
      bare?.shown.push(await js('showBareLog(project).then((shown) => { globalThis.bare = shown; return shown.ms; })'));
      for (const typed of ['W-0', 'W-01', ''])
        bare?.filtered.push(await js(`bare.search('${typed}').then((ms) => frame().then(() => ms))`));
      if (run < RUNS - 1) await js('bare.remove()');
    }
    bare?.edited.push(...(await edit('Bare')));
    await js('bare.remove()');
    log?.edited.push(...(await edit('Weld Log')));
    console.log(`${project.welds.length} welds in 75 columns, ms until the next frame`);
    for (const [name, limit] of Object.entries(LIMITS) as [keyof Times, number][]) {
      const [ms, least] = [log, bare].map((times) => median(times?.[name] ?? [])) as [number, number];
      const figures = `${ms.toFixed(0).padStart(5)}   a bare table${least.toFixed(0).padStart(5)}`;
      console.log(`  ${name.padEnd(10)}${figures}   ${withinTimes(ms, least, limit, UNFELT[name])}`);
    }
  } finally {
    await end();
  }
}

// The first picture of a tank in space, beside one that has nothing but the same triangles in one buffer.
import path from 'node:path';
import { erectionSequence } from '#model/tank/erection/erectionUnits.ts';
import { generatedTank, withTank } from './generatedTank.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

/** How many times as long as the bare picture it may take. */
const LIMIT = 1.5;
const OPENINGS = 15;
const WELDS = 2000;
const SCREEN = { width: 1440, height: 720, deviceScaleFactor: 1, mobile: false };

export default async function bench(): Promise<void> {
  for (const [diameter, height] of [
    [30_000, 12_000],
    [80_000, 24_000],
  ] as const) {
    const tank = generatedTank(diameter, height);
    const erection = Object.fromEntries(erectionSequence(tank).map((unit) => [unit, { state: 'erected' as const }]));
    const project = JSON.stringify(withTank(generatedWeldLog(WELDS, 0), { ...tank, erection }));
    const [view, bare] = [await openWindow(project, 'tankPicture'), await openWindow(project, 'bareTankPicture')];
    const times: [number[], number[]] = [[], []];
    try {
      // In turn, so that both meet the same machine.
      for (let run = 0; run < OPENINGS; run += 1)
        for (const [i, page] of [view, bare].entries()) times[i]?.push(await page.open());
      const triangles = await bare.js('picture.triangles');
      const [ms, baseline] = [median(times[0]), median(times[1])];
      const figures = `${ms.toFixed(0)} ms   bare ${baseline.toFixed(0)}`;
      console.log(`${diameter / 1000} m, ${triangles} triangles: ${figures}   ${within(ms / baseline, LIMIT)}`);
    } finally {
      await view.end();
      await bare.end();
    }
  }
}

async function openWindow(project: string, picture: 'tankPicture' | 'bareTankPicture') {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  await window.page('Emulation.setDeviceMetricsOverride', SCREEN);
  while (!(await js('globalThis.sceneBaseline !== undefined')));
  await js(
    `sceneBaseline().then((baseline) => { Object.assign(globalThis, { baseline, picture: baseline.${picture}(${project}) }); })`,
  );
  const open = async () => {
    const ms = await js<number>('baseline.cost(() => picture.open())');
    await js('picture.close()');
    return ms;
  };
  await open(); // what the first picture of a page loads is not measured
  return { js, end, open };
}

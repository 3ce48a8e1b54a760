// Working on the map of a tank, beside a page that has nothing but the same shapes: what each frame costs the page's thread.
import path from 'node:path';
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import { syncFilmIds } from '#model/tank/plan/filmIds.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { frameTimer } from './frames.ts';
import { generatedTank, withTank } from './generatedTank.ts';
import { generatedWeldLog } from './generatedWeldLog.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { withinTimes } from './within.ts';

/** How many times as long as the bare page each gesture may take. */
const LIMITS = { hover: 3, 'drag a film': 3, pan: 3, zoom: 3, 'sharp again': 15, 'edit a weld': 8 };
type Gesture = keyof typeof LIMITS;
/** In ms. An edit comes once, and not with every frame of a movement. */
const UNFELT: Partial<Record<Gesture, number>> = { 'edit a weld': 16 };

const FRAMES = 60;
const BURST = 15;
/** After a zoom (ms). */
const SETTLED = 250;
const SCREEN = { width: 1440, height: 500, deviceScaleFactor: 1, mobile: false };
const WELDS = 2000;

export default async function bench(): Promise<void> {
  registerTankRules();
  for (const [diameter, height] of [
    [30_000, 12_000],
    [80_000, 24_000],
  ] as const) {
    const log = withTank(generatedWeldLog(WELDS, 0), generatedTank(diameter, height));
    const { shapes, found } = await measure(JSON.stringify(syncFilmIds(syncTankLinks(log))));
    console.log(`${`${diameter / 1000} m, ${shapes} shapes`.padEnd(20)} ms   bare`);
    for (const [gesture, [map, bare]] of found) {
      const [ms, baseline] = [median(map), median(bare)];
      const columns = [ms, baseline].map((time) => time.toFixed(1).padStart(7)).join('');
      console.log(`  ${gesture.padEnd(14)}${columns}   ${withinTimes(ms, baseline, LIMITS[gesture], UNFELT[gesture])}`);
    }
  }
}

async function measure(project: string) {
  const [map, bare] = [await openWindow(project), await openWindow(project)];
  const found = new Map<Gesture, [number[], number[]]>();
  /** A few frames at a time, so that both pages meet the same machine. */
  const gesture = async (name: Gesture, step: Step) => {
    const times: [number[], number[]] = [[], []];
    for (let first = 0; first < FRAMES; first += BURST) {
      for (const [i, page] of [map, bare].entries()) {
        const steps = Array.from({ length: BURST }, (_, next) => () => step(page, first + next));
        times[i]?.push(...(await page.time(steps)));
      }
    }
    found.set(name, times);
  };
  try {
    const shapes = await map.js<number>('document.querySelectorAll("[role=group] svg *").length');
    const film = await map.js<Place>(`(() => {
      const films = [...document.querySelectorAll('[data-thing^="mark"]')].map((film) => film.getBoundingClientRect());
      const { x, y, width, height } = films.find(({ x }) => x > 400);
      return { x: x + width / 2, y: y + height / 2 };
    })()`);
    await bare.js('showBareMap()');
    const drag = async (name: Gesture, from: Place, modifiers: number) => {
      const move = (page: Page, type: string, by: number) =>
        page.mouse(
          type,
          { x: from.x + by, y: from.y + by / 4 },
          { buttons: type === 'mouseReleased' ? 0 : 1, modifiers },
        );
      for (const page of [map, bare]) await move(page, 'mousePressed', 0);
      await gesture(name, (page, frame) => move(page, 'mouseMoved', 5 + 13 * Math.abs(10 - (frame % 20))));
      for (const page of [map, bare]) await move(page, 'mouseReleased', 0);
    };
    await gesture('hover', (page, frame) => page.mouse('mouseMoved', { x: 100 + 17 * frame, y: 260 + (frame % 9) }));
    await drag('drag a film', film, 8);
    await drag('pan', { x: 700, y: 60 }, 0);
    await gesture('zoom', (page, frame) => page.wheel(frame % 20 < 10 ? -60 : 60));
    await gesture('sharp again', async (page, frame) => {
      await page.wheel(frame % 2 ? -60 : 60);
      await new Promise((resolve) => setTimeout(resolve, SETTLED));
    });
    await gesture('edit a weld', (page, frame) => page.js(`edit(${frame})`));
    return { shapes, found };
  } finally {
    await map.end();
    await bare.end();
  }
}

interface Place {
  x: number;
  y: number;
}
type Page = Awaited<ReturnType<typeof openWindow>>;
type Step = (page: Page, frame: number) => Promise<unknown>;

/** Each state of the project has another weld that was examined. What its rules make of that is known before. */
const EDITS = `
  const states = Array.from({ length: ${FRAMES} }, (_, run) => {
    const welds = project.welds.map((weld, at) => at === run * 3 ? { ...weld, ndt: [...weld.ndt, { id: 'e', method: 'RT', cycle: 0, result: 'reject' }] } : weld);
    const state = { ...project, welds };
    map.work(state);
    return state;
  });
  globalThis.edit = (run) => map.edit(states[run]);`;

async function openWindow(project: string) {
  const page = path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  await window.page('Emulation.setDeviceMetricsOverride', SCREEN);
  while (!(await js('globalThis.mapBaseline !== undefined')));
  const time = await frameTimer(window);
  await js(`mapBaseline().then((baseline) => {
    Object.assign(globalThis, baseline);
    const project = ${project};
    const map = showTankMap(project);
    ${EDITS}
  })`);
  await js('new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done(0))))');
  const mouse = (type: string, { x, y }: Place, more: { buttons?: number; modifiers?: number } = {}) =>
    window.page('Input.dispatchMouseEvent', {
      type: type as 'mouseMoved',
      ...{ x, y, button: more.buttons === undefined ? 'none' : 'left', clickCount: 1, ...more },
    });
  return {
    js: <Result>(expression: string) => js<Result>(expression),
    end,
    time,
    mouse,
    wheel: (deltaY: number) =>
      window.page('Input.dispatchMouseEvent', { type: 'mouseWheel', x: 700, y: 250, deltaX: 0, deltaY }),
  };
}

// Working on the canvas, beside a page that has nothing but the same shapes: what each frame costs the page's thread.
import path from 'node:path';
import type { AppWindow } from '../backend/platform/window.ts';
import { serializeDocument } from '../model/drawing/document.ts';
import { isPart } from '../model/drawing/objects.ts';
import { Frames } from './frames.ts';
import { generatedDrawing } from './generatedDrawing.ts';
import { median } from './median.ts';
import { openPage } from './openPage.ts';

/** How many times as long as the bare page each gesture may take. */
const LIMITS = { open: 2.5, pan: 3, zoom: 3, 'drag one': 4, 'drag fifty': 3, undo: 2, redo: 2 };
type Found = Record<keyof typeof LIMITS, number[]>;

const FRAMES = 60;
const SIZE = { width: 1440, height: 900, deviceScaleFactor: 1, mobile: false };
/** In the first plate of the drawing. */
const START = { x: 560, y: 440 };

export default async function bench(): Promise<void> {
  for (const count of [200, 1000, 5000]) {
    const { canvas, bare } = await measure(count);
    console.log(`${`${count} objects`.padEnd(14)}     ms   bare     ratio   95 of 100`);
    for (const gesture of Object.keys(LIMITS) as (keyof Found)[]) {
      const [ms, floor] = [median(canvas[gesture]), median(bare[gesture])];
      const slow = canvas[gesture].toSorted((a, b) => a - b)[Math.floor(0.95 * canvas[gesture].length)] ?? Number.NaN;
      const ratio = `${(ms / floor).toFixed(1)} of ${LIMITS[gesture]}`;
      const numbers = [ms.toFixed(1), floor.toFixed(1), ratio.padStart(10), slow.toFixed(1).padStart(8)];
      console.log(`  ${gesture.padEnd(12)}${numbers.map((text) => text.padStart(7)).join('')}`);
    }
  }
}

async function measure(count: number): Promise<{ canvas: Found; bare: Found }> {
  const page = process.env.PAGE_KIT ?? path.join(import.meta.dirname, '../dist/kit');
  const { window, js, end } = await openPage({ page, start: '/dev/app.html' });
  try {
    await window.page('Emulation.setDeviceMetricsOverride', SIZE);
    while (!(await js('globalThis.showBarePicture && document.querySelector(".canvas svg") !== null')));
    const drawing = generatedDrawing(count);
    const parts = drawing.objects.filter(isPart);
    const plate = parts.find(({ type }) => type === 'plate') ?? parts[0];
    const held = { one: JSON.stringify([plate?.id]), fifty: JSON.stringify(parts.slice(0, 50).map(({ id }) => id)) };
    const frames = new Frames(window);
    await frames.begin();

    await js(`globalThis.text = ${JSON.stringify(serializeDocument(drawing))}; 0`);
    const canvas = await gestures(window, frames, held, {
      open: () => js('openText(text)'),
      hold: (ids) => js(`useStore.getState().select(${ids})`),
      edit: () =>
        js(`for (let i = 0; i < ${FRAMES}; i += 1)
        useStore.getState().exec('', ({ objects }) => { objects.find(({ id }) => id === '${plate?.id}').x += 5; })`),
      undo: () => js('useStore.getState().undo()'),
      redo: () => js('useStore.getState().redo()'),
    });
    await js('openText(text); globalThis.bare = showBarePicture(); 0');
    const bare = await gestures(window, frames, held, {
      open: () => js('bare.open()'),
      hold: (ids) => js(`bare.hold(${ids})`),
      edit: async () => {},
      undo: (frame) => js(`bare.move(${frame * 5}, 0)`),
      redo: (frame) => js(`bare.move(${-frame * 5}, 0)`),
    });
    return { canvas, bare };
  } finally {
    await end();
  }
}

interface Page {
  open(): Promise<unknown>;
  /** These objects are dragged next. */
  hold(ids: string): Promise<unknown>;
  /** Makes the steps that are undone then. */
  edit(): Promise<unknown>;
  undo(frame: number): Promise<unknown>;
  redo(frame: number): Promise<unknown>;
}

/** The same for both pages. */
async function gestures(
  window: AppWindow,
  frames: Frames,
  held: { one: string; fifty: string },
  page: Page,
): Promise<Found> {
  const mouse = (type: 'mousePressed' | 'mouseMoved' | 'mouseReleased', button: 'left' | 'middle', x = 0, y = 0) =>
    window.page('Input.dispatchMouseEvent', {
      type,
      button,
      buttons: type === 'mouseReleased' ? 0 : { left: 1, middle: 4 }[button],
      x: START.x + x,
      y: START.y + y,
      clickCount: 1,
    });
  /** To and fro, far enough in every frame to leave what the objects have snapped to. */
  const drag = async (button: 'left' | 'middle') => {
    await mouse('mousePressed', button);
    const times = await frames.times(FRAMES, (frame) => {
      const way = 23 * Math.abs(10 - (frame % 20));
      return mouse('mouseMoved', button, way, way / 2);
    });
    await mouse('mouseReleased', button);
    return times;
  };
  const open = await frames.times(7, page.open);
  const pan = await drag('middle');
  const zoom = await frames.times(FRAMES, (frame) =>
    window.page('Input.dispatchMouseEvent', {
      type: 'mouseWheel',
      ...START,
      deltaX: 0,
      deltaY: frame % 20 < 10 ? -60 : 60,
    }),
  );
  await page.open();
  await page.hold(held.one);
  const one = await drag('left');
  await page.edit();
  const undo = await frames.times(FRAMES, page.undo);
  const redo = await frames.times(FRAMES, page.redo);
  await page.open();
  await page.hold(held.fifty);
  const fifty = await drag('left');
  return { open, pan, zoom, 'drag one': one, 'drag fifty': fifty, undo, redo };
}

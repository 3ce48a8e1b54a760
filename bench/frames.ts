// What a page's thread does for one frame after the other.
import type { AppWindow } from '#backend/platform/window.ts';
import { median } from './median.ts';

/** Waits until the page has drawn what it has been told. */
const DRAWN = `new Promise((done) => requestAnimationFrame(() => {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => done();
  port2.postMessage(0);
}))`;

/** What a frame takes anyway differs by as much, in ms: below that a ratio would say nothing. */
const LEAST = 1;

type Steps = readonly (() => Promise<unknown>)[];

/** The answer runs steps, a frame for each, and tells what they cost: ms of the processor, whatever else it does. */
export async function frameTimer({ page }: AppWindow): Promise<(steps: Steps) => Promise<number[]>> {
  const busy = async () => {
    await page('Runtime.evaluate', { expression: DRAWN, awaitPromise: true });
    const { metrics } = await page('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  };
  const time = async (steps: Steps) => {
    const times: number[] = [];
    let before = await busy();
    for (const step of steps) {
      await step();
      const now = await busy();
      times.push(now - before);
      before = now;
    }
    return times;
  };
  await page('Performance.enable', { timeDomain: 'threadTicks' });
  const looking = median(await time(Array(21).fill(async () => {})));
  return async (steps) => (await time(steps)).map((ms) => Math.max(LEAST, ms - looking));
}

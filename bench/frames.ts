// What a page's thread does for one frame.
import type { AppWindow } from '../backend/platform/window.ts';
import { median } from './median.ts';

/** Waits until the page has drawn what it has been told. */
const DRAWN = `new Promise((done) => requestAnimationFrame(() => {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => done();
  port2.postMessage(0);
}))`;

/** The answer runs a step and tells what it cost, in ms of the processor: what else the machine does hardly counts. */
export async function frameTimer({ page }: AppWindow): Promise<(step: () => Promise<unknown>) => Promise<number>> {
  const busy = async () => {
    await page('Runtime.evaluate', { expression: DRAWN, awaitPromise: true });
    const { metrics } = await page('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  };
  const time = async (step?: () => Promise<unknown>) => {
    const before = await busy();
    await step?.();
    return (await busy()) - before;
  };
  await page('Performance.enable', { timeDomain: 'threadTicks' });
  const looking: number[] = [];
  for (let run = 0; run < 21; run += 1) looking.push(await time());
  return async (step) => Math.max(0.05, (await time(step)) - median(looking));
}

// What a page's thread does for each frame of a gesture.
import type { AppWindow } from '../backend/platform/window.ts';

/** Waits until the page has drawn what it has been told. */
const DRAWN = `new Promise((done) => requestAnimationFrame(() => {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => done();
  port2.postMessage(0);
}))`;

/** Times of the page's thread, in ms of the processor: what else the machine does meanwhile hardly counts. */
export class Frames {
  readonly #page: AppWindow['page'];
  /** What it costs to look. */
  #rest = 0;

  constructor({ page }: AppWindow) {
    this.#page = page;
  }

  async begin(): Promise<void> {
    await this.#page('Performance.enable', { timeDomain: 'threadTicks' });
    const idle = await this.times(20, async () => {});
    this.#rest = idle.toSorted((a, b) => a - b)[10] ?? 0;
  }

  /** Runs the step for one frame after the other. */
  async times(count: number, step: (frame: number) => Promise<unknown>): Promise<number[]> {
    const found: number[] = [];
    let before = await this.#busy();
    for (let frame = 0; frame < count; frame += 1) {
      await step(frame);
      const now = await this.#busy();
      found.push(Math.max(0.05, now - before - this.#rest));
      before = now;
    }
    return found;
  }

  async #busy(): Promise<number> {
    await this.#page('Runtime.evaluate', { expression: DRAWN, awaitPromise: true });
    const { metrics } = await this.#page('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  }
}

import { setImmediate } from 'node:timers/promises';

const SLICE = 5; // ms

/** Time slicing: runs a long work in small steps to its end. In between others get their answers. */
export async function unhurried<Result>(work: Iterator<void, Result>): Promise<Result> {
  for (let end = performance.now() + SLICE; ; ) {
    const step = work.next();
    if (step.done) return step.value;
    if (performance.now() < end) continue;
    await setImmediate();
    end = performance.now() + SLICE;
  }
}

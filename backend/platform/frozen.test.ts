import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { watchForFreeze } from './frozen.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Watches a page that answers while "state" is "idle", and counts how often it was taken for frozen. */
function watch() {
  const page = { state: 'idle', frozen: 0, answer: () => {}, stop: () => {} };
  page.stop = watchForFreeze({
    answer: () =>
      new Promise<void>((resolve) => {
        page.answer = resolve;
        if (page.state === 'idle') resolve();
      }),
    busy: () => page.state === 'asking',
    frozen: () => void page.frozen++,
  });
  return page;
}

test('only a page that stays silent for a minute is frozen', async () => {
  const page = watch();
  await vi.advanceTimersByTimeAsync(600_000);
  page.state = 'looping';
  await vi.advanceTimersByTimeAsync(55_000);
  page.answer(); // just in time
  await vi.advanceTimersByTimeAsync(59_000);
  expect(page.frozen).toBe(0);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(page.frozen).toBe(1);
  page.stop();
});

test('an open question, however long, does not count', async () => {
  const page = watch();
  page.state = 'looping';
  await vi.advanceTimersByTimeAsync(30_000);
  page.state = 'asking';
  await vi.advanceTimersByTimeAsync(600_000);
  page.state = 'looping';
  await vi.advanceTimersByTimeAsync(50_000);
  expect(page.frozen).toBe(0);
  page.stop();
});

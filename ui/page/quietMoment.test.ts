import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('waits until nobody has pressed anything for a second, yet not for ever', async () => {
  vi.useFakeTimers({ now: 0, toFake: ['setTimeout', 'performance'] });
  const window = new EventTarget();
  vi.stubGlobal('window', window);
  const { quietMoment } = await import('./quietMoment.ts');
  await quietMoment(); // nobody is there

  async function waits(keys: number): Promise<number> {
    const begin = performance.now();
    let end = 0;
    window.dispatchEvent(new Event('keydown'));
    void quietMoment().then(() => {
      end = performance.now();
    });
    for (let key = 1; key < keys; key++) {
      await vi.advanceTimersByTimeAsync(500);
      window.dispatchEvent(new Event('keydown'));
    }
    await vi.advanceTimersByTimeAsync(5000);
    return end - begin;
  }
  expect(await waits(1)).toBe(1000);
  expect(await waits(5)).toBe(3000);
  expect(await waits(100)).toBe(20_000);
});

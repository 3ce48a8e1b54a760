import { expect, test, vi } from 'vitest';
import { useStore } from '../store.ts';

test('each toast stays its own 2.6 s, a long one until it is read', () => {
  vi.useFakeTimers();
  const { showToast } = useStore.getState();
  const shownAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return useStore.getState().toast?.text;
  };
  showToast('first');
  expect(shownAfter(1000)).toBe('first');
  showToast('second', true);
  expect(shownAfter(1700)).toBe('second');
  expect(shownAfter(890)).toBe('second');
  expect(shownAfter(20)).toBeUndefined();
  const long = 'a sentence of a hundred characters '.repeat(3);
  showToast(long);
  expect(shownAfter(6000)).toBe(long);
  expect(shownAfter(1000)).toBeUndefined();
  vi.useRealTimers();
});

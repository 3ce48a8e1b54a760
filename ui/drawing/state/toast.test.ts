import { expect, test, vi } from 'vitest';
import { useStore } from '../store.ts';

test('each toast stays its own 2.6 s', () => {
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
  vi.useRealTimers();
});

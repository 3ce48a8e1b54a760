/*
 * Checks that the store keeps the saves it last read when a later read of the queue fails.
 */
import { expect, test, vi } from 'vitest';
import { attachQueue, flushPending, type PendingSave, usePending } from './pendingSaves.ts';

test('saves that wait are still shown when their queue can not be read', async () => {
  const waiting: PendingSave[] = [{ localId: '1', title: 'Flanş' }];
  const pending = vi.fn(async () => waiting);
  attachQueue({
    pending,
    get: vi.fn(),
    flush: async () => ({ saved: [], failed: [] }),
    resolveConflict: async () => {},
    onChange: () => () => {},
  });
  // The first read is asynchronous and must have arrived before the next one is made to fail.
  await expect.poll(() => usePending.getState().items).toEqual(waiting);
  pending.mockRejectedValue(new Error('EBUSY'));
  await flushPending();
  expect(usePending.getState().items).toEqual(waiting);
});

import { expect, test, vi } from 'vitest';
import type { api } from '../../../bridge/api.ts';
import { makePlate } from '../../../model/drawing/objects.ts';
import { useStore } from '../store.ts';
import { flushSession, restoreSession } from './session.ts';

const backEnd = vi.hoisted(() => ({
  demo: { initial: { active: false } },
  loadSession: vi.fn<typeof api.loadSession>(),
  setSessionAside: vi.fn<typeof api.setSessionAside>(),
  saveSession: vi.fn<typeof api.saveSession>(),
}));
vi.mock('../../../bridge/api.ts', () => ({ api: backEnd }));

test('a stored drawing that can not be read is told, and replaced only once a copy of it is sure', async () => {
  vi.stubGlobal('bridge', {});
  vi.stubGlobal('sessionStorage', { getItem: () => null });
  backEnd.loadSession.mockRejectedValue(new Error('EBUSY'));
  backEnd.setSessionAside.mockRejectedValueOnce(new Error('EBUSY'));
  await restoreSession();
  expect(useStore.getState().toast?.text).toBe('Dosya okunamadı: oturum.json');
  expect(backEnd.saveSession).not.toHaveBeenCalled();
  await flushSession();
  await flushSession();
  expect([backEnd.setSessionAside, backEnd.saveSession].map(({ mock }) => mock.calls.length)).toEqual([2, 2]);
});

test('what is written after each edit is the whole drawing as it is then', async () => {
  const { exec, undo } = useStore.getState();
  const add = (id: string) => exec('', ({ objects }) => void objects.push(makePlate({ id })));
  const toggleLock = () =>
    exec('', ({ objects }) => {
      for (const object of objects) object.locked = !object.locked;
    });
  const steps = [() => add('a'), () => add('b'), undo, toggleLock];
  for (const step of steps) {
    step();
    await flushSession();
    const { doc, filePath } = useStore.getState();
    expect(JSON.parse(backEnd.saveSession.mock.lastCall?.[0] ?? '')).toEqual({ doc, filePath, dirty: true });
  }
});

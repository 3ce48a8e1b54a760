import { afterEach, expect, test, vi } from 'vitest';
import type { api } from '#bridge/api.ts';
import { createDocument } from '#model/drawing/document.ts';
import { makePlate } from '#model/drawing/objects.ts';
import { useStore } from '../store.ts';
import { discardSession, flushSession, restoreSession, startSessionAutosave } from './session.ts';

const backEnd = vi.hoisted(() => ({
  demo: { initial: { active: false } },
  loadSession: vi.fn<typeof api.loadSession>(),
  setSessionAside: vi.fn<typeof api.setSessionAside>(),
  saveSession: vi.fn<typeof api.saveSession>(),
}));
vi.mock('#bridge/api.ts', () => ({ api: backEnd }));
afterEach(() => vi.useRealTimers());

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

test('who draws without a pause loses 5 seconds at most, and a drag puts the save off to its end only', async () => {
  vi.useFakeTimers();
  let isDragging = false;
  const stop = startSessionAutosave(() => isDragging);
  const edit = () => useStore.setState(({ revision }) => ({ revision: revision + 1 }));
  const drawFor = async (seconds: number) => {
    backEnd.saveSession.mockClear();
    for (let edits = 0; edits < seconds * 2; edits++) {
      edit();
      await vi.advanceTimersByTimeAsync(500);
    }
    return backEnd.saveSession.mock.calls.length;
  };
  expect(await drawFor(5)).toBe(1);
  isDragging = true;
  expect(await drawFor(20)).toBe(0);
  isDragging = false;
  await vi.advanceTimersByTimeAsync(100);
  expect(backEnd.saveSession).toHaveBeenCalledTimes(1);
  stop();
});

test('what was drawn last is sent when the page goes, and a drawing that was given up is not', async () => {
  const page = new EventTarget();
  vi.stubGlobal('window', page);
  const stop = startSessionAutosave();
  const titles: string[] = [];
  backEnd.saveSession.mockImplementation(async (text) => void titles.push(JSON.parse(text).doc?.meta.title ?? 'none'));
  const draw = (title: string) => useStore.getState().exec('', ({ meta }) => void Object.assign(meta, { title }));
  const go = () => page.dispatchEvent(new Event('beforeunload'));
  draw('1');
  void flushSession(); // the page still composes it, and is overtaken
  await Promise.resolve();
  draw('2');
  go();
  await flushSession();
  draw('3');
  await discardSession();
  go();
  expect(titles).toEqual(['2', '2', '2', 'none']);
  stop();
  vi.stubGlobal('window', undefined);
});

test('a session that could not be written is written later', async () => {
  vi.useFakeTimers();
  const stop = startSessionAutosave();
  backEnd.saveSession.mockClear().mockRejectedValueOnce(new Error('ENOSPC'));
  useStore.setState(({ revision }) => ({ revision: revision + 1 }));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(backEnd.saveSession).toHaveBeenCalledTimes(2);
  stop();
});

test("a drawing's place in the library comes back with it, and is written when only that changes", async () => {
  vi.useFakeTimers();
  const stop = startSessionAutosave();
  const libRef = { id: 'a', baseUpdatedAt: 'now', title: 'Flanş', ownerId: 'ada' };
  useStore.getState().setLibRef(libRef);
  await vi.advanceTimersByTimeAsync(2000);
  stop();
  vi.useRealTimers();
  const written = backEnd.saveSession.mock.lastCall?.[0] ?? '';
  expect(JSON.parse(written).libRef).toEqual(libRef);
  backEnd.loadSession.mockResolvedValue(written);
  vi.resetModules();
  const [nextRun, next] = [await import('./session.ts'), await import('../store.ts')];
  await nextRun.restoreSession();
  expect(next.useStore.getState().libRef).toEqual(libRef);
});

test('a drawing that comes back knows the version of its file, and takes in what was drawn before it came', async () => {
  const session = { doc: createDocument(), filePath: '/a.velkor', dirty: true, version: 'read before' };
  session.doc.objects.push(makePlate({ id: 'stored' }));
  const slowDisk = Promise.withResolvers<string>();
  backEnd.loadSession.mockReturnValue(slowDisk.promise);
  vi.resetModules();
  const [nextRun, { useStore }] = [await import('./session.ts'), await import('../store.ts')];
  const restored = nextRun.restoreSession();
  useStore.getState().exec('', ({ objects }) => void objects.push(makePlate({ id: 'early' })));
  slowDisk.resolve(JSON.stringify(session));
  await restored;
  await nextRun.flushSession();
  const written = JSON.parse(backEnd.saveSession.mock.lastCall?.[0] ?? '');
  expect(written).toMatchObject({ filePath: '/a.velkor', dirty: true, version: 'read before' });
  expect(written.doc.objects.map(({ id }: { id: string }) => id)).toEqual(['stored', 'early']);
});

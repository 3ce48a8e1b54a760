/*
 * Runs `startDemo` and `endDemo` against a back end made of mocks, while the demo store, the
 * drawing store and the archive queue are the real ones. Each test sets the state, makes the
 * switch and then looks at `busy`, the toast and the calls that reached the back end. A `busy`
 * that stays true means success, since the page would be loaded anew.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { api } from '#bridge/api.ts';
import { schedule } from '#ui/archive/archiveQueue.ts';
import { useStore } from '#ui/drawing/store.ts';
import { flushRecords } from '#ui/records/store/recordStore.ts';
import { useDemo } from './demoStore.ts';
import { endDemo, startDemo } from './switchDemo.ts';

/**
 * Vitest lifts `vi.mock` above the imports, so what its factory returns has to be made in
 * `vi.hoisted`.
 */
const backEnd = vi.hoisted(() => ({
  demo: {
    initial: { active: false, startedAt: null },
    status: vi.fn<typeof api.demo.status>(),
    start: vi.fn<typeof api.demo.start>(),
    end: vi.fn<typeof api.demo.end>(),
  },
  lan: { initial: null },
  askClose: vi.fn<typeof api.askClose>(),
  saveDocument: vi.fn<typeof api.saveDocument>(),
  saveSession: vi.fn<typeof api.saveSession>(),
}));
vi.mock('#bridge/api.ts', () => ({ api: backEnd }));
vi.mock('#ui/page/keys.ts');
// Spied on, not replaced: the module keeps its own behaviour, and only `flushRecords` is given an
// answer below.
vi.mock('#ui/records/store/recordStore.ts', { spy: true });
vi.stubGlobal('bridge', {});

const toast = () => useStore.getState().toast?.text;
beforeEach(() => {
  // This forgets the calls but not necessarily the answers, so the defaults are set again after
  // it. A rejected `start` could otherwise reach the next case.
  vi.clearAllMocks();
  vi.mocked(flushRecords).mockResolvedValue(true);
  backEnd.demo.start.mockResolvedValue({ ok: true });
  backEnd.demo.end.mockResolvedValue({ ok: true, removed: true });
  // The index of the pressed button: 0 saves, 1 goes on without saving, 2 cancels.
  backEnd.askClose.mockResolvedValue(1);
  useStore.setState({ toast: null, savedRevision: useStore.getState().revision });
  useDemo.setState({ active: false, busy: false });
});

const unsaved = () => useStore.setState(({ revision }) => ({ revision: revision + 1 }));

/**
 * With `told`, the toast has to contain that text. Without it the user has stopped the start, and
 * the back end must not have been asked.
 */
const refusals: [why: string, happens: () => unknown, told: string | undefined][] = [
  ['records that can not be saved', () => vi.mocked(flushRecords).mockResolvedValue(false), 'Son değişiklikler'],
  ['a back end that can not', () => backEnd.demo.start.mockRejectedValue(new Error('ENOSPC')), 'ENOSPC'],
  [
    'a user who cancels',
    () => {
      unsaved();
      backEnd.askClose.mockResolvedValue(2);
    },
    undefined,
  ],
  [
    'a user who wants to save first, and then cancels',
    () => {
      unsaved();
      backEnd.askClose.mockResolvedValue(0);
      backEnd.saveDocument.mockResolvedValue(null);
    },
    undefined,
  ],
];
test.each(refusals)('%s: the page goes on as it was', async (_, happens, told) => {
  happens();
  await startDemo();
  expect(useDemo.getState().busy).toBe(false);
  if (told) expect(toast()).toMatch(`Demo başlatılamadı: ${told}`);
  else expect(backEnd.demo.start).not.toHaveBeenCalled();
});

test('the archive gets the papers of the user before a demo, and none of the example', async () => {
  const written: string[] = [];
  // A minute is far longer than the test runs, so only the flush inside `startDemo` can write
  // this.
  schedule('wd:list', 60_000, () => written.push('welders'));
  await startDemo();
  expect([written, useDemo.getState().busy]).toEqual([['welders'], true]);
  // `busy` is still true from the first start, so this one returns at once.
  await startDemo();
  expect(backEnd.demo.start).toHaveBeenCalledOnce();

  useDemo.setState({ active: true, busy: false });
  schedule('wd:list', 0, () => written.push('of the example'));
  await endDemo();
  // Long enough for a job with no delay to run, had `endDemo` not cancelled it.
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect([written, useDemo.getState().busy]).toEqual([['welders'], true]);
  await startDemo();
  expect(backEnd.demo.start).toHaveBeenCalledOnce();
});

test('an end that fails leaves the demo on the screen', async () => {
  useDemo.setState({ active: true, confirmEnd: true });
  backEnd.demo.end.mockRejectedValue(new Error('EACCES'));
  await endDemo();
  expect(useDemo.getState()).toMatchObject({ active: true, busy: false, confirmEnd: false });
  expect(toast()).toBe('Demo kapatılamadı: EACCES');
});

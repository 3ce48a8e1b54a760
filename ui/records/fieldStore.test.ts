import { expect, test, vi } from 'vitest';

const disk = new Map<string, string>();
const setItem = vi.fn((key: string, text: string) => disk.set(key, text));
vi.stubGlobal('localStorage', { getItem: (key: string) => disk.get(key) ?? null, setItem });
const { flushField, useField } = await import('./fieldStore.ts');
const state = () => useField.getState();
const open = () => state().sessions.find(({ id }) => id === state().activeId);
const running = () =>
  state().sessions.map(({ passes }) =>
    passes.filter(({ timer }) => timer.startedAt !== null).map(({ number }) => number),
  );

test('what was only read is not written again', async () => {
  disk.set('vnl.field.sessions', '{"version":1,"activeId":null,"sessions":[]}');
  await state().load();
  expect([state().loaded, await flushField(), setItem.mock.calls]).toEqual([true, true, []]);
});

test('tests run side by side, each with one stopwatch, and are there after a restart', async () => {
  const first = state().addSession();
  state().setStandard(first, 'AWS');
  const second = state().addSession();
  expect(open()).toMatchObject({ id: second, title: 'PQR-02', standard: 'AWS', units: 'inFrac' });
  state().insertPass(first, 1);
  state().timer(first, 1, 'start');
  state().timer(second, 1, 'start');
  state().timer(first, 2, 'start');
  expect(running()).toEqual([[2], [1]]);
  expect(state().sessions[0]?.activePass).toBe(2);
  expect(await flushField()).toBe(true);
  expect(JSON.parse(disk.get('vnl.field.sessions') ?? '')).toMatchObject({
    version: 1,
    activeId: second,
    sessions: state().sessions,
  });

  state().removeSession(second);
  expect(state().activeId).toBe(first);
});

test('a completed pass makes room for the next one, with its parameters, layer and side', async () => {
  const id = state().addSession();
  state().setPassValue(id, 1, 'current', '150');
  state().setPassValue(id, 1, 'travel', '20');
  state().setPassSide(id, 1, 'B');
  state().timer(id, 1, 'start');
  await state().completePass(id, 1);
  expect(open()).toMatchObject({
    activePass: 2,
    plan: { passCount: 2 },
    passes: [
      { done: true, timer: { startedAt: null } },
      { number: 2, side: 'B', current: '150', travel: '', done: false },
    ],
  });
  await state().completePass(id, 1);
  expect(open()?.passes).toHaveLength(2);
});

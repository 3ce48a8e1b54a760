/*
 * Checks when an undo has to ask first because a colleague has changed the same data since the
 * step. Each case puts remote edits into the LAN store, starts confirmUndoAgainstRemote with the
 * present and the earlier state, and then looks for a question in the store of questions. Refusing
 * the question must give false; where none is asked the answer must be true.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';

// The stub has to stand before the modules below are loaded, hence their dynamic imports: static
// ones would run ahead of it. The expected questions are in Turkish accordingly.
vi.stubGlobal('document', { documentElement: { lang: 'tr' } });
const { DELETED, useLan } = await import('#ui/records/access/lanStore.ts');
const { confirmUndoAgainstRemote } = await import('./confirmUndo.ts');

type Weld = Record<string, unknown> & { id: string };
const log = (welds: Weld[], updatedAt = '1') => ({ projects: [{ id: 'p', updatedAt, welds }] });
const now = log([{ id: 'w', wps: 'WPS-2', line: 'L2' }, { id: 'x' }], '2');
/**
 * Edits at 2000 come after the step, those at 500 before it.
 */
const SINCE = 1000;

beforeEach(() => useLan.getState().set({ status: testStatus() }));

// biome-ignore format: a table is read by columns
test.each<[string, object, Record<string, Record<string, number>>, string | undefined]>([
  ['what a colleague changed later',     log([{ id: 'w', wps: 'WPS-1', line: 'L2' }, { id: 'x' }]), { 'wl.weld|p/w': { wps: 2000 } },            'Ece değiştirdi (WPS)'],
  ['what they changed before the step',  log([{ id: 'w', wps: 'WPS-1', line: 'L2' }, { id: 'x' }]), { 'wl.weld|p/w': { wps: 500 } },             undefined],
  ['another field of the same weld',     log([{ id: 'w', wps: 'WPS-2', line: 'L1' }, { id: 'x' }]), { 'wl.weld|p/w': { wps: 2000 } },            undefined],
  ['another weld of the project',        log([{ id: 'w', wps: 'WPS-2', line: 'L1' }]),              { 'wl.project|p': { updatedAt: 2000, welds: 2000 } }, undefined],
  ['a weld that they deleted',           log([{ id: 'w', wps: 'WPS-2', line: 'L2' }, { id: 'x' }, { id: 'y', no: 1 }]), { 'wl.weld|p/y': { [DELETED]: 2000 } }, 'Ece değiştirdi (id, No)'],
])('an undo asks before it takes back %s', async (_, then, changes, asked) => {
  // Turns the plain table into the nested maps of the store: record key, then field name, then who
  // changed it and when.
  const edits = Object.entries(changes).map(
    ([rk, fields]) => [rk, new Map(Object.entries(fields).map(([name, at]) => [name, { user: 'Ece', at }]))] as const,
  );
  useLan.getState().set({ remote: new Map(edits) });
  // Not awaited yet: where a question is asked, the promise settles only after the answer given
  // below.
  const answer = confirmUndoAgainstRemote('weldlog', now, then, SINCE);
  const [question] = useQuestions.getState();
  expect(question?.title).toEqual(asked && expect.stringContaining(asked));
  question?.answer(false);
  expect(await answer).toBe(asked === undefined);
});

test.each([
  ['numbers its films anew', { film: 1 }, undefined],
  ['takes back a mark', { film: 1, dismissed: true }, expect.stringContaining('Ece değiştirdi (Film işaretleri)')],
])('an undo of the tank that %s', async (_, mark, asked) => {
  const tank = (markState: object) => ({ projects: [{ id: 'p', welds: [], tanks: [{ id: 'T', markState }] }] });
  const edits = new Map([['markState', { user: 'Ece', at: 2000 }]]);
  useLan.getState().set({ remote: new Map([['tank.def|p/T', edits]]) });
  // The undo leads from film 2 back to film 1. That alone asks nothing, although Ece changed
  // `markState` at 2000; bringing back `dismissed` as well does ask.
  const answer = confirmUndoAgainstRemote('weldlog', tank({ m: { film: 2 } }), tank({ m: mark }), SINCE);
  const [question] = useQuestions.getState();
  expect(question?.title).toEqual(asked);
  question?.answer(false);
  expect(await answer).toBe(asked === undefined);
});

/*
 * These tests run numbers through a real engine on a fresh root, with the clock fixed. In the
 * table, one user's records are stored first and another user's arrive with the same or nearby
 * numbers; what comes back shows which were kept and which were counted on. The later tests follow
 * a changed number into the welds that name it, watch the root records take over the highest
 * numbers seen, and ask for numbers before and after a restart.
 */
import { expect, test } from 'vitest';
import type { CounterRequest } from '#bridge/lan.ts';
import type { Stored } from '#model/read.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { ALL, as, del, newRoot, openEngine, put } from './engine.fixture.ts';

const YEAR = 2025;
/**
 * Without a zone the time is read as local, so the day is the 14th of March wherever the tests
 * run.
 */
const now = () => Date.parse(`${YEAR}-03-14T10:00:00`);

const welder = (id: string, cardNo: unknown, more: Stored = {}) => put(`wd.welder|${id}`, 0, { id, cardNo, ...more });
/**
 * A lot is written only when one is given. `more` goes into the change itself, beside its fields,
 * and that is where `NEW` belongs.
 */
const inspection = (id: string, no: string, lot?: string, more: Partial<SyncOp> = {}) =>
  put(`in.record|${id}`, 0, { id, no, date: '2025-02-01', ...(lot && { lot: { id: lot, size: '5' } }) }, more);
/**
 * The item takes its id from the request: request `b` has the item `b1`, by which the welds
 * further down refer to it.
 */
const request = (id: string, no: string, project = 'p') =>
  put(`wl.request|${project}/${id}`, 0, { id, no, date: '2025-03-14', items: [{ id: `${id}1` }] });
/**
 * Marks the lot as meant to be new. Without it a lot number that exists is joined: P-2025-0003
 * stays as it is in "one more of a lot", but becomes P-2025-0004 when it comes with this mark.
 */
const NEW = { newNumbers: { lot: true } } as const;

// biome-ignore format: a table is read by columns
test.each<[string, there: SyncOp[], comes: SyncOp[], numbers: string]>([
  ['a free card',                       [welder('a', 'KK-2025-0001')],           [welder('b', 'KK-2025-0003')], 'KK-2025-0003'],
  ['a card that somebody has',          [welder('a', 'KK-2025-0001')],           [welder('b', ' kk-2025-0001')], 'KK-2025-0002'],
  ['a card that somebody had',          [welder('a', 'KK-2025-0009', { cardHistory: [{ cardNo: 'KK-2024-0004' }] })], [welder('b', 'KK-2024-0004')], 'KK-2024-0005'],
  ['a card of its own form',            [welder('a', 'Z7')],                     [welder('b', 'z7')],           'KK-2025-0001'],
  ['a number for a card',               [welder('a', 7)],                        [welder('b', 7)],              'KK-2025-0001'],
  ['no card',                           [welder('a', '')],                       [welder('b', '')],             ''],
  ['the card of a deleted welder',      [welder('a', 'KK-2025-0004'), del('wd.welder|a', 1)], [welder('b', 'KK-2025-0004')], 'KK-2025-0004'],
  ['an inspection',                     [inspection('a', 'MM-2025-0007')],       [inspection('b', 'MM-2025-0007'), inspection('c', 'MM-2025-0008')], 'MM-2025-0008 MM-2025-0009'],
  ['inspections without a number',      [inspection('a', 'MM-?')],               [inspection('b', 'MM-?')],     'MM-?'],
  ['a new lot that is taken',           [inspection('a', 'A', 'P-2025-0003')],   [inspection('b', 'B', 'P-2025-0003', NEW), inspection('c', 'C', 'P-2025-0003', NEW)], 'B/P-2025-0004 C/P-2025-0004'],
  ['a new lot for two',                 [inspection('a', 'A', 'P-2025-0003')],   [inspection('b', 'B', 'P-2025-0007', NEW), inspection('c', 'C', 'P-2025-0007', NEW)], 'B/P-2025-0007 C/P-2025-0007'],
  ['one more of a lot',                 [inspection('a', 'A', 'P-2025-0003')],   [inspection('b', 'B', 'P-2025-0003')], 'B/P-2025-0003'],
  ['a number that no series reaches',   [inspection('a', 'MM-2025-9007199254740991')], [inspection('b', 'MM-2025-9007199254740991')], 'MM-2025-0001'],
  ['a request',                         [request('a', 'NDT-2025-03-14-01')],     [request('b', 'NDT-2025-03-14-01')], 'NDT-2025-03-14-02'],
  ['a request of another project',      [request('a', 'NDT-2025-03-14-01')],     [request('b', 'NDT-2025-03-14-01', 'q')], 'NDT-2025-03-14-01'],
])('numbers that were given twice: %s', async (_, there, comes, numbers) => {
  const { engine } = await openEngine(await newRoot(), { now });
  // These have to be stored before the others come, since whoever is there first keeps the number.
  await engine.applyOps(there, as('can'));
  const results = await engine.applyOps(comes, as('bora'));
  const given = results.map(({ record, renumbered, status }) => {
    const { cardNo, no, lot } = record?.d ?? {};
    // Only a changed number may make a difference to the status: each of these records is new and
    // would otherwise be a plain "ok".
    expect(status).toBe(renumbered ? 'merged' : 'ok');
    // Gives "B/P-2025-0004" for an inspection with a lot and the bare number for all else.
    return [cardNo ?? no, ...(lot ? [(lot as Stored).id] : [])].join('/');
  });
  expect(given.join(' ')).toBe(numbers);
});

test('the results of welds follow the number of their request', async () => {
  const { engine } = await openEngine(await newRoot(), { now });
  const no = 'NDT-2025-03-14-01';
  const weld = (rk: string, item: string) => {
    const id = rk.at(-1);
    // The empty place in the list has to be passed over when the results are searched for the old
    // number.
    return put(rk, 0, { id, ndt: [{ id: 'n', requestNo: no, requestItemId: item }, null] });
  };
  await engine.applyOps([request('a', no), weld('wl.weld|p/x', 'a1')], as('can'));
  // Both welds name the item `b1` and come before its request. That request gets 02 as 01 is taken
  // in project p, so y has to be changed afterwards, while z lies in project q and keeps its
  // number.
  await engine.applyOps([weld('wl.weld|p/y', 'b1'), weld('wl.weld|q/z', 'b1'), request('b', no)], as('bora'));
  const { records } = await engine.snapshot(ALL);
  const named = records.flatMap(({ d, by }) => (Array.isArray(d.ndt) ? [[d.id, d.ndt[0].requestNo, by.user]] : []));
  expect(named).toEqual([
    ['x', no, 'can'],
    ['y', 'NDT-2025-03-14-02', 'Sistem'],
    ['z', no, 'bora'],
  ]);
});

test('the counters of the record files follow', async () => {
  const { engine } = await openEngine(await newRoot(), { now });
  await engine.applyOps([put('wd.root|_', 0, { cardSeq: { 2024: 9 } }), put('in.root|_', 0, {})], as('can'));
  await engine.applyOps([welder('a', 'KK-2024-0003'), welder('b', 'KK-2025-0012')], as('can'));
  await engine.applyOps([inspection('a', 'MM-2025-0005')], as('can'));
  // For 2024 the 9 stays, as 3 lies below it; 2025 had no counter and begins with the 12 of the
  // card.
  expect(engine.history('wd.root|_').at(-1)).toMatchObject({ d: { cardSeq: { 2024: 9, 2025: 12 } }, note: 'Sayaç' });
  expect(engine.history('in.root|_').at(-1)).toMatchObject({ d: { seq: { 2025: 5 } }, by: { user: 'Sistem' } });
  // Counts on from the counter, not from the highest card in use, which is 3.
  expect(await engine.alloc({ kind: 'card', year: '2024' }, as('can').actor)).toBe('KK-2024-0010');
});

test('a number that was given is never given again', async () => {
  const root = await newRoot();
  const { engine } = await openEngine(root, { now });
  const wanted: CounterRequest[] = [
    { kind: 'card', year: '2025' },
    { kind: 'insp', year: '2025' },
    { kind: 'lot', year: '2025' },
    { kind: 'ndtreq', projectId: 'p/1', date: '2025-03-14' },
  ];
  const { actor } = as('can');
  // A slash parts the segments of a key, so the one in the project's id is encoded there. The
  // counter request further up names the same project by its plain id.
  await engine.applyOps([put('wl.project|p%2F1', 0, { id: 'p/1' })], as('can'));
  const give = (from: typeof engine) => Promise.all(wanted.map((counter) => from.alloc(counter, actor)));
  expect(await give(engine)).toEqual(['KK-2025-0001', 'MM-2025-0001', 'P-2025-0001', 'NDT-2025-03-14-01']);
  await engine.applyOps([inspection('a', 'MM-2025-0006', 'P-2025-0008')], as('can'));
  await engine.applyOps([request('a', 'NDT-2025-03-14-05', 'p%2F1')], as('can'));
  // No card was written in between, so it goes from 1 to 2. The others go on from the records: 6
  // to 7, 8 to 9 and 5 to 6.
  expect(await give(engine)).toEqual(['KK-2025-0002', 'MM-2025-0007', 'P-2025-0009', 'NDT-2025-03-14-06']);
  await engine.close();
  // No record carries the numbers given last, so only what the engine itself has kept can stop
  // them from being given again.
  const next = await openEngine(root, { now });
  const unknown = { kind: 'ndtreq', projectId: 'x', date: '2025-03-14' } as const;
  for (const _ of 'ab') expect(await next.engine.alloc(unknown, actor)).toBe('NDT-2025-03-14-01'); // nothing is kept of it
  expect(await give(next.engine)).toEqual(['KK-2025-0003', 'MM-2025-0008', 'P-2025-0010', 'NDT-2025-03-14-07']);
});

/*
 * Sends batches of changes to an engine in a fresh folder and checks three things: the answer to
 * each change, the data that is left, and what others get to hear or see of it. Most tests build a
 * known state with a user who may do everything, then let a second user or a narrower role act on
 * it. Revisions carry the plot: a change names the revision it was based on, and the tests count
 * along by hand, so one more write in a setup shifts the numbers after it. Tables hold the cases
 * that differ just in input and outcome.
 */
import { readdir, readFile } from 'node:fs/promises';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import { DEFAULT_ROLES } from '../accounts/roles.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { EngineEvent } from './Engine.ts';
import { ALL, as, del, ids, newRoot, openEngine, put } from './engine.fixture.ts';
import { Numbering } from './Numbering.ts';
import type { SyncEngine } from './SyncEngine.ts';

// Some tests replace a method of a shared prototype or of the console; left in place, that would
// reach into the tests after them.
afterEach(() => void vi.restoreAllMocks());

/**
 * The collection stands before the bar, behind it the project p and the weld a.
 */
const W = 'wl.weld|p/a';

/** The weld as everybody knows it has revision 2; somebody has made 3 of it. */
async function openWithWeld() {
  const opened = await openEngine(await newRoot());
  const { engine } = opened;
  // The base revisions 0, 1 and 2 lead to the revisions 1, 2 and 3. These are the first three
  // changes of the engine, so its sequence number is 3 as well; later tests count on that.
  await engine.applyOps([put(W, 0, { id: 'a' })], as('can'));
  await engine.applyOps([put(W, 1, { line: 'L1', note: 'x' })], as('can'));
  await engine.applyOps([put(W, 2, { line: 'L2', updatedAt: '2' })], as('bora'));
  return opened;
}

/**
 * Reads through the snapshot, which leaves deleted records out; a deleted weld therefore gives
 * undefined here.
 */
const dataOf = async (engine: SyncEngine, rk: string): Promise<Stored | undefined> =>
  (await engine.snapshot(ALL)).records.find((record) => record.rk === rk)?.d;

/**
 * What a page saw at revision 2. Compared with the server's data it shows that line has changed
 * since (L1 to L2) and note has not.
 */
const BASE = { base: { line: 'L1', note: 'x' } };
/**
 * The three changes of openWithWeld() laid over each other: id from the first, note from the
 * second, line and updatedAt from the third.
 */
const SERVER = { id: 'a', line: 'L2', note: 'x', updatedAt: '2' };

// biome-ignore format: a table is read by columns
test.each<[string, SyncOp[], string, object | undefined]>([
  // what comes                     changes                                            answers            the weld then
  ['what is newest was known',      [put(W, 3, { line: 'L3' })],                       'ok 4',            { ...SERVER, line: 'L3' }],
  ['another field',                 [put(W, 2, { note: 'y', updatedAt: '1' }, BASE)],  'merged 4',        { ...SERVER, note: 'y' }],
  ['the same field',                [put(W, 2, { line: 'L3', note: 'y' }, BASE)],      'fields 3',        SERVER],
  ['the same field, decided',       [put(W, 2, { line: 'L3' }, { ...BASE, force: true })], 'merged 4',    { ...SERVER, line: 'L3' }],
  ['the same value',                [put(W, 2, { line: 'L2' }, BASE)],                 'ok 3',            SERVER],
  ['a member less',                 [put(W, 3, {}, { unset: ['note'] })],              'ok 4',            { id: 'a', line: 'L2', updatedAt: '2' }],
  ['a deletion',                    [del(W, 3)],                                       'ok 4',            undefined],
  ['a deletion of what has changed', [del(W, 2)],                                      'modified 3',      SERVER],
  ['that, decided',                 [del(W, 2, { force: true })],                      'ok 4',            undefined],
  ['a deletion twice',              [del(W, 3), del(W, 4)],                            'ok 4, ok 4',      undefined],
  ['back after a deletion',         [del(W, 3), put(W, 4, { line: 'L4' })],            'ok 4, ok 5',      { ...SERVER, line: 'L4' }],
  ['a change of what was deleted',  [del(W, 3), put(W, 3, { line: 'L4' })],            'ok 4, deleted 4', undefined],
  ['that, decided',                 [del(W, 3), put(W, 3, { line: 'L4' }, { force: true })], 'ok 4, merged 5', { ...SERVER, line: 'L4' }],
  ['both make the same record',     [put(W, 0, { id: 'a', wps: 'W1' })],               'merged 4',        { ...SERVER, wps: 'W1' }],
  ['another id',                    [put(W, 3, { id: 'b' })],                          'invalid 3',       SERVER],
])('a change of a weld: %s', async (_, ops, answers, data) => {
  // Two rows traced: a new note based on revision 2 meets the note x that base names, so it is
  // merged into revision 4, while the older updatedAt 1 gives way to 2. A new line meets L2 where
  // base says L1: that is a conflict, and the note sent along is not taken either, so revision 3
  // stays.
  const { engine } = await openWithWeld();
  const results = await engine.applyOps(ops, as('can'));
  // A conflict is shown by its kind, anything else by its status, followed by the revision of the
  // record in the answer.
  expect(results.map((one) => `${one.conflictKind ?? one.status} ${one.record?.rev}`).join(', ')).toBe(answers);
  expect(await dataOf(engine, W)).toEqual(data);
});

test.each([
  ['link to a weld', 'tank.seam|p/t/V1', (by: string) => ({ weldId: by })],
  ['number of a film', 'tank.def|p/t', (by: string) => ({ markState: { mark: { film: by === 'can' ? 1 : 2 } } })],
])('of a %s that two pages write at the same moment the first stays, and nobody is asked', async (_, rk, data) => {
  // Both users start from the same revision. The tank already exists with revision 1; the seam has
  // no record yet and starts from 0.
  const { engine } = await openEngine(await newRoot());
  await engine.applyOps([put('wl.project|p', 0, { id: 'p' }), put('tank.def|p/t', 0, { id: 't' })], as('can'));
  const { rev } = (await engine.snapshot(ALL)).records.find((record) => record.rk === rk) ?? { rev: 0 };
  // Neither call waits for the other, but can's is made first and so is served first.
  const answers = ['can', 'bora'].map((by) => engine.applyOps([put(rk, rev, data(by))], as(by)));
  expect((await Promise.all(answers)).flat().map(({ status }) => status)).toEqual(['ok', 'ok']);
  // Bora was answered ok as well, although his value was not taken: for such fields the first
  // value stands without a conflict.
  expect(await dataOf(engine, rk)).toMatchObject(data('can'));
});

test('what a decided conflict has replaced is kept', async () => {
  const { engine, store } = await openWithWeld();
  // Based on revision 2 and forced, this puts L3 over the L2 that bora wrote in revision 3. That
  // L2 is what has to turn up in the folder.
  await engine.applyOps([put(W, 2, { line: 'L3' }, { ...BASE, force: true })], as('can'));
  await engine.flush();
  const folder = path.join(store.dataDir, 'lan', 'cakisma');
  // Waits until one file is there. The poll hands over no names, so the folder is read once more
  // for the name.
  const [name = ''] = await expect
    .poll(() => readdir(folder))
    .toHaveLength(1)
    .then(() => readdir(folder));
  expect(JSON.parse(await readFile(path.join(folder, name), 'utf8'))).toMatchObject({
    type: 'overwrite',
    items: [{ rk: W, overwritten: [{ path: ['line'], server: 'L2' }], by: { user: 'can' } }],
  });
});

// biome-ignore format: a table is read by columns
test.each<[reason: string, op: unknown]>([
  ['Geçersiz işlem.',               null],
  ['Geçersiz opId.',                { ...del(W, 1), opId: '1234567' }],
  ['Geçersiz kayıt anahtarı.',      del(`wl.weld|p/${'a'.repeat(600)}`, 1)],
  ['Bilinmeyen koleksiyon.',        del('wl.joint|p/a', 1)],
  ['Bilinmeyen koleksiyon.',        del('constructor|p', 1)],
  ['Bilinmeyen koleksiyon.',        del('wl.weld', 1)],
  ['Geçersiz eylem.',               { ...del(W, 1), action: 'patch' }],
  ['Geçersiz eylem.',               del('wl.root|_', 1)],
  ['Geçersiz baseRev.',             del(W, -1)],
  ['Geçersiz alanlar.',             { ...put(W, 1, {}), set: [] }],
  ['Geçersiz alanlar.',             put(W, 1, { a: JSON.parse('['.repeat(60) + ']'.repeat(60)) })],
  ['Geçersiz silinen alanlar.',     { ...put(W, 1, {}), unset: [1] }],
  ['Geçersiz taban.',               { ...put(W, 1, {}), base: 'x' }],
  ['Kök kaydın anahtarı "_" olmalı.', put('wl.root|x', 0, {})],
  ['Geçersiz kayıt anahtarı.',      put('wl.weld|p/%zz', 0, {})],
  ['Geçersiz kayıt anahtarı.',      put('wl.weld|a', 0, {})],
  ['Geçersiz kayıt anahtarı.',      put('wl.weld|p/a b', 0, { id: 'a b' })],
])('refused: %s', async (reason, op) => {
  const { engine } = await openWithWeld();
  // The second change is sound and based on the current revision 3. It shows that a refused change
  // does not take the rest of its batch down with it.
  const [refused, taken] = await engine.applyOps([op, put(W, 3, { line: 'L3' })], as('can'));
  expect(refused).toMatchObject({ status: 'invalid', reason });
  expect(taken?.status).toBe('ok');
});

const TANK = 'tank.def|p/t';
/**
 * The parts come before the project that lists them, and the project before the root. All are new,
 * so each has revision 1 afterwards, the base used by GONE and by later changes.
 */
const PROJECT = [
  put('wl.weld|p/a', 0, { id: 'a' }),
  put('wl.weld|p/b', 0, { id: 'b' }),
  put('tank.plate|p/t/A1', 0, { code: 'A1' }),
  put(TANK, 0, { id: 't', plateData: { $sync: 'keys', keys: ['A1'] } }),
  put('wl.project|p', 0, { id: 'p', welds: ids('a', 'b'), tanks: ids('t'), tank: { $sync: 'mirror' } }),
  put('wl.root|_', 0, { projects: ids('p') }),
];
/**
 * An empty list for tank takes away viewing too, so this user knows nothing of the tank and its
 * plate.
 */
const NO_TANKS: LanRole = { ...ALL, perms: { ...ALL.perms, tank: [] } };
/**
 * What such a user's page sends when he deletes the project: both welds and the project, but not
 * the tank and the plate, which he cannot see.
 */
const GONE = [del('wl.weld|p/a', 1), del('wl.weld|p/b', 1), del('wl.project|p', 1)];
/**
 * Keys as keysOf() shortens them; the empty one is the project itself.
 */
const HERE = ['a', 'b', 't/A1', 't', ''];
const NEW = put('wl.weld|p/c', 0, { id: 'c' });

/** Without the roots: what lies in the project, and the project itself. */
async function keysOf(engine: SyncEngine): Promise<string[]> {
  const { records } = await engine.snapshot(ALL);
  return records
    .map(({ rk }) => rk)
    .filter((rk) => !rk.endsWith('|_'))
    .map((rk) => rk.replace(/^.*\|p\/?/, ''));
}

// biome-ignore format: a table is read by columns
test.each<[string, [role: LanRole, ops: SyncOp[]][], string, string[]]>([
  ['a deletion takes along what its user does not see', [[NO_TANKS, GONE]], 'ok ok ok', []],
  ['it stays when a colleague has added something', [[ALL, [NEW]], [NO_TANKS, GONE]], 'ok ok modified', ['t/A1', 't', '', 'c']],
  ['in whatever order it comes', [[NO_TANKS, GONE.toReversed()]], 'ok ok ok', []],
  ['decided, it takes all along', [[ALL, [NEW]], [ALL, [del('wl.project|p', 0, { force: true })]]], 'ok', []],
  ['a new weld in a deleted project', [[NO_TANKS, GONE], [ALL, [NEW]]], 'deleted', []],
  ['that, decided', [[NO_TANKS, GONE], [ALL, [{ ...NEW, force: true }]]], 'ok', [...HERE, 'c']],
  ['a deletion decided against', [[NO_TANKS, GONE], [ALL, [put('wl.project|p', 1, { name: 'x' }, { force: true })]]], 'merged', HERE],
  ['a deletion undone', [[NO_TANKS, GONE], [NO_TANKS, [put('wl.weld|p/a', 2, { id: 'a' }), put('wl.weld|p/b', 2, { id: 'b' }), put('wl.project|p', 2, { id: 'p', welds: ids('a', 'b') })]]], 'ok ok ok', HERE],
  ['undone in two requests', [[NO_TANKS, GONE], [ALL, [put('wl.weld|p/a', 2, { id: 'a' })]], [ALL, [put('wl.project|p', 2, { id: 'p' })]]], 'ok', HERE],
  ['undone after somebody else did', [[NO_TANKS, GONE], [ALL, [put('wl.project|p', 2, {})]], [ALL, [del('wl.project|p', 3, { force: true })]], [ALL, [put('wl.weld|p/a', 2, {}), put('wl.project|p', 2, {})]]], 'deleted deleted', []],
  ['one weld less is no deleted project', [[ALL, [del('wl.weld|p/a', 1), put('wl.project|p', 1, { welds: ids('b') }, { base: { welds: ids('a', 'b') } })]], [ALL, [del('wl.project|p', 2, { force: true })]], [ALL, [put('wl.project|p', 3, {})]]], 'ok', HERE.slice(1)],
])('records in records: %s', async (_, requests, answers, keys) => {
  const { engine } = await openEngine(await newRoot());
  await engine.applyOps(PROJECT, as('can'));
  let last = '';
  // A row may need several requests to reach its state; just the answers to the last one are
  // compared. In the row with a colleague, weld c is added first. The deletion then takes a and b,
  // but the project is answered with modified, because it holds a weld its deleter did not name;
  // tank, plate, project and c remain.
  for (const [role, ops] of requests) {
    // New ids, since the rows share their changes: an opId which the server knows is answered as a
    // repetition and not applied.
    const results = await engine.applyOps(ops.map((op) => ({ ...op, opId: crypto.randomUUID() })), as('can', role));
    last = results.map(({ conflictKind, status }) => conflictKind ?? status).join(' ');
  }
  expect(last).toBe(answers);
  // Sorted on both sides, as the order of the records does not matter here. The last row expects
  // no weld a: it was deleted by itself before the project was, so bringing back the project does
  // not bring it back.
  expect((await keysOf(engine)).sort()).toEqual([...keys].sort());
});

test('who may not see tanks takes them from nobody', async () => {
  const { engine } = await openEngine(await newRoot());
  await engine.applyOps(PROJECT, as('can'));
  // The page of a user without tanks sends an empty list and drops the member tank, simply because
  // it never got either. Taken literally this would empty the project for his colleagues.
  const change = put('wl.project|p', 1, { name: 'x', tanks: ids() }, { unset: ['tank'], base: { tanks: ids() } });
  const [result] = await engine.applyOps([change], as('bora', NO_TANKS));
  // Merged and not ok, because the record differs from what was sent: the name is taken, tanks and
  // tank stay.
  expect(result).toMatchObject({
    status: 'merged',
    record: { d: { name: 'x', tanks: ids('t'), tank: { $sync: 'mirror' } } },
  });
});

test('what the page writes by itself goes along with a change that is taken', async () => {
  const { engine } = await openEngine(await newRoot());
  await engine.applyOps(PROJECT, as('can'));
  // May add welds but not edit them, and may merely look at tanks. The link of the seam and the
  // time of the project are thus beyond his own rights.
  const adds: LanRole = { id: 'x', name: 'x', perms: { weldlog: ['view', 'add'], tank: ['view'] } };
  const seam = () => put('tank.seam|p/t/V1', 0, { weldId: 'c' });
  const time = (at: string) => put('wl.project|p', 1, { updatedAt: at });
  const statuses = async (...ops: SyncOp[]) => {
    const results = await engine.applyOps(ops, as('ece', adds));
    return results.map(({ status, record }) => `${status} ${record?.rev}`);
  };
  // The edit of the weld is denied, so nothing is left for the other two to go along with. They
  // are answered ok all the same, yet the seam gets no record and the project stays at revision 1.
  expect(await statuses(seam(), time('1'), put(W, 1, { line: 'L' }))).toEqual(['ok undefined', 'ok 1', 'denied 1']);
  // The new weld is taken, and now both follow it: the seam is made with revision 1 and the
  // project rises to 2. Its base 1 still fits, because the first batch left it untouched.
  expect(await statuses(seam(), time('2'), NEW)).toEqual(['ok 1', 'ok 2', 'ok 1']);
});

test('nobody gets a record that he may not view', async () => {
  const { engine } = await openEngine(await newRoot());
  const [welder] = await engine.applyOps([put('wd.welder|x', 0, { id: 'x', name: 'Ali' })], as('can'));
  const [viewer] = DEFAULT_ROLES.slice(-1);
  // A role that may edit welders without viewing them, to keep the two rights apart.
  const blind: LanRole = { id: 'x', name: 'x', perms: { ...viewer?.perms, welders: ['edit'] } };
  const change = put('wd.welder|x', 1, { name: 'Veli' });
  // The second change carries the opId of can's earlier one. It is answered as a repetition, and
  // that path must not hand out the record either.
  const results = await engine.applyOps([change, { ...change, opId: welder?.opId ?? '' }], as('ece', blind));
  expect(results.map(({ status, reason }) => [status, reason])).toEqual([
    ['denied', 'Yetki yok: welders → view'],
    ['ok', 'tekrar'],
  ]);
  expect(results.filter(({ record }) => record)).toEqual([]);
  expect((await engine.snapshot(blind)).records).toEqual([]);
  // The number moves on to 1 although the entry is withheld, so the client does not ask for it
  // again.
  expect(await engine.changes(0, blind)).toEqual({ seq: 1, entries: [], more: false });
  expect(await engine.auditLog(1)).toMatchObject([{ type: 'op.denied', user: 'ece', detail: { missing: ['view'] } }]);
});

test('an approved weld that changes in what counts has to be approved again', async () => {
  const { engine } = await openEngine(await newRoot());
  const approval = { tpi: { state: 'approved', by: 'ayşe' } };
  await engine.applyOps([put(W, 0, { id: 'a', diameter: 4, approval })], as('can'));
  // Bora sends nothing but the diameter, 4 to 5. The answer is merged, since the server has
  // changed the approval as well.
  const [result] = await engine.applyOps([put(W, 1, { diameter: 5 })], as('bora'));
  expect(result).toMatchObject({ status: 'merged', approvalDropped: { stages: ['tpi'], fields: ['diameter'] } });
  // Both changes lie in a single journal entry under bora's name, with the old and the new value
  // of each.
  expect(engine.history(W).at(-1)).toMatchObject({
    by: { user: 'bora' },
    note: 'Onay düştü: tpi (diameter)',
    chg: { diameter: [4, 5], approval: [approval, { tpi: { state: 'pending' } }] },
  });
});

const ENGINEER = DEFAULT_ROLES.find(({ id }) => id === 'muhendis') ?? ALL;
const FIELD = DEFAULT_ROLES.find(({ id }) => id === 'saha') ?? ALL;
const VIEWER = DEFAULT_ROLES.find(({ id }) => id === 'izleyici') ?? ALL;

test('who may not approve creates no approval, and brings back those that he deletes', async () => {
  const { engine } = await openEngine(await newRoot());
  const approval = { tpi: { state: 'approved', name: 'ayşe' } };
  const asEngineer = async (...ops: SyncOp[]) => (await engine.applyOps(ops, as('ece', ENGINEER))).at(-1);
  const weld = { id: 'a', diameter: 4, approval };
  // An approval sent by somebody without that right becomes pending; the approved state he sent is
  // kept in approvalHistory.
  expect(await asEngineer(put(W, 0, weld))).toMatchObject({
    status: 'merged',
    approvalDropped: { stages: ['tpi'], fields: [] },
    record: { d: { approval: { tpi: { state: 'pending' } }, approvalHistory: [{ entry: approval.tpi }] } },
  });
  // Now somebody who may approve does so, which makes revision 2.
  await engine.applyOps([put(W, 1, { approval })], as('can'));
  // Deletion and return in one batch, revisions 3 and 4. The weld comes back as it was, so the
  // approval may come back with it.
  expect(await asEngineer(del(W, 2), put(W, 3, weld))).toMatchObject({ status: 'ok', record: { d: { approval } } });
  // The same again, but the diameter is 5 instead of 4. The approval was given for another weld,
  // so it returns as pending.
  const forged = await asEngineer(del(W, 4), put(W, 5, { ...weld, diameter: 5 }));
  expect(forged).toMatchObject({ record: { d: { diameter: 5, approval: { tpi: { state: 'pending' } } } } });
});

// biome-ignore format: a table is read by columns
test.each<[string, LanRole, SyncOp[], string[]]>([
  ['ids of nothing',           VIEWER, [put('wl.project|p', 1, { welds: ids('x', 'b', 'a', 'y') })],                            ['a', 'b']],
  ['ids less',                 VIEWER, [put('wl.project|p', 1, { welds: ids() }, { base: { welds: ids('a', 'b') } })],           ['a', 'b']],
  ['a lie about what was there', VIEWER, [put('wl.project|p', 1, { welds: ids('x') }, { base: { welds: ids('a', 'b') } })],     ['a', 'b']],
  ['a weld that he may add',   { ...VIEWER, perms: { weldlog: ['view', 'add'] } }, [put('wl.project|p', 1, { welds: ids('a', 'c', 'x', 'b') }), NEW], ['a', 'c', 'b']],
  ['a weld that he may delete', { ...VIEWER, perms: { weldlog: ['view', 'delete'] } }, [put('wl.project|p', 1, { welds: ids('b') }, { base: { welds: ids('a', 'b') } }), del(W, 1)], ['b']],
  ['another order',            FIELD,  [put('wl.project|p', 1, { welds: ids('b', 'a') }, { base: { welds: ids('a', 'b') } })],  ['b', 'a']],
])('a list of records takes only what has come or gone: %s', async (_, role, ops, welds) => {
  const { engine } = await openEngine(await newRoot());
  await engine.applyOps(PROJECT, as('can'));
  // The first row sends x, b, a, y: x and y name no weld, and the viewer may not reorder, so a, b
  // remains. In the fourth, c is added by the same batch and keeps its place between a and b,
  // while x is dropped.
  const results = await engine.applyOps(ops, as('ece', role));
  // A list that is not taken as sent is no reason to deny the change; it is just put right.
  expect(results.map(({ status }) => status)).not.toContain('denied');
  expect((await dataOf(engine, 'wl.project|p'))?.welds).toEqual(ids(...welds));
});

test('along with a weld of his own, who only sees the welders neither makes one nor spoils their numbers', async () => {
  const { engine } = await openEngine(await newRoot());
  const root = async (baseRev: number, set: Stored) => {
    // A new weld in each call gives the batch a change of his own, along with which the root may
    // go.
    const weld = crypto.randomUUID();
    const ops = [put(`wl.weld|p/${weld}`, 0, { id: weld }), put('wd.root|_', baseRev, set)];
    return (await engine.applyOps(ops, as('ece', FIELD))).map(({ status }) => status);
  };
  // A whole welder inside the list would create one, and that is denied. Below, a list of ids and
  // a raised counter are answered with ok.
  expect(await root(0, { welders: [{ id: 'x', name: 'Ali' }] })).toEqual(['ok', 'denied']);
  expect(await root(0, { welders: ids(), cardSeq: { 2025: 5000 } })).toEqual(['ok', 'ok']);
  expect(await root(1, { cardSeq: { 2025: 1e300 } })).toEqual(['ok', 'ok']);
  // Neither 5000 nor 1e300 has reached the counter: the first card of the year still gets 0001.
  expect(await engine.alloc({ kind: 'card', year: '2025' }, as('can').actor)).toBe('KK-2025-0001');
});

test('who may edit takes back what he has just added or deleted himself, and nothing else', async () => {
  // The clock is held by the test, so that time passes just where it is moved on.
  let now = Date.parse('2025-03-07T08:00:00Z');
  const { engine } = await openEngine(await newRoot(), { now: () => now });
  const answer = async (op: SyncOp, user = 'ece', role = FIELD) => {
    const [result] = await engine.applyOps([op], as(user, role));
    return result?.status;
  };
  await engine.applyOps([put(W, 0, { id: 'a' })], as('can'));
  // Weld a was added by can, and the role of ece may not delete what others have added.
  expect(await answer(del(W, 1))).toBe('denied');
  const own = 'wl.weld|p/own';
  // From here the weld goes through revisions 1 to 3: added, changed and deleted by ece. Bora has
  // the same role but did not add it, so he is denied in between.
  expect(await answer(put(own, 0, { id: 'own' }))).toBe('ok');
  expect(await answer(put(own, 1, { note: 'x' }))).toBe('ok');
  expect(await answer(del(own, 2), 'bora')).toBe('denied');
  expect(await answer(del(own, 2))).toBe('ok');
  // Lacks the right to add, which bringing back a deleted weld would otherwise need. Bora
  // therefore fails, while ece may undo his own deletion.
  const noAdding: LanRole = { ...FIELD, perms: { weldlog: ['view', 'edit', 'delete'] } };
  expect(await answer(put(own, 3, {}), 'bora', noAdding)).toBe('denied');
  expect(await answer(put(own, 3, {}), 'ece', noAdding)).toBe('ok');
  // With can's change, revision 5, the weld is no longer ece's work alone, and he may not delete
  // it any more.
  await engine.applyOps([put(own, 4, { note: 'y' })], as('can'));
  expect(await answer(del(own, 5))).toBe('denied');
  expect(await answer(put('wl.weld|p/late', 0, { id: 'late' }))).toBe('ok');
  // After 13 hours even a weld that nobody else has touched no longer counts as just added.
  now += 13 * 3_600_000;
  expect(await answer(del('wl.weld|p/late', 1))).toBe('denied');
});

test('a batch that fails changes nothing, and keeps no other from being taken', async () => {
  const { engine } = await openWithWeld();
  // Throws once, inside the first batch; the second one runs with the real method again.
  vi.spyOn(Numbering.prototype, 'bumpRootCounters').mockImplementationOnce(() => {
    throw new Error('a fault');
  });
  const lost = put(W, 3, { line: 'lost' });
  // Both are sent before either is answered, so the second is already waiting when the first
  // fails.
  const answers = await Promise.allSettled([
    engine.applyOps([lost, del(W, 4)], as('can')),
    engine.applyOps([put(W, 3, { line: 'L3' })], as('bora')),
  ]);
  // The weld stood at revision 3 and number 3. That the second batch gets 4 and 4 shows that the
  // failed one has used up neither.
  expect(answers).toMatchObject([
    { reason: { message: 'a fault' } },
    { value: [{ status: 'ok', record: { rev: 4, seq: 4 } }] },
  ]);
  expect((await engine.applyOps([lost], as('can')))[0]?.reason).toBeUndefined(); // it is not taken for a repeated one
});

test('who listens hears of each batch that has changed something', async () => {
  const { engine } = await openWithWeld();
  const heard: EngineEvent[] = [];
  const end = engine.subscribe((event) => heard.push(event));
  // This listener throws at each event. The engine catches that and logs it, for which reason
  // console.error is silenced below.
  engine.subscribe(() => {
    throw new Error('a fault');
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The line is L2 already, so nothing changes and no event goes out. The next change makes number
  // 4, the one event expected; the last comes after end() and is not heard.
  await engine.applyOps([put(W, 3, { line: 'L2' })], as('can'));
  await engine.applyOps([put(W, 3, { line: 'L3' })], as('can'));
  end();
  await engine.applyOps([put(W, 4, { line: 'L4' })], as('can'));
  expect(heard).toEqual([{ type: 'seq', seq: 4, kinds: ['weldlog'], deviceId: 'cihaz-can' }]);
});

test.each<[string, (place: number) => SyncOp]>([
  ['writes', (place) => put(W, place + 1, { line: `L${place}` })],
  ['answers', () => put(W, 0, { note: 'y' }, { base: { note: 'z' } })],
])('a thousand small changes of a large record do not make a thousand large %s', async (_, change) => {
  const { engine } = await openEngine(await newRoot());
  // About one megabyte in a single field, so that a copy of the record per change or per answer
  // would add up to a gigabyte.
  await engine.applyOps([put(W, 0, { id: 'a', note: 'x'.repeat(1_000_000) })], as('can', FIELD));
  // In the first row each change builds on the revision made by the one before. In the second each
  // one conflicts, as base says z where the server has the long note, and a conflict would
  // normally be answered with the record.
  const ops = Array.from({ length: 1000 }, (_, place) => change(place));
  const results = await engine.applyOps(ops, as('can', FIELD));
  expect(results.filter(({ record }) => record).length).toBeLessThan(40);
  // Once the batch has grown too large, what is left of it is refused change by change; the call
  // itself does not fail.
  expect(results.at(-1)).toMatchObject({ status: 'invalid', reason: 'İstek çok büyük.' });
});

test('a demo and the end refuse every batch', async () => {
  const { engine } = await openWithWeld();
  engine.paused = true;
  expect(engine.hello().demo).toBe(true);
  await expect(engine.applyOps([del(W, 3)], as('can'))).rejects.toMatchObject({ code: 'DEMO' });
  // The pause is checked first, so it has to end here, or the closed engine would still answer
  // with DEMO.
  engine.paused = false;
  await engine.close();
  await expect(engine.applyOps([del(W, 3)], as('can'))).rejects.toThrow('Sunucu kapalı.');
});

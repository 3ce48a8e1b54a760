/*
 * These tests run real clients against a real engine, each in a fresh folder, and look at what a
 * page would see, what the server ends up with and what is left on the disk. Each computer has a
 * wire on which a test sets the role, the user, the hello or a fault while the client works. Most
 * follow one pattern: bring the clients online, save or edit, let something go wrong, then compare
 * the client with the engine's snapshot. News travels on its own time, so the tests wait for a
 * condition with until before they go on; without that they would compare too early.
 */
import { readdir, readFile } from 'node:fs/promises';
import path from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import type { SaveNumber } from '#bridge/records.ts';
import type { Stored } from '#model/read.ts';
import { until } from '../../../test/app/until.ts';
import type { Engine } from '../engine/Engine.ts';
import { ALL, as, newRoot, openEngine, put } from '../engine/engine.fixture.ts';
import { HttpError, NetError } from '../protocol/errors.ts';
import { openComputer } from './client.fixture.ts';
import type { SyncClient } from './SyncClient.ts';

let engine: Engine;
let folder: string;
beforeEach(async () => {
  folder = await newRoot();
  // The parentheses make this an assignment to the outer variable; a line that began with the
  // brace would be read as a block.
  ({ engine } = await openEngine(folder));
});

const online = (client: SyncClient) => until(() => client.status.state === 'online');
/**
 * Goes through load, as a page does. A client that has no text for the welders counts as one with
 * an empty list, so a test can wait for a length of 0.
 */
const welders = async (client: SyncClient): Promise<Stored[]> =>
  JSON.parse((await client.load('welders')).text ?? '{"welders":[]}').welders;
const names = async (client: SyncClient) => (await welders(client)).map(({ name }) => name);
/**
 * With the mark of an earlier load the list counts as typed on that text, even if newer records
 * have come since. That is how the tests below make a conflict.
 */
const save = (client: SyncClient, list: Stored[], mark?: string) =>
  client.save('welders', JSON.stringify({ version: 1, welders: list }), mark);
/**
 * Reads what the client has written in the folder of its first user, so it shows what would
 * outlive a restart.
 */
const kept = async (user: string, file: string) => JSON.parse(await readFile(path.join(folder, user, file), 'utf8'));

/** Two people who see the same welder. */
async function together() {
  const [ali, ece] = ['ali', 'ece'].map((user) => openComputer(engine, folder, user));
  // Both are there at run time; the check only narrows the types.
  if (!ali || !ece) throw new Error();
  const [his, hers] = [await ali.start(), await ece.start()];
  await Promise.all([online(his), online(hers)]);
  await his.load('welders');
  await save(his, [{ id: 'w', name: 'Ali', stamp: 'A' }]);
  // Ends only when both hold the same welder w, named Ali with stamp A. The tests build on this
  // common state, some also on its revision being 1.
  await until(async () => (await names(hers)).length === 1);
  return { ali, ece, his, hers };
}

test('what one saves the other has, also after a restart without the server', async () => {
  const { ece, hers } = await together();
  await hers.stop();
  // Set before the start, so no record can come from the server and the name must come from the
  // copy on the disk.
  ece.wire.fault = new NetError('Sunucuya ulaşılamadı');
  const again = await ece.start();
  expect(await names(again)).toEqual(['Ali']);
  expect(again.status).toMatchObject({ state: 'offline', readOnly: true, error: 'Sunucuya ulaşılamadı' });
});

test('own records of a kind that the server has none of are there for everybody, also from who may only add', async () => {
  const [ali, ece] = ['ali', 'ece'].map((user) => openComputer(engine, folder, user));
  if (!ali || !ece) throw new Error();
  // Without the right to edit. It is set before the start, so that he has it from his first
  // contact on.
  ali.wire.role = { ...ALL, perms: { welders: ['view', 'add'] } };
  const [his, hers] = [await ali.start(), await ece.start()];
  await Promise.all([online(his), online(hers)]);
  const own = JSON.stringify({ version: 1, welders: [{ id: 'w', name: 'Ali' }], cardSeq: { 2027: 1 } });
  expect(await his.importLocal({ welders: own }, false)).toMatchObject({ added: 1, conflicts: 0 });
  await expect.poll(() => names(hers)).toEqual(['Ali']);
});

test('of however many conflicts the page gets one list, not one for each', async () => {
  const { his } = await together();
  const list = (name: string) => ['a', 'b', 'c'].map((id) => ({ id, name, stamp: id }));
  // Taken before the list is saved, so that w, which is not in the new list, goes and a, b and c
  // come.
  const { mark } = await his.load('welders');
  await save(his, list('Ali'), mark);
  const told: number[] = [];
  const can = await openComputer(engine, folder, 'can', { onConflicts: ({ length }) => told.push(length) }).start();
  await online(can);
  // Forgets what was told while the client came online; only the import counts.
  told.length = 0;
  const own = JSON.stringify({ version: 1, welders: list('Can') });
  expect(await can.importLocal({ welders: own }, false)).toMatchObject({ added: 0, conflicts: 3 });
  // One call with a list of 3. Telling after each conflict would give something like 1, 2, 3.
  expect(told).toEqual([3]);
});

test('others hear of what was typed, not of the time that every edit leaves', async () => {
  const told: string[][] = [];
  const his = await openComputer(engine, folder, 'ali').start();
  const hers = await openComputer(engine, folder, 'ece', {
    onRemoteChanges: (changes) => told.push(...changes.map(({ fields }) => fields)),
  }).start();
  await Promise.all([online(his), online(hers)]);
  await his.load('welders');
  // The second round changes nothing but updatedAt and must cause no news. The third changes both
  // fields, and only the name may be told.
  for (const [name, updatedAt] of [
    ['Ali', '1'],
    ['Ali', '2'],
    ['Veli', '3'],
  ]) {
    await save(his, [{ id: 'w', name, updatedAt }]);
    // Without this wait two rounds could reach her as one, and the silent second round would not
    // be tested by itself.
    await until(async () => (await welders(hers))[0]?.updatedAt === updatedAt);
  }
  expect(told).toEqual([['name']]); // the first records come without news
});

// Each row has the fault, the state that it leads to and a part of the notice. Only the ended
// session asks for a login; the others lead to new attempts.
test.each([
  ['a broken connection', new NetError('x'), 'reconnecting', 'bağlantısı koptu'],
  ['too many requests', new HttpError(429, 'x'), 'reconnecting', 'bağlantısı koptu'],
  ['a server that can not write', new HttpError(500, 'x'), 'reconnecting', 'diski dolu olabilir'],
  ['a session that has ended', new HttpError(401, 'x'), 'login', 'bağlantısı koptu'],
])('%s: the edit waits until it is sent again', async (_, fault, state, told) => {
  const { ali, his } = await together();
  ali.wire.fault = fault;
  // The save does not reject here: the edit is kept, and the page learns that it was not sent.
  expect(await save(his, [{ id: 'w', name: 'Veli', stamp: 'A' }])).toEqual({ sent: 0, offline: true });
  expect(his.status).toMatchObject({ state, unsent: 1 });
  // Exactly one notice, though both the save and the connection are affected.
  expect(ali.notices).toEqual([expect.stringContaining(told)]);
  expect(await kept('ali', 'gonderilemedi.json')).toMatchObject([{ ops: [{ mine: { name: 'Veli' } }] }]);
  ali.wire.fault = undefined;
  his.reconnectNow();
  await online(his);
  expect(await names(his)).toEqual(['Veli']); // the page still shows it
  // Coming online has not sent the edit: it still waited and goes only now, when it is asked for.
  expect(await his.resend()).toEqual({ sent: 1 });
  expect([his.status.unsent, (await engine.snapshot(ALL)).records[0]?.d.name]).toEqual([0, 'Veli']);
});

test('a typed cell that waits is one change: the time of the edit goes along with it', async () => {
  const { ali, his } = await together();
  const typed = (line: string, updatedAt: string) =>
    his.save('weldlog', JSON.stringify({ projects: [{ id: 'p', updatedAt, welds: [{ id: 'w', line }] }] }));
  // The two texts differ in two places, the line of the weld and the updatedAt of its project, yet
  // unsent must count 1.
  await his.load('weldlog');
  await typed('L1', '1');
  ali.wire.fault = new NetError('x');
  await typed('L2', '2');
  expect(his.status.unsent).toBe(1);
});

test('whose role has changed learns it while he works, and sees what he may view now', async () => {
  const { ali, his } = await together();
  ali.wire.role = { ...ALL, perms: { ...ALL.perms, welders: ['view'] } };
  // The save is only the occasion on which he hears of the new role; its own result is not looked
  // at.
  await save(his, [{ id: 'w', name: 'Veli', stamp: 'A' }]);
  await until(() => his.status.me?.perms.welders?.join() === 'view');
  ali.wire.role = { ...ALL, perms: { ...ALL.perms, welders: [] } };
  // Here he saves nothing: the ping alone must make him ask again. When he may no longer view the
  // welders, those that he had must go from his page too.
  ali.wire.ping?.();
  await until(async () => (await names(his)).length === 0);
  ali.wire.role = ALL;
  // The roles are set to what they are already. It is the call that makes the engine tell its
  // clients, and the wire then answers with the full role.
  await engine.auth.setRoles(engine.auth.roles, 'yönetici'); // they hear of it at once
  await until(async () => (await names(his)).length > 0);
  expect(his.status.state).toBe('online');
});

test('what the server never takes fails, stays, and holds up nothing else', async () => {
  const { ali, his } = await together();
  // Object.assign returns the wire itself, so fault is the same object that the wire throws, and
  // toBe can check that save passes on that very error.
  const { fault } = Object.assign(ali.wire, { fault: new HttpError(413, 'İstek çok büyük.') });
  await expect(save(his, [{ id: 'w', name: 'Veli', stamp: 'A' }])).rejects.toBe(fault);
  // Unlike the faults above, this one is about the request and not the connection: save rejects,
  // but the client stays online and the edit is kept.
  expect(his.status).toMatchObject({ state: 'online', unsent: 1 });
  expect(await his.resend()).toEqual({ sent: 0, error: 'İstek çok büyük.' });
  ali.wire.fault = undefined;
  // The edit that was refused before must not block this save or make it fail.
  expect(
    await save(his, [
      { id: 'w', name: 'Veli', stamp: 'A' },
      { id: 'v', name: 'Can' },
    ]),
  ).toEqual({ sent: 2 });
});

test('only what the user saw waiting is given up', async () => {
  const { ali, his } = await together();
  ali.wire.fault = new NetError('x');
  await save(his, [{ id: 'w', name: 'Veli', stamp: 'A' }]);
  // Both are started but not awaited, so that the next save comes while they are under way. What
  // it adds is newer than what the user chose to give up.
  const earlier = [his.resend(), his.discardUnsent()];
  await save(his, [{ id: 'w', name: 'Veli', stamp: 'B' }]);
  await Promise.all(earlier);
  // The last text had the name Veli only because the page still showed the edit that was given up.
  // So the name goes back to Ali, while stamp B, typed afterwards, stays.
  expect(await welders(his)).toEqual([{ id: 'w', name: 'Ali', stamp: 'B' }]);
});

test('without an answer the page waits 2 s, and nothing is applied twice after a restart', async () => {
  const { ali, his } = await together();
  // The request reaches the engine but its answer is lost, so the client can not know whether the
  // edit was applied.
  ali.wire.swallows = true;
  const begin = performance.now();
  expect(await save(his, [{ id: 'w', name: 'Veli', stamp: 'A' }])).toEqual({ sent: 0, offline: true });
  // A little under 2000, to leave room for the inexactness of timers.
  expect(performance.now() - begin).toBeGreaterThan(1900);
  expect(await kept('ali', 'gonderilemedi.json')).toHaveLength(1);
  ali.wire.swallows = false;
  // Read after the lost answer, so it already counts the edit. Were the edit applied again by
  // resend, the number would grow.
  const seq = engine.currentSeq;
  // The first client was not stopped in an orderly way: the new one knows of the edit only through
  // the file.
  const again = await ali.start();
  await online(again);
  expect(again.status.unsent).toBe(1);
  await again.resend();
  expect([engine.currentSeq, again.status.unsent]).toEqual([seq, 0]);
});

test('a request has 500 changes at most, and no more than 4 MiB', async () => {
  const { ali, his } = await together();
  ali.wire.sent = [];
  await save(
    his,
    Array.from({ length: 1200 }, (_, place) => ({ id: `w${place}` })),
  );
  // The 1200 new welders come with two more changes, 1202 in all: two full requests of 500 and one
  // with the 202 that are left.
  expect(ali.wire.sent.map((ops) => ops.length)).toEqual([500, 500, 202]);
  ali.wire.sent = [];
  // Two such photos make 3,000,000 characters and fit into 4 MiB, which is 4,194,304 bytes; a
  // third would make 4,500,000. So four photos need two requests.
  const photo = 'x'.repeat(1_500_000);
  await save(
    his,
    Array.from({ length: 4 }, (_, place) => ({ id: `p${place}`, photo })),
  );
  const photos = ali.wire.sent.map((ops) => ops.filter(({ set }) => set?.photo).length);
  // The new list no longer has the 1200 welders, so requests without a photo may go as well;
  // filter drops their zeros.
  expect(photos.filter(Boolean)).toEqual([2, 2]);
});

test.each([
  ['theirs', { name: 'Ece', stamp: 'later', note: 'later', phone: '5' }, 'atilan'],
  ['mine', { name: 'Ali 2', stamp: 'later', note: 'later', phone: '5' }, 'uzerine-yazilan'],
] as const)('a conflict is decided for %s, and what was typed since then is kept', async (choice, result, file) => {
  const { his, hers } = await together();
  const [mine, hersFirst] = [await his.load('welders'), await hers.load('welders')];
  await save(hers, [{ id: 'w', name: 'Ece', stamp: 'A' }], hersFirst.mark);
  // Typed on the text in which the name was still Ali. She has changed the same name meanwhile, so
  // it conflicts; the phone does not, and must survive either choice.
  await save(his, [{ id: 'w', name: 'Ali 2', stamp: 'A', phone: '5' }], mine.mark);
  const [conflict] = his.conflictList;
  expect(conflict).toMatchObject({ label: 'Kaynakçı A Ali 2', fields: [{ path: ['name'], theirs: 'Ece' }] });
  expect(await names(his)).toEqual(['Ece']);
  // The page shows her name and no phone at this point. So this save neither chooses the name Ece
  // nor removes the phone; only stamp and note are new.
  await save(his, [{ id: 'w', name: 'Ece', stamp: 'later', note: 'later' }]);
  expect(await welders(his)).toMatchObject([{ stamp: 'later' }]); // it waits, but its user sees it
  // The later edit is held back as long as the conflict on its record is open.
  expect((await engine.snapshot(ALL)).records[0]?.d).toMatchObject({ stamp: 'A' });
  expect(await his.resolveConflict(conflict?.id ?? '', choice)).toEqual({ ok: true });
  expect((await engine.snapshot(ALL)).records[0]?.d).toMatchObject(result);
  // The side that lost is kept in a file whose name tells which choice was made.
  expect((await readdir(path.join(folder, 'ali', 'cakisma')))[0]).toMatch(file);
  expect(await his.resolveConflict(conflict?.id ?? '', choice)).toEqual({ ok: false, error: 'Çakışma bulunamadı.' });
});

test.each(['theirs', 'mine'] as const)('so is the very field, typed anew: %s', async (choice) => {
  const { his, hers } = await together();
  const [mine, hersFirst] = [await his.load('welders'), await hers.load('welders')];
  await save(hers, [{ id: 'w', name: 'Ece', stamp: 'A' }], hersFirst.mark);
  await save(his, [{ id: 'w', name: 'Ali 2', stamp: 'A' }], mine.mark);
  expect(await names(his)).toEqual(['Ece']);
  // Typed on Ece, which the page shows. If the choice is mine, the server has Ali 2 by then, but
  // that is the user's own value, so it must not become a second conflict. Either way Ali 3 wins
  // as the last that was typed.
  await save(his, [{ id: 'w', name: 'Ali 3', stamp: 'A' }]);
  await his.resolveConflict(his.conflictList[0]?.id ?? '', choice);
  expect((await engine.snapshot(ALL)).records[0]?.d.name).toBe('Ali 3');
  expect([await names(his), his.status]).toMatchObject([['Ali 3'], { conflicts: 0, unsent: 0 }]);
});

test('a decision that does not get through waits with all that was typed since then', async () => {
  const { ali, his, hers } = await together();
  const [mine, hersFirst] = [await his.load('welders'), await hers.load('welders')];
  await save(hers, [{ id: 'w', name: 'Ece', stamp: 'A' }], hersFirst.mark);
  await save(his, [{ id: 'w', name: 'Ali 2', stamp: 'A', phone: '5' }], mine.mark);
  await his.load('welders');
  await save(his, [{ id: 'w', name: 'Ece', stamp: 'later' }]);
  ali.wire.fault = new HttpError(426, 'Protokol sürümü uyumsuz');
  // Even the choice for theirs has something to send, as the phone was not in conflict. When that
  // fails the caller is told, and nothing may be lost.
  await expect(his.resolveConflict(his.conflictList[0]?.id ?? '', 'theirs')).rejects.toThrow('Protokol');
  ali.wire.fault = undefined;
  // Two wait: what is left of the decided edit, with the phone, and the later stamp. They must go
  // in this order.
  expect([his.status.unsent, await his.resend()]).toEqual([2, { sent: 2 }]);
  expect((await engine.snapshot(ALL)).records[0]?.d).toMatchObject({ name: 'Ece', stamp: 'later', phone: '5' });
});

test('who signs in next has the records that he may view, not those of the last one', async () => {
  const { ece, hers } = await together();
  ece.wire.role = { ...ALL, perms: { ...ALL.perms, welders: [] } };
  hers.reconnectNow();
  // Null, not an empty list: the client has nothing at all to give for a module that its user may
  // not view.
  await until(async () => (await hers.peek('welders')) === null);
  ece.wire.role = ALL;
  hers.reconnectNow();
  await until(async () => (await names(hers)).length === 1);
});

test('what waits is seen, sent and decided only by who has typed it', async () => {
  const { ali, his, hers } = await together();
  const enter = async (user: string) => {
    Object.assign(ali.wire, { user, fault: undefined });
    his.reconnectNow();
    // The state alone would not do: it may still be online from the user before, and the wait
    // would end before the change of user.
    await until(() => his.status.state === 'online' && his.status.me?.username === user);
  };
  const [mine, hersFirst] = [await his.load('welders'), await hers.load('welders')];
  await save(hers, [{ id: 'w', name: 'Ece', stamp: 'A' }], hersFirst.mark);
  await save(his, [{ id: 'w', name: 'Ali 2', stamp: 'A' }], mine.mark);
  const [conflict] = his.conflictList;
  ali.wire.fault = new NetError('x');
  const { mark } = await his.load('welders');
  await save(
    his,
    [
      { id: 'w', name: 'Ece', stamp: 'A' },
      { id: 'v', name: 'Veli' },
    ],
    mark,
  );
  // What ali has waiting. It is compared again at the end, after can has worked on the same
  // computer and the client has been restarted twice.
  const waiting = { conflicts: 1, unsent: 1 };
  expect([his.status, await names(his)]).toMatchObject([waiting, ['Ece', 'Veli']]);

  await enter('can');
  // The next user learns whose changes are waiting, but does not get to see them.
  expect(ali.notices.at(-1)).toContain('değişiklikleri var: ali.');
  expect([his.status, await names(his)]).toMatchObject([{ conflicts: 0, unsent: 0 }, ['Ece']]);
  expect(await his.resend()).toEqual({ sent: 0 });
  // Knowing the id is not enough: the conflict belongs to ali.
  expect(await his.resolveConflict(conflict?.id ?? '', 'mine')).toMatchObject({ ok: false });
  expect(await save(his, [{ id: 'w', name: 'Can', stamp: 'A' }])).toEqual({ sent: 1 }); // nor does it hold him up

  await his.stop();
  ali.wire.fault = new NetError('x');
  const alone = await ali.start();
  // Without the server the client goes by who worked there last, which was can, so the changes of
  // ali stay hidden.
  expect(alone.status).toMatchObject({ conflicts: 0, unsent: 0 });
  await alone.stop();
  // The username is the same but the userId is new. His changes must be found all the same, so
  // they can not depend on the userId alone.
  Object.assign(ali.wire, { user: 'ali', userId: 'after the accounts were lost', fault: undefined });
  const again = await ali.start();
  await online(again);
  expect(again.status).toMatchObject(waiting);
  expect(await again.resend()).toEqual({ sent: 2 }); // with the list in which the new one stands
  expect(await names(hers)).toEqual(['Can', 'Veli']);
});

test('a pull that fails is made up for', async () => {
  const { ece, hers } = await together();
  ece.wire.fault = new NetError('x');
  // Applied straight to the engine while she can not fetch it. The news reaches her, the pull
  // fails, and the client starts to reconnect.
  await engine.applyOps([put('wd.welder|w', 1, { name: 'Can' })], as('can'));
  await until(() => hers.status.state === 'reconnecting');
  ece.wire.fault = undefined;
  // Nobody calls reconnectNow: the client must come back by its own attempts and then fetch what
  // it has missed.
  await until(async () => (await names(hers))[0] === 'Can');
});

test.each([
  ['another server', { serverId: 'x' }, 'error', 'Bu adreste farklı bir Trivane sunucusu yanıt veriyor.'],
  ['a newer protocol', { proto: 3, minProto: 2 }, 'error', 'Sürüm uyumsuz: sunucu protokolü 3, bu uygulama 1.'],
  ['a demo', { demo: true }, 'offline', 'Sunucu demo modunda.'],
] as const)('%s is told, and the copy stays', async (_, hello, state, error) => {
  const { ece, hers } = await together();
  await hers.stop();
  ece.wire.hello = hello;
  const again = await ece.start();
  // The start may end before the server's hello has been judged, so the test waits for the error.
  await until(() => again.status.error !== null);
  expect(again.status.state).toBe(state);
  expect(again.status.error).toContain(error);
  expect(await names(again)).toEqual(['Ali']);
});

test('the pauses between attempts grow to 15 s', async () => {
  // Only these two are faked, so that file access and everything else that the start needs still
  // runs.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // After the timers were faked, since the spy has to wrap the fake setTimeout; the other way
  // round it would be replaced and see no calls.
  const pauses = vi.spyOn(globalThis, 'setTimeout');
  const ali = openComputer(engine, folder, 'ali');
  ali.wire.fault = new NetError('x');
  await ali.start();
  for (let attempt = 0; attempt < 7; attempt++) await vi.advanceTimersToNextTimerAsync();
  // The pause doubles from 1 s on. After 8 s it would be 16 s, which the limit cuts to 15 s, and
  // there it stays.
  expect(pauses.mock.calls.map(([, ms]) => ms).slice(0, 6)).toEqual([1000, 2000, 4000, 8000, 15_000, 15_000]);
  vi.useRealTimers();
});

test('fields that a newer server knows stay, and those that the user has removed go', async () => {
  const { ali, his } = await together();
  ali.wire.hello = { app: '1.1.0' };
  // The client has to connect anew to read the changed hello.
  his.reconnectNow();
  await online(his);
  await engine.applyOps([put('wd.welder|w', 1, { future: { a: 1 }, note: 'x' })], as('can'));
  await until(async () => (await welders(his))[0]?.future);
  // Leaves out future, which this page has never written itself, but keeps note. The missing
  // future must not count as removed.
  await save(his, [
    { id: 'w', name: 'Ali', stamp: 'A', note: 'x' },
    { id: 'v', note: 'y' },
  ]);
  // Now note is gone from w. The page had saved it just before, so this is a removal by the user,
  // and it must reach the server.
  await save(his, [
    { id: 'w', name: 'Ali', stamp: 'B' },
    { id: 'v', note: 'y' },
  ]);
  const { d } = (await engine.snapshot(ALL)).records.find(({ rk }) => rk === 'wd.welder|w') ?? {};
  expect(d).toEqual({ id: 'w', name: 'Ali', stamp: 'B', future: { a: 1 } });
});

// Each row has the number that a colleague gives meanwhile and the one that the new lot must end
// up with. If 0009 is taken, 0001 can stay; if 0001 is taken, the whole lot moves to 0002.
test.each([
  ['that is free', 'P-2025-0009', 'P-2025-0001'],
  ['that a colleague has just given', 'P-2025-0001', 'P-2025-0002'],
])('a new lot of 600 inspections stays together, with a number %s', async (_, theirs, lot) => {
  const client = await openComputer(engine, folder, 'ali').start();
  await online(client);
  const { mark } = await client.load('inspection');
  // Comes after his load, so his text still takes the number for free.
  await engine.applyOps([put('in.record|x', 0, { id: 'x', lot: { id: theirs } })], as('can'));
  // More than the 500 changes that fit into one request, so the lot is split; a number given anew
  // in one part must hold for the other too.
  const records = Array.from({ length: 600 }, (_, place) => ({ id: `i${place}`, lot: { id: 'P-2025-0001' } }));
  await client.save('inspection', JSON.stringify({ records }), mark);
  await client.idle();
  const { records: there } = await engine.snapshot(ALL);
  const lots = there.filter(({ rk }) => rk.startsWith('in.record|i')).map(({ d }) => (d.lot as Stored).id);
  // The set shows that no record of the lot was left with another number. The colleague's x is not
  // in it, as its key does not start with in.record|i.
  expect([lots.length, new Set(lots)]).toEqual([600, new Set([lot])]);
});

test('approvals that somebody may not give are told once for all', async () => {
  const { wire, notices, start } = openComputer(engine, folder, 'ali');
  wire.role = { ...ALL, perms: { weldlog: ['view', 'add', 'edit'] } };
  const client = await start();
  await online(client);
  const { mark } = await client.load('weldlog');
  const welds = ['a', 'b'].map((id) => ({ id, qcSign: 'AY' }));
  await client.save('weldlog', JSON.stringify({ projects: [{ id: 'p', welds }] }), mark);
  // One notice for both welds, with their number in it, not one for each.
  expect(notices).toEqual(['Onaylama yetkiniz yok: 2 kayıttaki onay alınmadı; yeniden onay bekliyor.']);
  // The approval is taken out of the page's text too, so it does not show as given what the server
  // does not have.
  expect((await client.load('weldlog')).text).not.toContain('"qcSign":');
});

test('a page that says what it has gets only what differs, and saves only that', async () => {
  const { his, hers } = await together();
  const { mark } = await his.load('welders');
  // Such a save has only the records that differ, each under its key, instead of the whole list.
  // The number names this save, and since the one on which it builds.
  const rename = (name: string, save: SaveNumber, of = mark) =>
    his.save('welders', JSON.stringify({ 'wd.welder|w': { id: 'w', name, stamp: 'A' } }), of, save);
  expect(await rename('Veli', { number: 1, since: 0 })).toEqual({ sent: 1 });
  await until(async () => (await names(hers))[0] === 'Veli');
  await save(hers, [{ id: 'w', name: 'Veli', stamp: 'B' }]);
  await until(async () => (await welders(his))[0]?.stamp === 'B');
  // The page says that it has the loaded text with its save 1 on top, so it has Veli with stamp A.
  // Only w differs from that, and it comes as a whole record, not as the stamp alone.
  const part = await his.load('welders', { mark, save: 1 });
  expect(part).toMatchObject({ isPart: true, text: '{"wd.welder|w":{"id":"w","name":"Veli","stamp":"B"}}' });

  // What it names is not what it was given last, or nobody knows it.
  expect(await his.load('welders', { mark, save: 0 })).not.toHaveProperty('isPart');
  // Save 1 has come since, so a part that builds on 0 can not be put in its place. A mark that
  // nobody knows gets another refusal, stale.
  expect(await rename('Can', { number: 2, since: 0 })).toEqual({ refusal: 'part' });
  expect(await rename('Can', { number: 2, since: 0 }, 'other')).toEqual({ refusal: 'stale' });
  // Neither refused save has left a trace on the server.
  expect(await names(hers)).toEqual(['Veli']);
});

/*
 * Checks who has a record open, who holds one for himself, and the list of what was done. The
 * engine gets a clock that moves only when a test says so, which lets entries run out without
 * waiting. Events are gathered by type, so a test can also tell how often the others would have
 * been told.
 */
import { expect, test } from 'vitest';
import type { EngineEvent } from './Engine.ts';
import { as, del, newRoot, openEngine, put } from './engine.fixture.ts';

const W = 'wl.weld|p/a';
const [CAN, BORA] = [as('can').actor, as('bora').actor];

async function openAt(start: string) {
  // The engine reads this variable through its `now`, so `wait` takes effect at the next call.
  let now = Date.parse(start);
  const { engine } = await openEngine(await newRoot(), { now: () => now });
  const heard: EngineEvent['type'][] = [];
  engine.subscribe(({ type }) => heard.push(type));
  const wait = (seconds: number) => {
    now += seconds * 1000;
  };
  return { engine, heard, wait };
}

test('who has a record open', async () => {
  const { engine, heard, wait } = await openAt('2025-03-14T10:00:00Z');
  const open = () => engine.presenceList().map(({ user, rk }) => `${user} ${rk}`);
  engine.setPresence(CAN, W);
  engine.setPresence(BORA, 'nothing|x');
  wait(60);
  engine.setPresence(BORA, W);
  expect(open()).toEqual([`can ${W}`, `bora ${W}`]);
  // Now 91 seconds have passed since can's sign but only 31 since bora's: the first has run out,
  // the second has not.
  wait(31);
  expect(open()).toEqual([`bora ${W}`]);
  engine.setPresence(BORA, null);
  engine.dropPresence(BORA.deviceId); // had none any more
  expect([open(), heard]).toEqual([[], ['presence', 'presence', 'presence', 'presence']]);
});

test('a record that one device holds for itself', async () => {
  const { engine, heard, wait } = await openAt('2025-03-14T10:00:00Z');
  expect(engine.softLock(CAN, W, 'acquire')).toEqual({ ok: true });
  wait(300);
  expect(engine.softLock(BORA, W, 'acquire')).toMatchObject({ ok: false, held: { user: 'can' } });
  expect(engine.softLock(BORA, W, 'release')).toMatchObject({ ok: false, held: { user: 'can' } });
  expect(engine.softLock(CAN, W, 'renew')).toEqual({ ok: true });
  // Renewing moves only the end: ten minutes from 10:05, while `since` stays at 10:00.
  expect(engine.lockList()).toMatchObject([{ since: '2025-03-14T10:00:00.000Z', until: '2025-03-14T10:15:00.000Z' }]);
  expect(engine.softLock(BORA, W, 'takeover')).toEqual({ ok: true });
  expect(engine.lockList()).toMatchObject([{ user: 'bora', since: '2025-03-14T10:05:00.000Z' }]);
  expect(await engine.auditLog()).toMatchObject([
    { type: 'lock.takeover', rk: W, user: 'bora', detail: { from: 'can' } },
  ]);
  // One second more than the ten minutes that bora's hold lasts, so can gets the record without a
  // takeover.
  wait(601);
  expect(engine.softLock(CAN, W, 'acquire')).toEqual({ ok: true });
  engine.dropLocks(CAN.deviceId);
  engine.dropLocks(CAN.deviceId);
  expect(engine.lockList()).toEqual([]);
  // No such collection exists, so the refusal has no holder to name.
  expect(engine.softLock(CAN, 'nothing|x', 'acquire')).toEqual({ ok: false });
  expect(heard).toEqual(['locks', 'locks', 'locks', 'locks', 'locks']);
});

test('one device neither holds every record nor fills the list of what was done', async () => {
  const { engine } = await openAt('2025-03-14T10:00:00Z');
  engine.softLock(BORA, W, 'acquire');
  for (let id = 0; id < 100; id++) engine.softLock(CAN, `wl.weld|p/${id}`, 'acquire');
  const held = engine.lockList().map(({ rk }) => rk);
  // One of bora's and twenty of can's. The last one asked for is among them, so a device's older
  // holds give way to its new ones, and those of others are left alone.
  expect([held.length, held[0], held.at(-1)]).toEqual([21, W, 'wl.weld|p/99']);

  const { actor } = as('ece');
  const nothing = { id: 'x', name: 'x', perms: {} };
  // The role has no rights at all. Of its thousand attempts the list shows a hundred, though a
  // thousand entries are asked for.
  await engine.applyOps(
    Array.from({ length: 1000 }, () => del(W, 0)),
    { actor, role: nothing },
  );
  expect(await engine.auditLog(1000)).toHaveLength(100);
});

test('the list of all that was done, newest first', async () => {
  const { engine, wait } = await openAt('2025-03-14T10:00:00Z');
  const project = 'wl.project|p';
  await engine.applyOps([put(project, 0, { id: 'p', updatedAt: '1' })], as('ece'));
  // With a second between the steps no two have the same time, and the order of the list is
  // certain.
  wait(1);
  await engine.applyOps([put(W, 0, { id: 'a' })], as('Çiğdem'));
  wait(1);
  await engine.alloc({ kind: 'card', year: '2025' }, BORA);
  wait(1);
  await engine.applyOps([put(W, 1, { line: 'x' }), put(project, 1, { updatedAt: '2' })], as('can')); // is one edit
  wait(1);
  await engine.auth.createUser({ username: 'ece', name: '', password: '1234', role: 'saha' }, 'şef');
  const list = await engine.auditLog();
  expect(list.map(({ type, user }) => `${type} ${user}`)).toEqual([
    'user.create şef',
    'düzenle can',
    'alloc bora',
    'ekle Çiğdem',
    'ekle ece',
  ]);
  // The project took seq 1 and the weld seq 2 when they were added, so this edit is the third
  // change and the weld's second revision.
  expect(list[1]?.detail).toEqual({ rev: 2, seq: 3, chg: ['line'] });
  expect(await engine.auditLog(1)).toHaveLength(1);
  // Part of a name is enough, and case follows Turkish rules: plain lower case would not turn İ
  // into the i of Çiğdem.
  expect(await engine.auditLog(9, { user: 'ÇİĞ' })).toHaveLength(1);
  expect(await engine.auditLog(9, { deviceId: 'cihaz-can' })).toHaveLength(1);
  expect(await engine.auditLog(9, { rk: W })).toHaveLength(2);
});

/*
 * Runs a SyncClient against a test server to see what becomes of edits that one user left unsent
 * when another signs in. Before each test an administrator saves three welds and signs out;
 * `leave` then makes the engineer's edits wait and signs the next user in. The tests list, send,
 * resolve or discard them through `client.others`, and look into the server's engine for what has
 * arrived.
 */
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { until } from '../../../test/app/until.ts';
import { credentials, openServer } from '../../../test/lan/openServer.ts';
import { ALL } from '../engine/testEngine.ts';
import { HttpError, NetError } from '../protocol/errors.ts';
import { SyncClient } from './SyncClient.ts';

type Weld = Record<string, unknown> & { id: string };

let server: Awaited<ReturnType<typeof openServer>>;
let client: SyncClient;
const notices: string[] = [];
const WELDS: Weld[] = ['a', 'b', 'c'].map((id) => ({ id, weldNo: id, wps: 'WPS-1' }));
const [A, B, C] = WELDS as [Weld, Weld, Weld];
/**
 * Asks the engine and not the client, so it shows what the server has stored. The key is made of
 * the project's id and the weld's, as in "p/a".
 */
const weld = async (id: string) =>
  (await server.engine.snapshot(ALL)).records.find(({ rk }) => rk === `wl.weld|p/${id}`);

async function signIn(username: string): Promise<void> {
  await client.login(credentials(username));
  // Waits for the name as well as the state, so that a test does not go on under the user before.
  await until(() => client.status.state === 'online' && client.status.me?.username === username);
}
async function save(...welds: Weld[]): Promise<void> {
  // `save` passes no mark, so the newest load counts, and this is it.
  await client.load('weldlog');
  await client.save('weldlog', JSON.stringify({ version: 1, projects: [{ id: 'p', name: 'Ünite', welds }] }));
}

/** An engineer has typed something without a connection, and has gone; somebody else has signed in there. */
async function leave(next: string, ...welds: Weld[]): Promise<void> {
  await signIn('muhendis');
  // Sending alone fails, which leaves the edits on this computer. It is restored before the next
  // user signs in, whose own sending has to work.
  const away = vi.spyOn(client.transport, 'ops').mockRejectedValue(new NetError('Bağlantı koptu.'));
  await save(...welds);
  away.mockRestore();
  await client.logout();
  await signIn(next);
}

beforeEach(async () => {
  server = await openServer();
  for (const role of ['yonetici', 'muhendis', 'kalite']) await server.addUser(role);
  notices.length = 0;
  const nothing = () => {};
  client = new SyncClient({
    transport: server.connect('d-office-1'),
    cacheDir: path.join(server.folder, 'cache'),
    conflictDir: path.join(server.folder, 'cakisma'),
    attachDir: path.join(server.folder, 'ekler'),
    appVersion: '1.0.0',
    deviceName: 'Ofis',
    backoff: [10],
    onNotice: (text) => notices.push(text),
    ...{ onDoc: nothing, onStatus: nothing, onRemoteBy: nothing, onRemoteChanges: nothing },
    ...{ onPresence: nothing, onLocks: nothing, onConflicts: nothing },
  });
  await client.start();
  await signIn('yonetici');
  await save(...WELDS);
  // Nobody is signed in when a test begins, so `leave` can start with the engineer.
  await client.logout();
});
afterEach(async () => {
  await client.stop();
  await server.end();
});

test('an administrator reads and sends it under both names; an approval needs the author’s own right', async () => {
  const approval = { qc: { state: 'approved', name: 'Mühendis' } };
  await leave('yonetici', { ...A, wps: 'WPS-2' }, { ...B, approval }, C);
  expect(notices.at(-1)).toContain('muhendis. Araçlar → Ağ’da');
  // The engineer's edits wait apart and do not count as the administrator's own.
  expect(client.status.unsent).toBe(0);
  expect(await client.others.list()).toMatchObject([
    {
      by: 'muhendis',
      changes: [
        { label: { en: 'Weld a' }, act: 'edit', fields: [{ name: 'wps', before: 'WPS-1', after: 'WPS-2' }] },
        { label: { en: 'Weld b' }, act: 'edit', fields: [{ name: 'approval' }] },
      ],
    },
  ]);
  // Both count as sent, although the approval of b is left out and told in a notice: the engineer
  // has no right to approve, and the administrator's does not stand in for it.
  expect(await client.others.send('muhendis')).toMatchObject({ sent: 2 });
  expect(await weld('a')).toMatchObject({ d: { wps: 'WPS-2' }, by: { user: 'yonetici (muhendis adına)' } });
  expect((await weld('b'))?.d).not.toHaveProperty('approval');
  expect(notices.at(-1)).toContain('Kaynak b: yazanın yetkisi yok');
  expect(await client.others.list()).toEqual([]);
});

test('nobody else gets to it, not even by hand', async () => {
  await leave('kalite', { ...A, wps: 'WPS-2' }, B, C);
  for (const work of [
    () => client.others.list(),
    () => client.others.send('muhendis'),
    () => client.others.discard('muhendis'),
  ])
    await expect(work()).rejects.toThrow('yönetici olarak giriş yapın');
  // Goes past `client.others` straight to the server, which has to refuse by itself.
  await expect(client.transport.opsFor({ by: 'muhendis', name: '' }, [])).rejects.toMatchObject({ status: 403 });
  await client.logout();
  await signIn('muhendis');
  // Back under the author's own name, the edit is still there and goes out as a normal one.
  expect(await client.resend()).toEqual({ sent: 1 });
  expect((await weld('a'))?.by.user).toBe('muhendis');
});

test('where others have changed the same, the administrator decides; what is given up stays in a file', async () => {
  await leave('yonetici', { ...A, wps: 'WPS-2' }, { ...B, wps: 'WPS-2' }, C);
  // The administrator changes the same field first: both welds went from WPS-1 to WPS-3 on the
  // server, while the waiting edits lead from WPS-1 to WPS-2.
  await save({ ...A, wps: 'WPS-3' }, { ...B, wps: 'WPS-3' }, C);
  await client.others.send('muhendis');
  expect(client.conflictList).toEqual([]); // they are not the administrator's
  const [left] = await client.others.list();
  expect(left).toMatchObject({ changes: [], conflicts: [{ mine: { wps: 'WPS-2' }, server: { wps: 'WPS-3' } }, {}] });
  // "mine" means the author's value here, not that of the administrator who decides: weld a
  // becomes WPS-2.
  expect(await client.others.resolve('muhendis', left?.conflicts[0]?.id ?? '', 'mine')).toEqual({ ok: true });
  expect(await weld('a')).toMatchObject({ d: { wps: 'WPS-2' }, by: { user: 'yonetici (muhendis adına)' } });
  await client.others.discard('muhendis');
  // The discarded edit of b has left the server's WPS-3 in place.
  expect([await client.others.list(), (await weld('b'))?.d.wps]).toEqual([[], 'WPS-3']);
});

test('a server that does not know of it gets nothing, and everything still waits', async () => {
  await leave('yonetici', { ...A, wps: 'WPS-2' }, B, C);
  vi.spyOn(client.transport, 'opsFor').mockRejectedValue(new HttpError(404, 'Sunucuyu güncelleyin.'));
  // The refusal comes back as an answer and not as an exception, and the edit stays in the list.
  expect(await client.others.send('muhendis')).toEqual({ sent: 0, error: 'Sunucuyu güncelleyin.' });
  expect(await client.others.list()).toMatchObject([{ by: 'muhendis', changes: [{}] }]);
});

/*
 * Drives whole installations through the requests that their pages send, one as the server and
 * others as its clients over a real port of this machine. The checks compare three places: what a
 * page shows, what lies in the files of that computer, and what lan:status tells. A server has to
 * be set up before a client can connect to it. Starting again in the folder of an ended
 * installation plays a restart. Requests that are left without await on purpose meet a change of
 * mode halfway.
 */
import { once } from 'node:events';
import { copyFile, mkdir, readdir, readFile, rename, rm, rmdir, stat, writeFile } from 'node:fs/promises';
import { createServer } from 'node:net';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { DataStore } from '#backend/data/DataStore.ts';
import { freePort } from '../../test/app/freePort.ts';
import {
  ADMIN,
  choose,
  type Installation,
  installations,
  shown,
  signIn,
  stampsIn,
  welders,
} from './installation.fixture.ts';

/** Nobody is signed in by himself after a restart, as Windows would have it. */
vi.mock('#backend/platform/secrets.ts', () => ({ available: async () => false }));

const { start, end, endAll } = installations();
afterEach(endAll);

let port = 0;
// Both startServer and connect read this variable, so they meet at the same port, and a test can
// occupy it before the server starts.
beforeEach(async () => {
  port = await freePort();
});

/**
 * Saves the records while the computer is still alone and sets up the server afterwards, so they
 * become the server's. The administrator is signed in from then on.
 */
async function startServer(...stamps: string[]): Promise<Installation> {
  const server = await start();
  await server.ask('welders:save', welders(...stamps));
  const setup = { serverName: 'Büro', port, name: '', ...ADMIN };
  expect(await server.ask('lan:serverSetup', setup)).toEqual({ ok: true });
  return server;
}

/**
 * Gives the answer of the sign-in. It carries needsJoin when the client has records of its own,
 * and then nothing changes for its page before lan:join or lan:joinWithLocal.
 */
async function connect(client: Installation) {
  await choose(client, port);
  return signIn(client);
}

test('a lone computer becomes the server under the very page that it shows', async () => {
  const server = await startServer('K-1', 'K-2');
  // The page stays loaded and learns of the change by data:remote messages instead.
  expect(server.window.loads).toBe(0);
  expect(server.told.filter(([name]) => name === 'data:remote')).toHaveLength(4);
  expect(await server.ask('lan:status')).toMatchObject({
    mode: 'server',
    active: true,
    readOnly: false,
    server: { running: true, port },
  });
  // It has typed on meanwhile, in what it had from the file.
  expect(await server.ask('welders:save', welders('K-1'))).toBe('stale');
  // The save before gave no mark and was refused as stale; a fresh load brings the mark that lets
  // the next one pass.
  const { mark } = (await server.ask('welders:load')) as { mark: string };
  expect(await server.ask('welders:save', welders('K-1', 'K-2', 'K-3'), mark)).toBeUndefined();
  expect(await shown(server)).toEqual(['K-1', 'K-2', 'K-3']);
});

test.each([
  [{ username: 'A' }, 'Kullanıcı adı 2–32'],
  [{ password: '123' }, 'Parola/PIN en az 4'],
  [{ port: 80 }, 'Port 1024–65535 arasında olmalı.'],
])('a set-up with %o changes nothing', async (wrong, error) => {
  const lone = await start();
  await lone.ask('welders:save', welders('K-1'));
  // The wrong field is spread last, so it replaces the sound one of the same name and everything
  // else stays valid.
  const answer = await lone.ask('lan:serverSetup', { serverName: '', port, name: '', ...ADMIN, ...wrong });
  expect(answer).toEqual({ ok: false, error: expect.stringContaining(error) });
  expect(await lone.ask('lan:status')).toMatchObject({ mode: 'off', readOnly: false });
  // A save without a mark passes on a lone computer; after a set-up that had half happened it
  // would be stale.
  await lone.ask('welders:save', welders('K-2'));
  expect(stampsIn(await readFile(lone.file('welders.json'), 'utf8'))).toEqual(['K-2']);
});

test('without its port the server computer still works, and tells why nobody else can', async () => {
  // Holds the port on all IPv4 addresses, so the server's own attempt to listen fails with
  // EADDRINUSE.
  const other = createServer().listen(port, '0.0.0.0');
  await once(other, 'listening');
  const server = await startServer('K-1');
  const error = `Port ${port} başka bir uygulama tarafından kullanılıyor. Ayarlardan farklı bir port seçin.`;
  expect(await server.ask('lan:status')).toMatchObject({ readOnly: false, error, server: { running: false, error } });
  other.close();
  // New options start the server anew at once, so the test need not wait for the timer of the next
  // attempt.
  expect(await server.ask('lan:serverOptions', { port })).toMatchObject({ server: { running: true } });
  expect(await shown(server)).toEqual(['K-1']);
});

test('a port that was taken is tried again until it is free', async () => {
  const other = createServer().listen(port, '0.0.0.0');
  await once(other, 'listening');
  // Has to come before the server starts, because a failed start sets the timer for the next
  // attempt. Only these two functions are faked, so the network runs on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const server = await startServer();
  const status = async () => {
    // As long as the pause between two attempts in HostedServer, so a timer that is set fires with
    // this step.
    vi.advanceTimersByTime(10_000);
    return server.ask('lan:status');
  };
  expect(await status()).toMatchObject({ server: { running: false } });
  other.close();
  // An attempt may still be under way when the status is asked for, so the poll moves the clock
  // and asks until one has succeeded.
  await expect.poll(status).toMatchObject({ error: null, server: { running: true, port } });
});

test('who joins sees the server’s records; his own stay as they were, with a copy', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await client.ask('welders:save', welders('S-1'));
  // Signed in is not joined yet: the client goes on showing S-1, and its page is not loaded anew.
  expect(await connect(client)).toEqual({ ok: true, needsJoin: true });
  expect([await shown(client), client.window.loads]).toEqual([['S-1'], 0]);
  // Not awaited, so that the save below arrives while the join is under way.
  const joining = client.ask('lan:join');
  const late = client.ask('welders:save', welders('S-1', 'S-2')); // of the page that is about to go
  const { backup } = await joining;
  expect(await shown(client)).toEqual(['K-1']);
  await late;
  expect(client.window.loads).toBe(1);
  expect(await readdir(backup ?? '')).toEqual(['welders.json']);
  // The late save went to the client's own file: S-2 is there, while the server still has K-1
  // alone.
  expect(stampsIn(await readFile(client.file('welders.json'), 'utf8'))).toEqual(['S-1', 'S-2']);
  expect(await shown(server)).toEqual(['K-1']);
});

test('a server that was joined before is joined again at once, and its records are never mixed with the own ones', async () => {
  const server = await startServer('K-1', 'K-2');
  const client = await start();
  expect(await connect(client)).toEqual({ ok: true }); // there is nothing to ask about
  const { mark } = (await client.ask('welders:load')) as { mark: string };
  // Again without await: the save that follows carries the server's mark and arrives during the
  // change.
  const off = client.ask('lan:setMode', 'off');
  const late = client.ask('welders:save', welders('K-1', 'K-2', 'K-3'), mark);
  expect(await off).toMatchObject({ mode: 'off', active: false });
  expect(await shown(client)).toEqual([]);
  await late;
  // K-3 reached the server although the client was leaving it, because the save belonged to the
  // server's list.
  expect(await shown(server)).toEqual(['K-1', 'K-2', 'K-3']);
  // The mark comes from the server's list, so it is refused for the client's own one, and K-9
  // never gets into the file.
  expect(await client.ask('welders:save', welders('K-9'), mark)).toBe('stale');

  await client.ask('welders:save', welders('S-1'));
  // A folder in the place of the file: reading it fails, but not as a missing file would.
  await mkdir(client.file('muayene.json')); // one that can't be read keeps nobody from the server
  const { fingerprint } = await client.ask('lan:probe', '127.0.0.1', port);
  // Neither a sign-in nor lan:join follows, yet the server's records appear below.
  const trusting = client.ask('lan:trust', '127.0.0.1', port, fingerprint);
  const own = client.ask('welders:save', welders('S-1', 'S-2'));
  await trusting;
  await rmdir(client.file('muayene.json'));
  expect(await shown(client)).toEqual(['K-1', 'K-2', 'K-3']);
  await own;
  // The save that crossed the change lies in the own file, and the notice ownKept tells the user
  // so.
  expect(stampsIn(await readFile(client.file('welders.json'), 'utf8'))).toEqual(['S-1', 'S-2']);
  expect(client.data.takeNotices()).toMatchObject([{ key: 'ownKept' }]);
  expect(await shown(server)).toEqual(['K-1', 'K-2', 'K-3']);
});

test('a joined computer never falls back to its old files', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await client.ask('welders:save', welders('S-1'));
  await connect(client);
  await client.ask('lan:join');
  await shown(client);
  // The server ends too, so the restarted client has nobody to ask. It must show K-1 as it last
  // knew it, read-only, and not S-1 from its own file.
  for (const one of [server, client]) await end(one);
  const again = await start(client.folder);
  expect(await shown(again)).toEqual(['K-1']);
  expect(await again.ask('lan:status')).toMatchObject({ active: true, readOnly: true });
});

test('a backup comes back on the server computer for everybody, and is refused on the others', async () => {
  const server = await startServer('K-1');
  // This backup holds K-1; the save below then replaces it with K-2, so a restore can be told from
  // no change.
  const { lastBackup } = (await server.ask('data:backupNow')).status;
  const { mark } = (await server.ask('welders:load')) as { mark: string };
  await server.ask('welders:save', welders('K-2'), mark);
  const client = await start();
  await connect(client);
  expect(await shown(client)).toEqual(['K-2']);
  await expect(client.ask('data:restore', lastBackup ?? '')).rejects.toThrow('Bu bilgisayar ağdaki sunucuya bağlı');
  await server.ask('data:restore', lastBackup ?? '');
  expect(await shown(server)).toEqual(['K-1']);
  // The restored records reach the client over the network a little later, hence the poll.
  await expect.poll(() => shown(client)).toEqual(['K-1']);
});

test('own records that can not be sent leave the computer as it was', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await client.ask('welders:save', welders('S-1'));
  await connect(client);
  await end(server);
  // Waits until the client has noticed the loss; before that, it could still take itself for
  // connected.
  await expect.poll(async () => (await client.ask('lan:status'))?.state).not.toBe('online');
  await expect(client.ask('lan:joinWithLocal')).rejects.toThrow('Sunucuya bağlı değil.');
  expect(await client.ask('lan:status')).toMatchObject({ joined: false, active: false });
  // Still without a mark and without a reload: the failed join has left the computer on its own
  // files.
  await client.ask('welders:save', welders('S-1', 'S-2'));
  expect([await shown(client), client.window.loads]).toEqual([['S-1', 'S-2'], 0]);
});

test('the page that comes after a join tells what was sent', async () => {
  await startServer('K-1');
  const client = await start();
  await client.ask('welders:save', welders('S-1'));
  await connect(client);
  const { backup } = await client.ask('lan:joinWithLocal');
  // The client brings S-1 and the server has only K-1, so one record is added, none is the same
  // and none conflicts.
  const params = { added: 1, conflicts: 0, same: 0, backup };
  expect(client.data.takeNotices()).toMatchObject([{ key: 'ownSent', error: false, params }]);
});

test('a server with another certificate gets no session of the one that it claims to be', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await connect(client);
  await end(server);
  // Without the kept certificate the next start makes another one, so the fingerprint that the
  // client remembers no longer fits.
  await rm(server.file('lan/tls.json'));
  await shown(await start(server.folder)); // it runs
  expect(await client.ask('lan:probe', '127.0.0.1', port)).toMatchObject({ known: 'changed' });
  await choose(client, port); // its user did not compare the fingerprint
  // The client asks for a new sign-in instead of showing its old session to a server that it can't
  // recognise.
  await expect.poll(async () => (await client.ask('lan:status'))?.state).toBe('login');
  expect(await client.ask('lan:status')).toMatchObject({ me: null });
});

test('who signs in where no server answers any more has it looked for', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await connect(client);
  // Signed out first, so that the sign-in below is a new one and meets a server that has gone.
  await client.ask('lan:logout');
  await end(server);
  expect(await signIn(client)).toMatchObject({ ok: false });
  await expect.poll(async () => (await client.ask('lan:status'))?.state).toBe('offline');
});

test('while the server starts anew, loads and saves wait', async () => {
  const server = await startServer('K-1');
  const { mark } = (await server.ask('welders:load')) as { mark: string };
  // Not awaited: the save and the load below have to arrive while the server is between its end
  // and its new start.
  const starting = server.ask('lan:serverOptions', { serverName: 'Şantiye' });
  const saving = server.ask('welders:save', welders('K-1', 'K-2'), mark);
  const loading = shown(server);
  expect(await starting).toMatchObject({ serverName: 'Şantiye' });
  // Undefined means that the save was taken: the mark from before the restart still holds, and the
  // page is not loaded anew.
  expect([await saving, server.window.loads]).toEqual([undefined, 0]);
  // The load may be answered before or after the save, so only K-1 is certain here.
  expect(await loading).toContain('K-1');
  expect(await shown(server)).toEqual(['K-1', 'K-2']);
});

test('records that the server can not open are neither shown from its files nor saved there; it tries again', async () => {
  const server = await startServer('K-1');
  await end(server);
  const accounts = server.file('lan/kullanicilar.json');
  // Moved aside and not removed, since the same accounts have to open the records later.
  await rename(accounts, `${accounts}.x`);
  await mkdir(accounts); // as if another program held the file
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  const again = await start(server.folder);
  await expect(shown(again)).rejects.toThrow();
  await expect(again.ask('welders:save', welders())).rejects.toThrow();
  expect(await again.ask('lan:status')).toMatchObject({ readOnly: true, error: expect.stringContaining('EISDIR') });
  await rmdir(accounts);
  await rename(`${accounts}.x`, accounts);
  logged.mockRestore();
  // The server opens now, but nobody is signed in after the restart, so the list is empty until
  // signIn.
  expect(await shown(again)).toEqual([]);
  await signIn(again);
  expect(await shown(again)).toEqual(['K-1']);
});

test('an owner who knows no password any more removes the accounts, and begins anew', async () => {
  const server = await startServer('K-1');
  await server.ask('lan:logout');
  // Leaving the server mode needs an administrator as long as there are accounts.
  await expect(server.ask('lan:setMode', 'off')).rejects.toThrow('yönetici olarak giriş yapın');
  await end(server);
  await rm(server.file('lan/kullanicilar.json'));
  const again = await start(server.folder);
  // With the accounts gone the same request passes without a sign-in, and the records stay: K-1 is
  // still shown at the end.
  await again.ask('lan:setMode', 'off');
  const setup = { serverName: 'Büro', port, name: '', username: 'yeni', password: 'gizli-5678' };
  expect(await again.ask('lan:serverSetup', setup)).toEqual({ ok: true });
  expect(await again.ask('lan:status')).toMatchObject({ me: { username: 'yeni', admin: true } });
  expect(await shown(again)).toEqual(['K-1']);
});

test('records that bring the accounts of their server along ask for its administrator', async () => {
  const server = await startServer('K-1');
  // The accounts stay with the records when the server is turned off, so the next set-up must
  // match them.
  await server.ask('lan:setMode', 'off');
  const setup = { serverName: '', port, name: '', ...ADMIN };
  // The known user name with another password: it must not replace the old one, or anybody could
  // take over the records by a set-up.
  expect(await server.ask('lan:serverSetup', { ...setup, password: 'yeni-5678' })).toEqual({
    ok: false,
    error: expect.stringMatching(/oradaki yöneticinin .* Kullanıcı adı veya parola yanlış\./),
  });
  expect(await server.ask('lan:serverSetup', setup)).toEqual({ ok: true });
});

test('damaged accounts come back from their last copy, and everybody signs in again', async () => {
  const server = await startServer('K-1');
  await end(server);
  // Cut off in the middle, so JSON.parse fails on it.
  await writeFile(server.file('lan/kullanicilar.json'), '{"users":[{"id"');
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  const again = await start(server.folder);
  // Waits until the server has opened, while the expected messages on the console are still held
  // back.
  await shown(again);
  logged.mockRestore();
  expect(await again.ask('lan:status')).toMatchObject({ state: 'login', server: { hasAdmin: true } });
  expect(await signIn(again)).toEqual({ ok: true });
  const note = expect.stringContaining('kopyasından geri alındı');
  expect(await again.ask('lan:admin:audit')).toContainEqual(
    expect.objectContaining({ type: 'accounts.damaged', detail: expect.objectContaining({ note }) }),
  );
});

test('a second server over the same records is refused', async () => {
  const server = await startServer('K-1');
  // Started and ended once, just to get a folder with files of its own that the copy below can
  // change.
  const other = await start();
  await end(other);
  const location = 'app/data-location.json';
  // Now both installations name the same data folder, each under its own id.
  await copyFile(`${server.folder}/${location}`, `${other.folder}/${location}`);
  const again = await start(other.folder);
  // A port of its own, so that the refusal comes from the lock on the folder and not from a taken
  // port.
  const setup = { serverName: 'Şantiye', port: await freePort(), name: '', ...ADMIN };
  expect(await again.ask('lan:serverSetup', setup)).toEqual({
    ok: false,
    error: expect.stringContaining('başka bir Trivane sunucusu'),
  });
  expect(await again.ask('lan:status')).toMatchObject({ mode: 'off' });
  expect(await shown(server)).toEqual(['K-1']);
});

test('a demo takes no part, and everybody is told why nobody answers', async () => {
  const server = await startServer('K-1');
  const client = await start();
  await connect(client);
  expect(await shown(client)).toEqual(['K-1']);
  // The demo's records lie in a folder of their own, so D-1 is not among the real ones when the
  // demo ends.
  const demo = new DataStore(`${server.folder}/data/_Demo`, undefined, { backups: false });
  await demo.init();
  server.data.setDemoStore(demo);
  await server.ask('welders:save', welders('D-1'));
  expect(await shown(server)).toEqual(['D-1']);
  await expect.poll(async () => (await client.ask('lan:status'))?.error).toContain('demo modunda');
  // During a demo a set-up is refused as well.
  expect(await server.ask('lan:serverSetup', { serverName: '', port, name: '', ...ADMIN })).toMatchObject({
    ok: false,
  });
  server.data.setDemoStore(null);
  expect(await shown(server)).toEqual(['K-1']);
  // Asks at once instead of waiting for the client to try again by itself.
  await client.ask('lan:reconnect');
  await expect.poll(async () => (await client.ask('lan:status'))?.state).toBe('online');
});

test('the configuration is kept from the first start on, and a damaged one is told', async () => {
  const lone = await start();
  const file = `${lone.folder}/app/lan.json`;
  const first = JSON.parse(await readFile(file, 'utf8'));
  expect(first).toMatchObject({ mode: 'off', deviceSecret: expect.any(String), server: { port: 47_615 } });
  // The mask keeps the rights of group and others: 0o600 gives 0, while 0o644 would give 0o44 and
  // fail. Windows doesn't keep such rights in the mode.
  if (process.platform !== 'win32') expect((await stat(file)).mode & 0o77).toBe(0); // the device's secret is in it
  await end(lone);
  // Ends inside a string, so the file can't be parsed; the restart must go on and tell it in a
  // notice.
  await writeFile(file, '{"mode": "cli');
  const again = await start(lone.folder);
  expect(again.data.takeNotices()).toMatchObject([{ error: true, text: expect.stringContaining('Ağ ayarları bozuk') }]);
});

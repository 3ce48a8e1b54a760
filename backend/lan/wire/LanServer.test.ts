/*
 * Runs a real server over HTTPS and checks what clients, raw requests and bare sockets get from
 * it: limits, sessions, device identity, event streams and TLS. Every test has a fresh server with
 * the user 'kalite'. Most sign in through `signedIn` and follow the events through `listen`, then
 * wait with `until`, because events arrive some time after the call that caused them. Where a test
 * needs an exact moment or a reader that stalls, it goes past the client and writes to the
 * connection itself.
 */
import { once } from 'node:events';
import { Agent, request } from 'node:https';
import { connect as openSocket } from 'node:net';
import { connect } from 'node:tls';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { until } from '../../../test/app/until.ts';
import { credentials, openServer } from '../../../test/lan/openServer.ts';
import { localDeviceId, publicDeviceId } from '../protocol/deviceId.ts';
import { JsonBytes } from '../protocol/JsonBytes.ts';
import type { ServerEvents } from '../protocol/SyncTransport.ts';
import type { RemoteTransport } from './RemoteTransport.ts';

const WELDER = 'wd.welder|k1';

let server: Awaited<ReturnType<typeof openServer>>;
beforeEach(async () => {
  server = await openServer();
  await server.addUser('kalite');
});
afterEach(async () => {
  // Comes first, so that a frozen clock or a spy is gone before the server shuts down, also after
  // a test that failed halfway.
  vi.restoreAllMocks();
  await server.end();
});

async function signedIn(deviceId: string): Promise<RemoteTransport> {
  const client = server.connect(deviceId);
  await client.login(credentials('kalite'));
  return client;
}

/** What this client is told, by name; `closed` when the server has ended it. */
function listen(client: RemoteTransport) {
  // Holds the latest data of each event by its name, so an older list is overwritten by the next.
  // `closed` stays undefined when a stream ends without an error.
  const told: Partial<ServerEvents> & { closed?: string } = {};
  const close = client.events({
    onOpen() {},
    onEvent: (name, data) => Object.assign(told, { [name]: data }),
    onClose: (error) => Object.assign(told, { closed: error?.message }),
  });
  return { told, close };
}

test('each address has its own limit of requests', async () => {
  // The clock stands still, so no allowance comes back while requests run. Of 201 requests the
  // burst covers 200 and one is refused. One second later 40 more are allowed, so of 41 again one
  // is refused.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.parse('2025-03-07T08:00:00Z'));
  const strict = await openServer();
  const [busy, other] = [strict.connect('d-busy-0001'), strict.connect('d-other-0001')];
  const refusals = async (count: number) => {
    const answers = await Promise.allSettled(Array.from({ length: count }, () => busy.hello()));
    return answers.flatMap((answer) => (answer.status === 'rejected' ? [answer.reason] : []));
  };
  expect(await refusals(201)).toMatchObject([{ status: 429, message: 'Çok fazla istek.' }]);
  expect(await other.hello()).toMatchObject({ name: 'Sunucu' });
  clock.mockReturnValue(Date.parse('2025-03-07T08:00:01Z'));
  expect(await refusals(41)).toHaveLength(1);
  await strict.end();
});

test('a body that is refused leaves its connection open', async () => {
  const client = await signedIn('d-office-0001');
  // With a single kept connection, `reusedSocket` tells whether the server left the previous one
  // open.
  const agent = new Agent({ keepAlive: true, maxSockets: 1, rejectUnauthorized: false });
  const { host, port } = server;
  const login = (body: string | Buffer) =>
    new Promise<[status?: number, isSameConnection?: boolean]>((resolve, reject) => {
      const headers = { 'x-trivane-proto': 1 };
      const sent = request({ agent, host, port, method: 'POST', path: '/api/login', headers }, (response) => {
        response.on('end', () => resolve([response.statusCode, sent.reusedSocket])).resume();
      });
      sent.on('error', reject).end(body);
    });
  expect(await login(Buffer.alloc(6 << 20, ' '))).toEqual([413, false]);
  // The lower limit for a request without an account applies: 20,000 bytes are too many. Whether
  // the connection survived the 6 MiB before it is left open, but the next request must find this
  // one still usable.
  expect(await login(Buffer.alloc(20_000, ' '))).toEqual([413, expect.any(Boolean)]); // from who has no account
  expect(await login('{')).toEqual([400, true]);
  expect(await login('[]')).toEqual([400, true]);
  // An empty body is not broken JSON: it gets as far as the sign-in, which refuses it.
  expect(await login('')).toEqual([401, true]);
  agent.destroy();
  expect(await client.me()).toMatchObject({ username: 'kalite' });
});

test('a request that was on its way when the session ended changes nothing', async () => {
  const client = await signedIn('d-office-0001');
  const { engine, host, port } = server;
  const login = await engine.auth.login({ ...credentials('kalite'), deviceSecret: 'd-office-0002', ip: '127.0.0.9' });
  const headers = {
    'x-trivane-proto': 1,
    'x-trivane-device': 'd-office-0002',
    authorization: `Bearer ${'token' in login && login.token}`,
  };
  // Sent by hand, because the body has to stop halfway. The headers carry a session that is still
  // valid when the server reads them, so the 401 shows that the session is checked again once the
  // body is complete.
  const sent = request({ host, port, method: 'POST', path: '/api/presence', headers, rejectUnauthorized: false });
  const status = new Promise((resolve) => sent.on('response', (response) => resolve(response.resume().statusCode)));
  sent.write(`{"rk":"${WELDER}"`);
  await client.hello(); // by now the first half has arrived
  engine.auth.revokeSessions({ deviceId: publicDeviceId('d-office-0002') }, 'yönetici');
  sent.end('}');
  expect(await status).toBe(401);
  expect(engine.presenceList()).toEqual([]);
});

test('nobody works from elsewhere as the server computer', async () => {
  const { engine } = server;
  // This secret follows from the server's id. It must therefore be refused over the network in
  // both ways: at the sign-in, and with the token of a session that was opened locally.
  const deviceSecret = localDeviceId(engine.serverId);
  const client = server.connect(deviceSecret);
  expect(await client.login(credentials('kalite'))).toEqual({ error: 'Geçersiz cihaz kimliği.' });
  const there = await engine.auth.login({ ...credentials('kalite'), deviceSecret, local: true });
  client.setToken('token' in there ? there.token : expect.fail());
  await expect(client.me()).rejects.toMatchObject({ status: 401 });
});

test('what colleagues learn of a device does not let them pass for it', async () => {
  const { engine } = server;
  const client = await signedIn('d-office-0001');
  // Set after the first device has signed in, so that a device the server doesn't know yet ends up
  // pending.
  await engine.auth.setSettings({ requireApproval: true }, 'yönetici');
  await client.ops([{ opId: 'change-1', rk: WELDER, action: 'put', baseRev: 0, set: { id: 'k1' } }]);
  await client.presence(WELDER);
  await client.lock(WELDER, 'acquire');
  const { records } = await client.snapshot();
  // Record, presence and lock have each left a trace of the device by now. All that a colleague
  // can read is searched for device ids, and the only one found must be the public id.
  const told = JSON.stringify([records, await client.changes(0), engine.presenceList(), engine.lockList()]);
  const [learnt = '', ...others] = new Set([...told.matchAll(/"deviceId":"([^"]+)"/g)].map(([, id]) => id));
  expect([learnt, others]).toEqual([client.deviceIdForPresence, []]);
  const thief = server.connect(learnt);
  expect(await thief.login(credentials('kalite'))).toMatchObject({ pending: true });
  const session = await engine.auth.login({ ...credentials('kalite'), deviceSecret: 'd-office-0001', ip: '127.0.0.9' });
  // Even a genuine token is of no use here, because it belongs to the device with the real secret.
  thief.setToken('token' in session ? session.token : expect.fail());
  await expect(thief.me()).rejects.toMatchObject({ status: 401 });
});

test('a client hears of the others, until it is locked out', async () => {
  const [first, second] = [await signedIn('d-first-0001'), await signedIn('d-second-0001')];
  const [a, b] = [listen(first), listen(second)];
  // The locks serve as the sign that the opening events are in; `seq` is compared right after.
  await until(() => a.told.locks && b.told.locks);
  expect(a.told.seq).toEqual({ seq: 0, kinds: [] });
  await first.ops([{ opId: 'change-1', rk: WELDER, action: 'put', baseRev: 0, set: { id: 'k1' } }]);
  await first.presence(WELDER);
  await first.lock(WELDER, 'acquire');
  // The lock was the last of the three calls, so a filled list means that the change and the
  // presence can be compared too.
  await until(() => b.told.locks?.list.length);
  expect(b.told).toMatchObject({
    seq: { seq: 1, kinds: ['welders'] },
    presence: { list: [{ rk: WELDER, deviceId: first.deviceIdForPresence }] },
    locks: { list: [{ rk: WELDER, user: 'kalite' }] },
  });
  expect(server.server.sseCount).toBe(2);
  server.engine.auth.revokeSessions({ deviceId: first.deviceIdForPresence }, 'yönetici');
  // The revoked device had just one stream. When that ends, its presence and its lock are dropped,
  // and the other client is told of both.
  await until(() => a.told.closed && b.told.presence?.list.length === 0 && b.told.locks?.list.length === 0);
  expect(a.told.bye).toMatchObject({ reason: 'revoked' });
  expect(server.server.sseCount).toBe(1);
});

test('a lock outlives the connection that it was taken over, when the device has come back', async () => {
  const client = await signedIn('d-office-0001');
  const old = listen(client);
  await until(() => old.told.locks);
  await client.lock(WELDER, 'acquire');
  // The second stream opens before the first is closed, as after a broken connection. While one
  // stream of the device is left, its lock stays; signing out ends the rest and frees it.
  const next = listen(client);
  await until(() => next.told.locks);
  old.close();
  await until(() => server.server.sseCount === 1);
  expect(server.engine.lockList()).toHaveLength(1);
  await client.logout();
  await until(() => next.told.closed);
  expect(server.engine.lockList()).toEqual([]);
});

test('64 clients hear of changes; the next one has to wait for a place', async () => {
  const client = await signedIn('d-office-0001');
  const streams = Array.from({ length: 64 }, () => listen(client));
  await until(() => server.server.sseCount === 64);
  // The 65th stream comes from the address that already holds all the places, so none is freed for
  // it. The client from elsewhere does get one, at the cost of the first stream.
  const late = listen(client);
  await until(() => late.told.closed);
  expect(late.told.closed).toBe('Çok fazla bağlı istemci.');
  const elsewhere = listen(await signedIn('d-office-0002')); // one computer can not keep the others out
  await until(() => elsewhere.told.seq && streams[0]?.told.closed);
  streams[1]?.close();
  await until(() => server.server.sseCount === 63);
  const next = listen(client);
  await until(() => next.told.seq);
  // Cuts the connections but keeps the server listening, so the request after it succeeds on a new
  // one.
  server.server.dropConnections();
  await until(() => next.told.closed);
  expect(await client.me()).toMatchObject({ username: 'kalite' });
});

test('who asks and never reads the answer does not fill the memory', async () => {
  const { engine, host, port } = server;
  const client = await signedIn('d-office-0001');
  const role = engine.auth.roleOf('kalite') ?? expect.fail();
  const actor = { deviceId: 'd', userId: 'u', user: 'can' };
  const note = 'x'.repeat(10_000);
  // 5000 records with notes of 10,000 characters make a snapshot of about 50 MB, far more than the
  // buffers of a connection take.
  const ops = Array.from({ length: 5000 }, (_, id) => {
    return { opId: `change-${id}`, rk: `wd.welder|${id}`, action: 'put', baseRev: 0, set: { id: `${id}`, note } };
  });
  await engine.applyOps(ops, { actor, role });
  const login = await engine.auth.login({ ...credentials('kalite'), deviceSecret: 'd-office-0002', ip: '127.0.0.9' });
  const headers = `x-trivane-proto: 1\r\nx-trivane-device: d-office-0002\r\nauthorization: Bearer ${'token' in login && login.token}`;
  const ask = async (path: string) => {
    const socket = connect({ host, port, rejectUnauthorized: false });
    socket.on('error', () => {}).write(`GET ${path} HTTP/1.1\r\nhost: x\r\n${headers}\r\n\r\n`);
    // Waits until the answer has begun, then leaves it unread, so that the server is stuck in the
    // middle of sending.
    await once(socket, 'readable');
    return socket;
  };
  const parts = vi.spyOn(JsonBytes.prototype, 'take');
  const snapshots = vi.spyOn(engine, 'snapshot');
  const sockets = [await ask('/api/snapshot'), await ask('/api/events')];
  void ask('/api/snapshot'); // has to wait for its turn
  expect((await client.snapshot()).records).toHaveLength(5000);
  // One for the stalled socket and one for the client. The second request of the stalled address
  // is still waiting for its turn and has taken no snapshot.
  expect(snapshots).toHaveBeenCalledTimes(2);
  // The client's whole answer takes 194 parts, which leaves fewer than 106 for the stalled one: it
  // must have stopped long before its end.
  expect(parts.mock.calls.length).toBeLessThan(300); // a whole one has 194
  expect(server.server.sseCount).toBe(1);
  // Each round has over 500 characters to tell, so 20,000 rounds go far beyond the 1 MiB that may
  // wait for a reader. The loop ends as soon as the stream is given up. The request after every
  // 1000 rounds lets the server handle its sockets, which a loop without a pause would prevent.
  for (let left = 20_000; left > 0 && server.server.sseCount > 0; left--) {
    engine.setPresence(actor, `wd.welder|${'x'.repeat(500)}`);
    if (left % 1000 === 0) await client.me();
  }
  expect(server.server.sseCount).toBe(0);
  for (const socket of sockets) socket.destroy();
});

test('two computers without an account can not take every place', async () => {
  const { host, port } = server;
  // 105 connections from each of two addresses, 10 more than the server keeps. None of them starts
  // a handshake, so the limit has to work before TLS.
  const silent = Array.from({ length: 210 }, (_, place) =>
    openSocket({ host, port, localAddress: `127.0.4.${1 + (place % 2)}` }),
  );
  const refused = silent.map((socket) =>
    once(
      socket.on('error', () => {}),
      'close',
    ),
  );
  // The first one closed shows that the limit is reached; a third address must still find a place.
  await Promise.race(refused);
  expect(await server.connect('d-office-0001').hello()).toMatchObject({ name: 'Sunucu' });
  for (const socket of silent) socket.destroy();
});

test('old forms of TLS are refused', async () => {
  const { host, port } = server;
  const socket = connect({ host, port, rejectUnauthorized: false, maxVersion: 'TLSv1.1', minVersion: 'TLSv1' });
  // The promise never resolves, so a handshake that succeeded would fail the test by its time
  // limit.
  await expect(new Promise((_, reject) => socket.on('error', reject))).rejects.toThrow();
});

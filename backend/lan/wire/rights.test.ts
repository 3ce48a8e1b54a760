/*
 * Sends one table of requests as different callers and compares each status with what session,
 * device and role allow. The table goes two ways, over HTTPS and straight into `answer`, and both
 * have to decide alike. One server with a user for each role is shared by the whole file. The
 * tests that need a session sign in for themselves, because the last row of the table ends it.
 */
import { Agent, request } from 'node:https';
import { Readable } from 'node:stream';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { sha256Hex } from '#backend/files/digest.ts';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import type { Action, Module } from '#model/sync/modules.ts';
import { credentials, openServer, PASSWORD } from '../../../test/lan/openServer.ts';
import { can, DEFAULT_ROLES } from '../accounts/roles.ts';
import { publicDeviceId } from '../protocol/deviceId.ts';
import { PROTO } from '../protocol/protocol.ts';
import { answer } from './answer.ts';
import { ROUTES } from './routes.ts';

/**
 * Ends in the hash of the very text that the PUT row sends; the setup below takes these last 64
 * characters as the blob's name.
 */
const BLOB = `/api/blobs/${sha256Hex('içerik')}`;
/**
 * The year is a text here and a number in the next one: both have to be accepted.
 */
const CARD = { kind: 'card', year: '2025' };
const LOT = { kind: 'lot', year: 2025 };
const REQUEST = { kind: 'ndtreq', projectId: 'p1', date: '2025-03-07' };

/** With what a role needs; without it, a session is enough. */
type Row = [method: string, path: string, needs?: [Module, Action] | 'admin', body?: Stored | string];

// biome-ignore format: a table is read by columns
const REQUESTS: Row[] = [
  ['GET',  '/api/me'],
  ['GET',  '/api/snapshot'],
  ['GET',  '/api/changes?since=x&limit=9999'],
  ['POST', '/api/ops',                       undefined,                { ops: [] }],
  ['POST', '/api/presence',                  undefined,                { rk: 'wl.weld|a/b' }],
  ['POST', '/api/alloc',                     ['welders', 'add'],       { counter: CARD }],
  ['POST', '/api/alloc',                     ['inspection', 'add'],    { counter: LOT }],
  ['POST', '/api/alloc',                     ['weldlog', 'add'],       { counter: REQUEST }],
  ['POST', '/api/lock',                      ['weldlog', 'edit'],      { rk: 'wl.weld|a/b', action: 'acquire' }],
  ['POST', '/api/lock',                      ['tank', 'edit'],         { rk: 'tank.def|a/b', action: 'release' }],
  ['GET',  '/api/history?rk=wd.welder%7Ck1', ['welders', 'view']],
  ['GET',  '/api/history?rk=in.record%7Ck1', ['inspection', 'view']],
  ['PUT',  BLOB,                             ['attachments', 'add'],   'içerik'],
  ['HEAD', BLOB,                             ['attachments', 'view']],
  ['GET',  BLOB,                             ['attachments', 'view']],
  ['GET',  '/api/events'],
  // The last ones: they change the session.
  ['POST', '/api/password',                  undefined,                { old: PASSWORD, new: PASSWORD }],
  ['POST', '/api/logout'],
];

/**
 * Has a single right: of the rows that need one, only the history of a welder may give it 200.
 */
const OWN: LanRole = { id: 'dar', name: 'Dar', perms: { welders: ['view'] } };
const roles = [...DEFAULT_ROLES, OWN];

let server: Awaited<ReturnType<typeof openServer>>;
beforeAll(async () => {
  server = await openServer();
  await server.engine.auth.setRoles(roles, 'kurulum');
  // Each user is added by the id of a role, so the tests can sign in with `role.id`.
  for (const { id } of roles) await server.addUser(id);
  // There before any upload, so that a role which may view but not add finds it, too.
  await server.engine.putBlob(BLOB.slice(-64), Readable.from([Buffer.from('içerik')]));
});
afterAll(() => server.end());

/**
 * What a request shows of its sender. Each member can be missing, since a missing one is a case to
 * test.
 */
interface Caller {
  token?: string;
  deviceSecret?: string;
  proto?: number;
}
type Way = (caller: Caller, row: Row) => Promise<number>;

const agent = new Agent({ rejectUnauthorized: false });
let callers = 0;
/** Limits count for each address. */
const overNetwork = (): Way => {
  const localAddress = `127.0.2.${++callers}`;
  return ({ token, deviceSecret = '', proto = PROTO }, [method, path, , body]) => {
    // Without a token this says "Bearer undefined", and a missing secret is an empty text: both
    // have to be refused like wrong ones.
    const headers = { 'x-trivane-proto': proto, 'x-trivane-device': deviceSecret, authorization: `Bearer ${token}` };
    const { host, port } = server;
    return new Promise((resolve, reject) => {
      const sent = request({ host, port, localAddress, agent, method, path, headers }, (response) => {
        resolve(response.statusCode ?? 0);
        response.destroy(); // a stream of events has no end
      });
      sent.on('error', reject);
      sent.end(typeof body === 'object' ? JSON.stringify(body) : body);
    });
  };
};
const inside =
  (): Way =>
  async (caller, [method, path, , body]) => {
    // The caller is spread last, so what it has replaces the defaults, and what it lacks stays
    // undefined.
    const { status } = await answer(server.engine, {
      method,
      path,
      proto: PROTO,
      token: undefined,
      deviceSecret: undefined,
      from: 'local',
      // The text of a blob is read through `content`; whoever asks for JSON gets an empty record
      // instead.
      body: async () => (typeof body === 'object' ? body : {}),
      content: () => Readable.from([Buffer.from(String(body))]),
      ...caller,
    });
    return status;
  };

async function signIn(username: string, deviceSecret: string): Promise<string> {
  const result = await server.engine.auth.login({ ...credentials(username), deviceSecret, ip: `127.0.3.${++callers}` });
  // A login can end without a token and without throwing; the test then fails with what it was
  // told.
  return 'token' in result ? result.token : expect.fail(JSON.stringify(result));
}

/** What each request of the table is answered. */
async function answers(way: Way, caller: Caller, rows = REQUESTS): Promise<string[]> {
  const list: string[] = [];
  // One after the other: the last rows change the session and would spoil those that ran beside
  // them.
  for (const row of rows) list.push(`${row[0]} ${row[1]} ${await way(caller, row)}`);
  return list;
}
/**
 * Written in the same form as `answers`, so a difference names the request that caused it.
 */
const expected = (statusOf: (row: Row) => number, rows = REQUESTS) =>
  rows.map((row) => `${row[0]} ${row[1]} ${statusOf(row)}`);

test('the table has every route', () => {
  // The query is cut off: `/api/changes?since=x&limit=9999` counts for `/api/changes`. Only routes
  // without a row are reported; rows for blobs and events may be there without an entry in
  // `ROUTES`.
  const listed = REQUESTS.map(([method, path]) => `${method} ${path.split('?')[0]}`);
  expect(Object.keys(ROUTES).filter((route) => !listed.includes(route))).toEqual([]);
});

describe.each([
  ['over the network', overNetwork],
  ['inside the server computer', inside],
])('%s', (_, open) => {
  test('nothing passes without a session of this very device', async () => {
    const way = open();
    const token = await signIn('yonetici', 'd-office-1');
    // Nothing at all, a device without a token, a token without a device, and a good token on
    // another device: one half is never enough.
    const nobody: Caller[] = [{}, { deviceSecret: 'd-office-1' }, { token }, { token, deviceSecret: 'd-office-2' }];
    for (const caller of nobody) expect(await answers(way, caller)).toEqual(expected(() => 401));
    // Another protocol is refused even where token and device belong together.
    expect(await answers(way, { token, deviceSecret: 'd-office-1', proto: 2 })).toEqual(expected(() => 426));
    // Asked with a valid session, so the 404 is about the route: a path that isn't there, a method
    // that its path doesn't have, and a path in capitals.
    const wrong: Row[] = [
      ['GET', '/api/users'],
      ['GET', '/api/ops'],
      ['POST', BLOB],
      ['GET', BLOB.toUpperCase()],
    ];
    expect(await answers(way, { token, deviceSecret: 'd-office-1' }, wrong)).toEqual(expected(() => 404, wrong));
  });

  test.each(roles)('what $name may do', async (role) => {
    const caller = { token: await signIn(role.id, 'd-office-1'), deviceSecret: 'd-office-1' };
    const has = (needs: Row[2]) => !needs || (needs === 'admin' ? role.admin === true : can(role, ...needs));
    // The right decides first. An upload is answered with 201 though the blob has been there since
    // the setup.
    const allowed = ([method, , needs]: Row) => (!has(needs) ? 403 : method === 'PUT' ? 201 : 200);
    expect(await answers(open(), caller)).toEqual(expected(allowed));
  });

  test('nothing passes once the access was taken away', async () => {
    const way = open();
    const { auth } = server.engine;
    // The administrator's calls name a device by the public id that is derived from its secret.
    const field = publicDeviceId('d-field-1');
    const userId = auth.users.find(({ username }) => username === 'saha')?.id ?? '';
    const enter = async () => ({ token: await signIn('saha', 'd-field-1'), deviceSecret: 'd-field-1' });
    // Access is given back at the end of each round, or the same user couldn't sign in for the
    // next one. The reset sets the same password again, so there is nothing to give back; the
    // session must end all the same.
    for (const [take, giveBack] of [
      [() => auth.revokeDevice(field, 'yönetici'), () => auth.approveDevice(field, 'yönetici')],
      [
        () => auth.updateUser(userId, { disabled: true }, 'yönetici'),
        () => auth.updateUser(userId, { disabled: false }, 'yönetici'),
      ],
      [() => auth.resetPassword(userId, PASSWORD, 'yönetici'), () => {}],
    ]) {
      // Signed in before the access is taken: it is a running session that has to stop, not just
      // the next login.
      const caller = await enter();
      await take?.();
      expect(await answers(way, caller)).toEqual(expected(() => 401));
      await giveBack?.();
    }
  });
});

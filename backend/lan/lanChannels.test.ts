/*
 * Checks which LAN requests get through for each default role, at the server's own computer, and
 * from a client that has lost its session. A table pairs the requests with arguments and the right
 * they need; what should get through is worked out from it and compared with what did. The server,
 * the client and the counter of stamps are shared by the tests, so each test signs in the users it
 * needs and leaves the administrator signed in at the server.
 */
import { copyFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { LanRequests } from '#bridge/lan.ts';
import type { Action, Module } from '#model/sync/modules.ts';
import { freePort } from '../../test/app/freePort.ts';
import { NOT_ADMIN } from './accounts/adminChannels.ts';
import { can, DEFAULT_ROLES } from './accounts/roles.ts';
import { ADMIN, choose, type Installation, installations, shown, signIn, welders } from './installation.fixture.ts';

// It works without a store of keys.
vi.mock('#backend/platform/secrets.ts', () => ({
  // The bytes are the plain text, so what one installation has encrypted can be decrypted by any
  // other.
  available: async () => true,
  encrypt: async (text: string) => Buffer.from(text),
  decrypt: async (bytes: Uint8Array) => Buffer.from(bytes).toString(),
}));

const { start, endAll } = installations();
afterAll(endAll);

let port = 0;
let server: Installation;
let client: Installation;
// The welder is saved before the server is set up, so that it has a record from the start. Each
// role gets a user named after its id, with the password of the administrator; that is why
// signIn() needs nothing but the role's id later on.
beforeAll(async () => {
  port = await freePort();
  server = await start();
  await server.ask('welders:save', welders('K-1'));
  await server.ask('lan:serverSetup', { serverName: 'Büro', port, name: '', ...ADMIN });
  for (const { id: role } of DEFAULT_ROLES) {
    await server.ask('lan:admin:createUser', { ...ADMIN, username: role, name: '', role });
  }
  client = await start();
  await choose(client, port);
  await signIn(client);
});

/** What a user needs for it. Null for what concerns only the computer itself. */
type Row<Name extends keyof LanRequests> = null | {
  args: Parameters<LanRequests[Name]>;
  /** Without a right a session is enough. "admin": it changes the server, and is asked at its computer. */
  needs?: [Module, Action] | 'admin';
};
const RK = 'wd.welder|K-1';

/**
 * The mapped type demands a row for each request, so a new one doesn't compile until somebody has
 * decided what it needs. The change of password sets the old one again, or later sign-ins would
 * fail.
 */
const CHANNELS: { [Name in keyof LanRequests]: Row<Name> } = {
  'lan:alloc': { args: [{ kind: 'card', year: '2026' }], needs: ['welders', 'add'] },
  'lan:lock': { args: [RK], needs: ['welders', 'edit'] },
  'lan:resend': { args: [] },
  'lan:changePassword': { args: [ADMIN.password, ADMIN.password] },
  'lan:serverOptions': { args: [{ port: 1024 }], needs: 'admin' },
  'lan:serverSetup': { args: [{ serverName: '', port: 1024, name: '', ...ADMIN }], needs: 'admin' },
  'lan:setMode': { args: ['off'], needs: 'admin' },
  'lan:trust': { args: ['127.0.0.1', 1024, ''], needs: 'admin' },
  // They begin or end a session.
  'lan:login': null,
  'lan:logout': null,
  'lan:join': null,
  'lan:joinPreview': null,
  'lan:joinWithLocal': null,
  'lan:probe': null,
  'lan:reconnect': null,
  // What this computer knows already, or keeps for itself.
  'lan:conflicts': null,
  'lan:discardUnsent': null,
  'lan:discover': null,
  'lan:firewallAdd': null,
  'lan:firewallCheck': null,
  'lan:locks': null,
  'lan:peerAction': null,
  'lan:peerPrefs': null,
  'lan:peers': null,
  'lan:peerScan': null,
  'lan:presence': null,
  'lan:presenceList': null,
  'lan:resolve': null,
  'lan:status': null,
};

/** Whether the server has done it. */
async function passes<Name extends keyof LanRequests>(name: Name): Promise<boolean> {
  // A refusal may come as a rejection, as null, as an object with "error", or as one whose "ok" is
  // false. Everything else counts as done, also undefined: a request without a result passes as
  // long as it doesn't fail.
  const answer: unknown = await client.ask(name, ...(CHANNELS[name]?.args ?? ([] as never))).catch(() => null);
  return answer !== null && !(typeof answer === 'object' && ('error' in answer || ('ok' in answer && !answer.ok)));
}
const asked = Object.keys(CHANNELS).filter((name) => CHANNELS[name as keyof LanRequests]) as (keyof LanRequests)[];
const names = asked.filter((name) => CHANNELS[name]?.needs !== 'admin');

/**
 * K-1 is taken by the setup, so the first save brings K-2, the next one K-3. As no stamp comes
 * twice, finding one at the server proves that this very save has arrived.
 */
let count = 1;

/** The requests that get through, and "edit" for a change of a record. */
async function through(): Promise<string[]> {
  const found: string[] = [];
  // One after the other and in the order of the table, since the test compares the lists with
  // their order.
  for (const name of names) if (await passes(name)) found.push(name);
  const { mark } = (await client.ask('welders:load')) as { mark: string };
  const stamp = `K-${++count}`;
  await client.ask('welders:save', welders(stamp), mark);
  // The server's own list decides, not the answer to the save.
  if ((await shown(server)).includes(stamp)) found.push('edit');
  return found;
}

test.each(DEFAULT_ROLES)('$id gets through what the role allows', async (role) => {
  await signIn(client, role.id);
  // A row without "needs" is open to each role. A role that may not add welders, for example, must
  // miss "lan:alloc" here and "edit" below.
  const allowed = names.filter((name) => {
    const { needs } = CHANNELS[name] ?? {};
    return !needs || (needs !== 'admin' && can(role, ...needs));
  });
  // The old welder goes, a new one comes.
  const mayEdit = can(role, 'welders', 'add');
  expect(await through()).toEqual([...allowed, ...(mayEdit ? ['edit'] : [])]);
  await signIn(server, role.id);
  const users = server.ask('lan:admin:users');
  // One user for each role, and the administrator from the setup.
  if (role.admin) expect(await users).toHaveLength(DEFAULT_ROLES.length + 1);
  else await expect(users).rejects.toThrow('Bu işlem için yönetici olarak giriş yapın.');
  // The tests that follow begin with the administrator signed in at the server.
  await signIn(server);
});

test.each([...DEFAULT_ROLES.filter(({ admin }) => !admin).map(({ id }) => id), null])(
  'at the server computer, %s changes nothing for everybody',
  async (username) => {
    // Made while the administrator is still signed in, so that the restore below can name a real
    // backup.
    const { lastBackup } = (await server.ask('data:backupNow')).status;
    if (username) await signIn(server, username);
    else await server.ask('lan:logout');
    const refused = { error: NOT_ADMIN };
    // Makes a thrown refusal look like a returned one, so both compare with the same object.
    const answer = (trying: Promise<unknown>) => trying.catch(({ message }) => ({ error: message }));
    for (const name of asked.filter((one) => CHANNELS[one]?.needs === 'admin')) {
      const args = CHANNELS[name]?.args ?? ([] as never);
      // The name is compared along with the answer, so a failure shows which request it was.
      expect([name, await answer(server.ask(name, ...args))]).toMatchObject([name, refused]);
    }
    expect(await answer(server.ask('data:restore', lastBackup ?? ''))).toEqual(refused);
    expect(await answer(server.data.lanOn()?.beforeDemo() ?? expect.fail())).toEqual(refused);
    // The refused requests would have changed the port or switched the server off; it must still
    // run as it was set up.
    expect(await server.ask('lan:status')).toMatchObject({ mode: 'server', server: { running: true, port } });
    await signIn(server);
  },
);

test.each<[string, () => Promise<unknown>]>([
  ['who has signed out', () => client.ask('lan:logout')],
  [
    'whose device was locked out',
    async () => server.ask('lan:admin:revokeDevice', (await client.ask('lan:status'))?.deviceId ?? ''),
  ],
  [
    'another computer with the session',
    async () => {
      const other = await start();
      await copyFile(`${client.folder}/app/lan-gizli.json`, `${other.folder}/app/lan-gizli.json`);
      // From here on the shared client is the other installation, also for whatever would run
      // after this row.
      client = other;
      await choose(client, port);
      await client.ask('lan:join');
    },
  ],
])('nothing gets through from %s', async (_, become) => {
  await signIn(client);
  await become();
  // The client may hear of the lost session only later, so its state is polled.
  await expect.poll(async () => (await client.ask('lan:status'))?.state).toBe('login');
  expect(await through()).toEqual([]);
  await expect(client.ask('lan:admin:users')).rejects.toThrow('Yalnız sunucu bilgisayarında.');
});

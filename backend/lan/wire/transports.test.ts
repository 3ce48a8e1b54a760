import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { expect, test } from 'vitest';
import { sha256Hex } from '#backend/files/digest.ts';
import { credentials, openServer, PASSWORD } from '../../../test/lan/openServer.ts';
import { HttpError } from '../protocol/errors.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { SyncTransport } from '../protocol/SyncTransport.ts';
import { LocalTransport } from './LocalTransport.ts';

type Server = Awaited<ReturnType<typeof openServer>>;
type Step = [name: string, outcome: 'ok' | number, ask: (client: SyncTransport, server: Server) => unknown];

const WELDER = 'wd.welder|k1';
const SHA = sha256Hex('içerik');
const put = (opId: string, set: object, more: Partial<SyncOp> = {}): SyncOp[] => [
  { opId: `change-${opId}`, rk: WELDER, action: 'put', baseRev: 0, set: { ...set }, ...more },
];
const signIn = (username: string, change = {}) => ({ ...credentials(username), ...change });

// biome-ignore format: a table is read by columns
const STEPS: Step[] = [
  ['hello',                       'ok', (client) => client.hello()],
  ['signed out',                   401, (client) => client.me()],
  ['a change, signed out',         401, (client) => client.ops(put('0', { name: 'Ali' }))],
  ['a wrong password',            'ok', (client) => client.login(signIn('kalite', { password: 'x' }))],
  ['an unknown user',             'ok', (client) => client.login(signIn('yok'))],
  ['a sign-in',                   'ok', (client) => client.login(signIn('kalite'))],
  ['who am I',                    'ok', (client) => client.me()],
  ['a new record',                'ok', (client) => client.ops(put('1', { id: 'k1', name: 'Işıl Öztürk', stamp: undefined }))],
  ['the same change again',       'ok', (client) => client.ops(put('1', { id: 'k1', name: 'Ali' }))],
  ['an edit',                     'ok', (client) => client.ops(put('2', { note: 'İş' }, { baseRev: 1, baseAbsent: ['note'] }))],
  ['an edit of what has changed', 'ok', (client) => client.ops(put('3', { note: 'B' }, { baseRev: 1, base: { note: 'A' } }))],
  ['what is no change',           'ok', (client) => client.ops([{ rk: 7 }, null] as unknown as SyncOp[])],
  ['1001 changes',                 400, (client) => client.ops(Array(1001).fill(null))],
  ['21 changes of one record',     413, (client) => client.ops(Array(21).fill({ rk: 'wd.welder|a' }))],
  ['1001 members',                 413, (client) => client.ops(put('many', Array(1001).fill(1)))],
  ['all records',                 'ok', (client) => client.snapshot()],
  ['what is new',                 'ok', (client) => client.changes(1)],
  ['changes of another server',   'ok', (client) => client.changes(99)],
  ['a number',                    'ok', (client) => client.alloc({ kind: 'card', year: '2025' })],
  ['a number of no year',          400, (client) => client.alloc({ kind: 'lot', year: '25' })],
  ['a request of no day',          400, (client) => client.alloc({ kind: 'ndtreq', projectId: 'p', date: 'bugün' })],
  ['a request of no project',      400, (client) => client.alloc({ kind: 'ndtreq', projectId: 'p'.repeat(201), date: '2025-03-07' })],
  ['an open record',              'ok', (client) => client.presence(WELDER)],
  ['a lock',                      'ok', (client) => client.lock(WELDER, 'acquire')],
  ['a lock of no kind',            400, (client) => client.lock(WELDER, 'steal' as 'acquire')],
  ['no attachment',               'ok', (client) => client.blobHas(SHA)],
  ['an upload',                   'ok', (client, { folder }) => client.blobPut(SHA, path.join(folder, 'ek'))],
  ['the attachment',              'ok', (client) => client.blobHas(SHA)],
  ['a damaged upload',             400, (client, { folder }) => client.blobPut('0'.repeat(64), path.join(folder, 'ek'))],
  ['a wrong old password',         400, (client) => client.changePassword('x', '12345')],
  ['a new password',              'ok', (client) => client.changePassword(PASSWORD, '12345')],
  ['the demo begins',             'ok', (client, { engine }) => { engine.paused = true; return client.hello(); }],
  ['the demo',                     503, (client) => client.me()],
  ['a sign-in in the demo',        503, (client) => client.login(signIn('kalite'))],
  ['after the demo',              'ok', (client, { engine }) => { engine.paused = false; return client.me(); }],
  ['signing out',                 'ok', (client) => client.logout()],
  ['signed out again',             401, (client) => client.me()],
  ['one who may only look',       'ok', (client) => client.login(signIn('izleyici'))],
  ['his change',                  'ok', (client) => client.ops(put('4', { id: 'k2' }, { rk: 'wd.welder|k2' }))],
  ['his number',                   403, (client) => client.alloc({ kind: 'card', year: '24' })],
  ['his lock',                     403, (client) => client.lock(WELDER, 'acquire')],
  ['a revocation',                 401, (client, { engine }) => {
    engine.auth.revokeSessions({ deviceId: client.deviceIdForPresence }, 'yönetici');
    return client.snapshot();
  }],
];

/** Without what is made anew for each server. */
async function answersOver(connect: (server: Server) => SyncTransport): Promise<unknown[]> {
  const server = await openServer({ now: () => Date.parse('2025-03-07T08:00:00Z') });
  try {
    await server.addUser('kalite');
    await server.addUser('izleyici');
    await writeFile(path.join(server.folder, 'ek'), 'içerik');
    const client = connect(server);
    const answers: unknown[] = [];
    for (const [name, , ask] of STEPS) {
      const refused = ({ status, message, body }: HttpError) => new HttpError(status, message, body);
      const answer = await Promise.resolve(ask(client, server)).catch(refused);
      answers.push([name, answer instanceof HttpError ? answer.status : 'ok', answer ?? null, `${answer}`]);
    }
    const text = JSON.stringify(answers)
      .replaceAll(client.deviceIdForPresence, 'DEVICE')
      .replaceAll(server.engine.serverId, 'SERVER')
      .replace(/"token":"[^"]{43}"/g, '"token":"TOKEN"')
      .replace(/"userId":"[^"]{36}"/g, '"userId":"USER"');
    return JSON.parse(text);
  } finally {
    await server.end();
  }
}

test('the network and the server computer itself get equal answers', async () => {
  const remote = await answersOver((server) => server.connect('d-00000001'));
  expect(remote.map((answer) => (answer as unknown[]).slice(0, 2))).toEqual(STEPS.map((step) => step.slice(0, 2)));
  expect(await answersOver((server) => new LocalTransport(server.engine))).toEqual(remote);
});

test('a session ends when nobody uses it, although its client stays connected', async () => {
  let now = Date.parse('2025-03-07T08:00:00Z');
  const server = await openServer({ now: () => now });
  try {
    await server.addUser('kalite');
    const client = server.connect('d-00000001');
    await client.login(signIn('kalite'));
    for (let hour = 0; hour < 12; hour++) {
      now += 3_600_000;
      await client.me();
    }
    now += 1;
    await expect(client.me()).rejects.toMatchObject({ status: 401 });
  } finally {
    await server.end();
  }
});

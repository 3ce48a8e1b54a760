import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { LanAdminRequests } from '#bridge/lanAdmin.ts';
import type { Handlers } from '#bridge/requests.ts';
import { localDeviceId } from '../protocol/deviceId.ts';
import { Auth } from './Auth.ts';
import { adminHandlers } from './adminChannels.ts';
import { DEFAULT_ROLES } from './roles.ts';

const PASSWORD = 'gizli-parola';
const HERE = localDeviceId('5d0c6f0e');

let folder = '';
let auth: Auth;
let token: string | undefined;
let device = HERE;
let isServer = true;
const auditLog = vi.fn(async () => []);
let page: Handlers<LanAdminRequests>;

/**
 * Auth makes the ids in createUser, so they have to be looked up after the setup has run.
 */
const idOf = (name: string) => auth.users.find(({ username }) => username === name)?.id ?? '';
/**
 * A login that brings no token leaves `token` undefined, and later requests then come from nobody.
 */
async function signIn(username: string): Promise<void> {
  const who = { username, password: PASSWORD, remember: false, deviceSecret: HERE, deviceName: '', local: true };
  const result = await auth.login(who);
  token = 'token' in result ? result.token : undefined;
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-admin-'));
  // The cases below assign these, so each test has to start from the same state.
  [token, device, isServer] = [undefined, HERE, true];
  auditLog.mockClear();
  auth = new Auth(folder, () => {});
  // One user for each default role, named by the role's id: signIn('kalite') therefore asks with
  // exactly that role.
  for (const { id } of DEFAULT_ROLES) {
    await auth.createUser({ username: id, name: '', password: PASSWORD, role: id }, 'kurulum');
  }
  // A second administrator, who still is one when a case gives "yonetici" another role.
  await auth.createUser({ username: 'ikinci', name: '', password: PASSWORD, role: 'yonetici' }, 'kurulum');
  page = adminHandlers(
    () => (isServer ? { auth, auditLog } : null),
    async () => auth.authenticate(token, device)?.me ?? Promise.reject(new Error('Oturum geçersiz.')),
  );
});
afterEach(async () => {
  // Before the folder goes, so that no write still under way finds it missing.
  await auth.flush();
  await rm(folder, { recursive: true });
});

/** Every request, asked for with what an administrator would send. */
const requests = (): Record<keyof LanAdminRequests, () => unknown> => ({
  'lan:admin:users': () => page['lan:admin:users'](),
  'lan:admin:createUser': () =>
    page['lan:admin:createUser']({ username: 'yeni', name: '', password: PASSWORD, role: 'saha' }),
  'lan:admin:updateUser': () => page['lan:admin:updateUser'](idOf('saha'), { disabled: true }),
  'lan:admin:resetPassword': () => page['lan:admin:resetPassword'](idOf('saha'), 'yeni-parola'),
  'lan:admin:revokeSessions': () => page['lan:admin:revokeSessions']({ userId: idOf('saha') }),
  'lan:admin:devices': () => page['lan:admin:devices'](),
  'lan:admin:approveDevice': () => page['lan:admin:approveDevice'](HERE),
  'lan:admin:revokeDevice': () => page['lan:admin:revokeDevice'](HERE),
  'lan:admin:roles': () => page['lan:admin:roles'](),
  'lan:admin:setRoles': () => page['lan:admin:setRoles']([...DEFAULT_ROLES]),
  'lan:admin:settings': () => page['lan:admin:settings'](),
  'lan:admin:setSettings': () => page['lan:admin:setSettings']({ requireApproval: true }),
  'lan:admin:audit': () => page['lan:admin:audit'](),
});

/**
 * Written out instead of imported, so that a changed text in the handlers fails here.
 */
const SIGN_IN = 'Bu işlem için yönetici olarak giriş yapın.';

test.each<[string, string, () => unknown]>([
  ['who has not signed in', SIGN_IN, () => {}],
  ...['kalite', 'muhendis', 'saha', 'izleyici'].map((role): [string, string, () => unknown] => [
    `the role "${role}"`,
    SIGN_IN,
    () => signIn(role),
  ]),
  ['another device with the token', SIGN_IN, () => signIn('yonetici').then(() => (device = 'd-1234-5678'))],
  ['who has signed out', SIGN_IN, () => signIn('yonetici').then(() => auth.logout(token))],
  ['whose sessions were ended', SIGN_IN, () => signIn('yonetici').then(() => auth.revokeDevice(HERE, 'ikinci'))],
  [
    'who was an administrator',
    SIGN_IN,
    () => signIn('yonetici').then(() => auth.updateUser(idOf('yonetici'), { role: 'kalite' }, 'ikinci')),
  ],
  ['any other computer', 'Yalnız sunucu bilgisayarında.', () => signIn('yonetici').then(() => (isServer = false))],
])('nothing is answered to %s', async (_, message, become) => {
  // Becoming somebody writes too, such as a new session or a changed role. That must be in the
  // file before it is read for comparison.
  await become();
  await auth.flush();
  const before = await readFile(auth.file, 'utf8');
  for (const [name, ask] of Object.entries(requests())) await expect(ask(), name).rejects.toThrow(message);
  // A change made in memory by a refused request would reach the file only now.
  await auth.flush();
  expect(await readFile(auth.file, 'utf8')).toBe(before);
  expect(auditLog).not.toHaveBeenCalled();
});

test('an administrator is answered, and never with a password', async () => {
  await signIn('yonetici');
  // Were it not the last, the requests after it would be refused.
  const { 'lan:admin:revokeDevice': last, ...others } = requests(); // it ends this very session
  for (const [name, ask] of [...Object.entries(others), ['lan:admin:revokeDevice', last] as const]) {
    const answer = await ask();
    expect(answer, name).toBeDefined();
    expect(JSON.stringify(answer)).not.toMatch(/scrypt|"pw"/);
  }
  expect(auth.users.find(({ username }) => username === 'saha')).toMatchObject({ disabled: true });
  // Asked without arguments: no limit gives the default of 300, and no user gives an empty filter.
  expect(auditLog).toHaveBeenCalledWith(300, {});
});

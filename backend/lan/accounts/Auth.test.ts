/*
 * Runs sign-ins, sessions and account changes against a real accounts file in a temporary folder,
 * under a clock that moves only when a test moves it. Before each test a fresh Auth gets the
 * administrator ayse and the plain user ali, and its audit entries are gathered in a list. The
 * helpers read the shared variables when they are called, so they follow when a restart puts
 * another Auth in place. Sign-in attempts are built from a device name, and the tests vary the
 * address, the password or the clock to reach one limit at a time.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { localDeviceId, publicDeviceId } from '../protocol/deviceId.ts';
import type { Revoked } from '../protocol/SyncTransport.ts';
import { Auth, type LoginAttempt } from './Auth.ts';
import { DEFAULT_ROLES, everything } from './roles.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

let folder = '';
/**
 * Both places that build an Auth hand it a function reading this variable, so adding to it moves
 * the time of the running instance at once.
 */
let now = 0;
let log: [type: string, detail: object][] = [];
let auth: Auth;

const PASSWORD = 'gizli-parola';
const from = (device: string, change: Partial<LoginAttempt> = {}): LoginAttempt => ({
  username: 'ayse',
  password: PASSWORD,
  remember: false,
  deviceSecret: `d-${device}-0000`,
  deviceName: device,
  ip: `10.0.0.${device.length}`,
  ...change,
});
/** The id by which others know the device. */
const idOf = (device: string) => publicDeviceId(from(device).deviceSecret);
/**
 * Also serves as the check that a sign-in succeeds: a refusal or a pending device fails the test
 * and prints the answer.
 */
const tokenOf = async (attempt: LoginAttempt): Promise<string> => {
  const result = await auth.login(attempt);
  return 'token' in result ? result.token : expect.fail(JSON.stringify(result));
};
/**
 * Flushing first brings saves that are still due to disk, so that the new instance can load them.
 * Failure counts live in memory and are gone afterwards, as are handlers set on the old instance.
 * The clock and the log carry on.
 */
const restart = async () => {
  await auth.flush();
  auth = new Auth(
    folder,
    (type, detail) => log.push([type, detail]),
    () => now,
  );
  await auth.load();
};
const create = (username: string, password = '1234', role = 'saha') =>
  auth.createUser({ username, name: '', password, role }, 'ayse');
const userId = (name: string) => auth.users.find(({ username }) => username === name)?.id ?? '';

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-accounts-'));
  now = Date.parse('2025-03-01T08:00:00Z');
  log = [];
  auth = new Auth(
    folder,
    (type, detail) => log.push([type, detail]),
    () => now,
  );
  await auth.load();
  // Given with spaces and a capital, the name is stored as ayse, which is what the attempts use.
  // The empty display name falls back to it too.
  await auth.createUser({ username: ' Ayse ', name: '', password: PASSWORD, role: 'yonetici' }, 'kurulum');
  await create('ali');
});
afterEach(async () => {
  // A save still due would otherwise meet a folder that is being removed.
  await auth.flush();
  await rm(folder, { recursive: true });
});

test('a session holds on its device until it has not been used for too long', async () => {
  const short = await tokenOf(from('ofis'));
  const long = await tokenOf(from('ofis', { remember: true }));
  const device = from('ofis').deviceSecret;
  expect(auth.authenticate(short, device)?.me).toMatchObject({ username: 'ayse', name: 'ayse', admin: true });
  // A session is looked up by token and device together, so a token carried to another device
  // finds nothing.
  expect(auth.authenticate(short, from('saha').deviceSecret)).toBeUndefined();
  expect(auth.authenticate(undefined, device)).toBeUndefined();

  now += 11 * HOUR;
  expect(auth.authenticate(short, device)).toBeDefined(); // it begins anew
  // Exactly 12 hours after the last use still holds, because the limit itself is included. The use
  // after the restart sets the time anew, so 12 hours and 1 ms later the session is over.
  now += 12 * HOUR;
  await restart();
  expect(auth.authenticate(short, device)).toBeDefined();
  now += 12 * HOUR + 1;
  expect(auth.authenticate(short, device)).toBeUndefined();
  // The long session was last used at its sign-in. By now 11 + 12 + 12 hours, 1 ms and 88 days
  // have passed, about 89.5 days, which is within its 90.
  now += 88 * DAY;
  expect(auth.authenticate(long, device)).toBeDefined();
  auth.logout(long);
  expect(auth.authenticate(long, device)).toBeUndefined();
});

test.each<[string, () => Promise<unknown>, Revoked]>([
  ['the user is disabled', () => auth.updateUser(userId('ali'), { disabled: true }, 'ayse'), 'revoked'],
  ['the password is reset', () => auth.resetPassword(userId('ali'), '5678', 'ayse'), 'password'],
  ['the device is revoked', () => auth.revokeDevice(idOf('saha'), 'ayse'), 'revoked'],
  ['his sessions are ended', async () => auth.revokeSessions({ userId: userId('ali') }, 'ayse'), 'sessions'],
])('a session ends at once when %s', async (_, end, why) => {
  const ali = { username: 'ali', password: '1234' };
  const [his, hers] = [await tokenOf(from('saha', ali)), await tokenOf(from('ofis'))];
  const ended = vi.fn();
  auth.onRevoke = ended;
  await end();
  expect(auth.authenticate(his, from('saha').deviceSecret)).toBeUndefined();
  expect(auth.authenticate(hers, from('ofis').deviceSecret)).toBeDefined();
  // One call for the whole change, with the reason that belongs to it. A second call, or one for
  // the other user's session, would fail here.
  expect(ended.mock.calls).toEqual([[expect.anything(), why]]);
});

test('a changed password ends no session, and the old one signs in no more', async () => {
  const token = await tokenOf(from('ofis'));
  await expect(auth.changePassword(userId('ayse'), 'yanlış', 'yeni')).rejects.toThrow('Mevcut parola yanlış.');
  await expect(auth.changePassword(userId('ayse'), PASSWORD, 'abc')).rejects.toThrow('en az 4 karakter');
  await auth.changePassword(userId('ayse'), PASSWORD, 'şifre');
  expect(auth.authenticate(token, from('ofis').deviceSecret)).toBeDefined();
  expect(await auth.login(from('ofis'))).toEqual({ error: 'Kullanıcı adı veya parola yanlış.' });
  // In NFD the ş is two characters, as some keyboards and systems send it. It must still match the
  // password that was set in composed form.
  await tokenOf(from('ofis', { password: 'şifre'.normalize('NFD') }));
  // Nobody finds out a PIN at a computer that was left open.
  const atOnce = ['a', 'b', 'c', 'd', 'e', 'f', 'şifre'].map((old) => auth.changePassword(userId('ayse'), old, 'yeni'));
  // The four holes skip the first wrong answers, and e is the fifth. Behind it come f and the
  // right password, which must be refused alike. A change that went through would give the text
  // "false" and so fail the checks below.
  const [, , , , fifth, ...others] = (await Promise.allSettled(atOnce)).map(
    (one) => `${'reason' in one && one.reason}`,
  );
  expect(fifth).toContain('Mevcut parola yanlış.');
  for (const other of others) expect(other).toContain('Çok fazla parola denemesi.');
  let tried = 0;
  // The clock is the loop counter: one call every 6 s makes 7200 in 12 hours. With locks that grow
  // to 1800 s, about 24 checks fit into that time, and the shorter locks at the start add a few.
  for (const end = now + 12 * HOUR; now < end; now += 6000) {
    const answer = await auth.changePassword(userId('ayse'), '', 'yeni').catch(({ message }) => message);
    if (answer === 'Mevcut parola yanlış.') tried++;
  }
  expect(tried).toBeLessThan(40);
});

test('a new device waits for its approval, the server computer never does', async () => {
  await auth.setSettings({ requireApproval: true }, 'ayse');
  const pending = vi.fn();
  auth.onPending = pending;
  const device = idOf('saha');
  expect(await auth.login(from('saha'))).toEqual({ pending: true, error: 'Bu cihaz yönetici onayı bekliyor.' });
  expect(pending).toHaveBeenCalledWith(expect.objectContaining({ id: device, approved: false }), 'ayse');
  // The waiting device must already be on disk, or the approval would not find it after the
  // restart.
  await restart();
  await auth.approveDevice(device, 'ayse');
  const token = await tokenOf(from('saha'));
  await auth.revokeDevice(device, 'ayse');
  expect(auth.authenticate(token, from('saha').deviceSecret)).toBeUndefined();
  expect(await auth.login(from('saha'))).toEqual({ error: 'Bu cihazın erişimi yönetici tarafından kaldırıldı.' });

  const local = localDeviceId('5d0c6f0e');
  // An id of the server computer that arrives over the network is refused before any password is
  // looked at.
  expect(await auth.login(from('saha', { deviceSecret: local }))).toEqual({ error: 'Geçersiz cihaz kimliği.' });
  await tokenOf(from('sunucu', { deviceSecret: local, local: true }));
  await auth.revokeDevice(local, 'ayse');
  await tokenOf(from('sunucu', { deviceSecret: local, local: true })); // else nobody could administer any more
});

test('guessing takes longer and longer', async () => {
  let address = 0;
  // A new address for each guess keeps the limit per address out of play, so only the lock on the
  // name counts.
  const guess = (password: string) =>
    auth.login(from('saha', { username: 'ali', password, ip: `10.0.1.${address++}` }));
  const wrong = { error: 'Kullanıcı adı veya parola yanlış.' };
  // Behind the fifth wrong guess of many at once, the right one is answered like every other.
  const atOnce = await Promise.all([...Array.from({ length: 19 }, () => '0000'), '1234'].map(guess));
  // Twenty is just what the line of strangers holds; one more would be turned away with 60 s
  // instead. The first five are checked and fail, and the fifth locks the name for 30 s, so the
  // other 15 never reach the password check.
  expect(atOnce.slice(5)).toEqual(Array.from({ length: 15 }, () => expect.objectContaining({ retryAfterMs: 30_000 })));
  await auth.resetPassword(userId('ali'), '1234', 'ayse');
  // Four failures are free, then 30 s doubles each time: the tenth gives 30 × 2^5 = 960, and the
  // eleventh would give 1920 but is capped at 1800. This needs the reset above to have put the
  // count back to zero.
  for (const seconds of [0, 0, 0, 0, 30, 60, 120, 240, 480, 960, 1800, 1800]) {
    expect(await guess('0000')).toEqual(wrong);
    if (seconds === 0) continue;
    const error = `Çok fazla hatalı deneme: ${seconds} sn sonra yeniden deneyin.`;
    expect(await guess('1234')).toEqual({ error, retryAfterMs: seconds * 1000 });
    now += seconds * 1000;
  }
  // The lock is over at the very millisecond it ends. This sign-in also makes saha ali's own
  // device, so the guesses after it count under a separate key.
  expect(await guess('1234')).toHaveProperty('token');
  expect(await guess('0000')).toEqual(wrong);
  expect(await guess('1234')).toHaveProperty('token'); // they count from the last sign-in on

  // All eleven come from one address while the clock stands still. Its ten attempts are used up in
  // order, so the last is refused for the address and not for the name.
  const answers = await Promise.all(Array.from({ length: 11 }, () => auth.login(from('depo', { username: 'nobody' }))));
  expect(answers.at(-1)).toEqual({
    error: 'Çok fazla giriş denemesi. Biraz bekleyip yeniden deneyin.',
    retryAfterMs: 60_000,
  });
});

test('guessing in the network neither locks the server computer out nor floods the audit log', async () => {
  let address = 0;
  await tokenOf(from('kendi'));
  // The second and third names imitate the keys under which the server computer and the own device
  // are counted. Those keys begin in capitals and typed names are lowercased, so locking these
  // names touches neither.
  for (const username of ['ayse', 'yerel ayse', `cihaz ${idOf('kendi')} ayse`]) {
    for (let left = 5; left > 0; left--) {
      await auth.login(from('saha', { username, password: '0000', ip: `10.0.1.${address++}` }));
    }
  }
  expect(await auth.login(from('ofis'))).toHaveProperty('retryAfterMs');
  await tokenOf(from('kendi')); // nor the user from the own device
  const here = from('sunucu', { deviceSecret: localDeviceId('5d0c6f0e'), local: true });
  await tokenOf(here);
  // A sign-in clears only the key it was counted under, so the two successes leave the lock for
  // strangers in place.
  expect(await auth.login(from('ofis'))).toHaveProperty('retryAfterMs');
  for (let left = 5; left > 0; left--) await auth.login({ ...here, password: '0000' });
  expect(await auth.login(here)).toHaveProperty('retryAfterMs');

  // Few of a crowd of strangers are heard, and who comes from his own device does not wait behind them.
  const crowd = Array.from({ length: 50 }, (_, place) =>
    auth.login(from('saha', { username: `yok${place}`, ip: `10.0.3.${place}` })),
  );
  let isHeard = false;
  // Not awaited, so the flag shows whether the crowd was done before the sign-in from the own
  // device, which waits in a line of its own.
  void Promise.all(crowd).then(() => {
    isHeard = true;
  });
  await tokenOf(from('kendi'));
  expect(isHeard).toBe(false);
  // Of 50 strangers 20 find a place in the line, and the other 30 are turned away at once.
  expect((await Promise.all(crowd)).filter((answer) => 'retryAfterMs' in answer)).toHaveLength(30);

  for (let left = 200; left > 0; left--) await auth.login(from('depo', { ip: '10.0.2.1' }));
  // Ten of the 200 pass the limit per address. The 190 refusals draw on a second allowance of ten
  // for the log, which does not refill while the clock stands still.
  expect(log.filter(([type]) => type === 'login.rateLimited')).toHaveLength(10);
});

test('who is disabled learns it only with the right password', async () => {
  await auth.updateUser(userId('ali'), { disabled: true }, 'ayse');
  const answer = (password: string) => auth.login(from('saha', { username: 'ALI ', password }));
  expect(await answer('1234')).toEqual({ error: 'Bu kullanıcı devre dışı.' });
  expect(await answer('4321')).toEqual({ error: 'Kullanıcı adı veya parola yanlış.' });
});

test.each<[string, () => Promise<unknown>]>([
  ['En az bir etkin yönetici kalmalı.', () => auth.updateUser(userId('ayse'), { disabled: true }, 'ayse')],
  ['En az bir etkin yönetici kalmalı.', () => auth.updateUser(userId('ayse'), { role: 'kalite' }, 'ayse')],
  ['Rol bulunamadı.', () => auth.updateUser(userId('ayse'), { role: 'patron' }, 'ayse')],
  ['Kullanıcı bulunamadı.', () => auth.updateUser('x', {}, 'ayse')],
  ['Kullanıcı bulunamadı.', () => auth.resetPassword('x', '1234', 'ayse')],
  ['Cihaz bulunamadı.', () => auth.approveDevice('x', 'ayse')],
  ['Bu kullanıcı adı zaten var.', () => create('ALI')],
  ['Kullanıcı adı 2–32 karakter olmalı (harf, rakam, . _ -).', () => create('çelik')],
  ['Parola/PIN en az 4 karakter olmalı.', () => create('can', '123')],
  [
    'Hazır rol silinemez: Saha',
    () =>
      auth.setRoles(
        DEFAULT_ROLES.filter(({ id }) => id !== 'saha'),
        'ayse',
      ),
  ],
])('%s', async (message, change) => {
  // A refused change must leave the file as it was, down to the byte.
  const before = await readFile(auth.file, 'utf8');
  await expect(change()).rejects.toThrow(message);
  expect(await readFile(auth.file, 'utf8')).toBe(before);
});

test('an administrator changes every role but his own', async () => {
  const [admin, ...others] = DEFAULT_ROLES;
  const perms = { welders: ['edit', 'view', 'edit', 'fly'], cellar: ['view'] };
  const sef = { id: 'sef', name: ' Şef ', perms, admin: true, builtin: true };
  // The administrator role takes the new name but keeps its full rights. The new role loses the
  // marks it claims for itself, its doubled and unknown rights, and the spaces around its name;
  // the entry with a space in its id is dropped.
  await auth.setRoles([{ ...admin, name: 'Patron', perms: {}, admin: false }, ...others, sef, { id: 'a b' }], 'ayse');
  await restart();
  expect(auth.roleOf('yonetici')).toMatchObject({ name: 'Patron', perms: everything(), admin: true });
  expect(auth.roles.slice(others.length + 1)).toEqual([
    { id: 'sef', name: 'Şef', perms: { welders: ['view', 'edit'] } },
  ]);

  const token = await tokenOf(from('saha', { username: 'ali', password: '1234' }));
  await auth.updateUser(userId('ali'), { role: 'sef' }, 'ayse');
  // Rights are worked out from the role at each call, so the session opened before the change has
  // the new ones without a new sign-in.
  expect(auth.authenticate(token, from('saha').deviceSecret)?.me.perms).toEqual({ welders: ['view', 'edit'] });
  await expect(auth.setRoles(DEFAULT_ROLES, 'ayse')).rejects.toThrow('“ali” kullanıcısının rolü silinemez.');
});

test('the accounts survive what happens to their file, and it holds no secret', async () => {
  const token = await tokenOf(from('ofis'));
  await auth.changePassword(userId('ali'), '1234', 'yeni-pin');
  const written = (await readFile(auth.file, 'utf8')) + JSON.stringify(log);
  for (const secret of [token, PASSWORD, 'yeni-pin']) expect(written).not.toContain(secret);

  // A file that can't be read just now must not count as empty, or the next save would replace it.
  await rm(auth.file);
  // A folder in place of the file makes reading fail in another way than a missing file does, and
  // loading must then reject.
  await mkdir(auth.file);
  await expect(restart()).rejects.toThrow();
  await rm(auth.file, { recursive: true });
  // Cut-off JSON can be read but not parsed. Here loading goes on after one message, with no
  // administrator and the default roles.
  await writeFile(auth.file, '{"users":[{"id"');
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  await restart();
  expect(told).toHaveBeenCalledOnce();
  expect(auth.hasAdmin()).toBe(false);
  expect(auth.roles).toEqual(DEFAULT_ROLES);
});

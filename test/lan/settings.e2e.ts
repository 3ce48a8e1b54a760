// How a computer becomes a server or joins one, and how an administrator looks after it.
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { LanStatus } from '#bridge/lan.ts';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { DiscoveredServer } from '#bridge/lanPeers.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { standInLan } from '../app/lanStandIn.ts';
import { until } from '../app/until.ts';

/**
 * One page serves all tests of the file, so whatever a test leaves open is there for the next.
 * Each test therefore begins by telling the page a status or preparing answers.
 */
let app: Awaited<ReturnType<typeof startFullPage>>;
let lan: Awaited<ReturnType<typeof standInLan>>;
beforeAll(async () => {
  app = await startFullPage();
  lan = await standInLan(app);
  await app.js(`useStore.setState({ view: 'tools' })`);
  await app.click('[role=tab]', 'Ağ (yerel sunucu)');
});
// Takes away the calls that the test before left, because tests compare whole lists of calls.
beforeEach(async () => {
  await lan.calls();
});
afterAll(() => app.end());

const OFF = testStatus({ mode: 'off', active: false, joined: false, state: 'off', client: null, deviceName: 'SAHA' });
/**
 * What turns the usual status into that of a server. `me` is left to each test, as it decides who
 * may change things.
 */
const SERVER: Partial<LanStatus> = {
  ...{ mode: 'server', client: null },
  server: {
    ...{ running: true, port: 47615, addresses: [], fingerprint: '', short: '', clients: 0, error: null },
    ...{ firewall: 'n/a', publicAddresses: [], storeHelp: false, hasAdmin: true },
  },
};
/**
 * Waits for the text to appear. `sees` looks just once, which is what a check for absence needs.
 */
const see = (text: string) => until(() => app.js(`document.body.innerText.includes(${JSON.stringify(text)})`));
const sees = (text: string) => app.js<boolean>(`document.body.innerText.includes(${JSON.stringify(text)})`);
const section = (title: string) => `section[aria-label="${title}"]`;

/** Picks another mode by keyboard, and waits for what belongs to it. */
async function pick(shown: string, key: string): Promise<void> {
  // The radio may not be drawn yet, so focusing is repeated until it has worked. The expression
  // ends with that test, and only then is the key pressed, which would otherwise go elsewhere.
  const focus = `document.querySelector('[role=radio][aria-checked=true]')?.focus()`;
  await until(() => app.js(`${focus}, document.activeElement.role === 'radio'`));
  await app.key(key);
  await see(shown);
}

test('a server is set up when its passwords agree; what is refused stays in the form', async () => {
  await lan.tell('lan:status', OFF);
  await see('Bu bilgisayar kendi verisiyle');
  await pick('Bu bilgisayarı sunucu yap', 'ArrowDown');
  const form = fieldsIn(app, section('Bu bilgisayarı sunucu yap'));
  await form.write('Yönetici kullanıcı adı', 'Ayşe');
  await form.write('Parola / PIN (en az 4)', '1234');
  // 1234 against 12345: the page has to notice this itself, so no call may go out.
  await form.enter('Parola / PIN (tekrar)', '12345');
  await see('Parolalar aynı değil.');
  expect(await lan.calls('lan:serverSetup')).toEqual([]);

  await lan.answer('lan:serverSetup', { ok: false, error: 'Kullanıcı adı 2–32 karakter olmalı.' });
  await form.enter('Parola / PIN (tekrar)', '1234');
  await see('Kullanıcı adı 2–32 karakter olmalı.');
  // The name was typed as "Ayşe" and is sent as "ayse".
  const setup = { serverName: 'SAHA', port: 47615, username: 'ayse', name: '', password: '1234' };
  expect(await lan.calls('lan:serverSetup')).toEqual([['lan:serverSetup', setup]]);
  expect(await form.shown('Parola / PIN (en az 4)')).toBe('1234');
});

test('a computer joins the server whose fingerprint was compared', async () => {
  const found = (name: string, host: string): DiscoveredServer => ({
    ...{ name, host, serverId: name, port: 47615, fp: '1A2B-3C4D', app: '1.0.0', proto: 1, via: 'udp', lastSeen: 0 },
  });
  // Both servers are announced with the same fingerprint, 1A2B-3C4D, while the probe below finds
  // 5E6F-7081. That difference brings up the warning about a changed certificate.
  await lan.answer('lan:discover', [found('Büro', '10.0.0.1'), found('Depo', '10.0.0.2')]);
  const probe = { app: '1.0.0', proto: 1, compatible: true, known: 'new' } as const;
  await lan.answer('lan:probe', { ...probe, serverId: 'Depo', name: 'Depo', fingerprint: 'whole', short: '5E6F-7081' });
  await lan.tell('lan:status', OFF);
  await pick('Bulunan sunucular', 'ArrowDown');
  await app.click(`${section('Bulunan sunucular')} b`, 'Depo');
  await app.click('button', 'Bağlan');
  await see('5E6F-7081');
  await see('sertifikası değişmiş'); // it was announced with another fingerprint
  // The first attempt is refused and the question stays open, so the same button can be pressed
  // again.
  await lan.fail('lan:trust', 'Sertifika onayladığınız parmak iziyle uyuşmuyor.');
  await app.click('button', 'Parmak izi aynı — güven ve devam et');
  await see('uyuşmuyor');
  await lan.answer('lan:trust', undefined);
  await app.click('button', 'Parmak izi aynı — güven ve devam et');
  await lan.tell('lan:status', testStatus({ state: 'login', joined: false, readOnly: true }));
  await see('Bağlı sunucu');
  // The last of two calls. It carries the address of the second server, which was the one picked,
  // and the whole fingerprint instead of the short one that was shown.
  expect((await lan.calls('lan:trust')).at(-1)).toEqual(['lan:trust', '10.0.0.2', 47615, 'whole']);

  // `pending` takes precedence: the page says that the device awaits approval, not the text of
  // `error`.
  await lan.answer('lan:login', { ok: false, pending: true, error: 'başka' });
  const form = fieldsIn(app, section('Giriş'));
  await form.write('Kullanıcı adı', 'Ayşe');
  await form.enter('Parola / PIN', 'gizli');
  await see('Bu cihaz yönetici onayı bekliyor.');
  expect(await lan.calls('lan:login')).toEqual([
    ['lan:login', { username: 'ayse', password: 'gizli', remember: true }],
  ]);
  await lan.answer('lan:login', { ok: true, needsJoin: true });
  // The form still holds the name and password and has the focus, so Enter alone sends them again.
  await app.key('Enter');
  await see('Bu bilgisayarda yerel veri var');
  // Declining to join leads back to the connected server instead of out of the network.
  await app.click('button', 'Vazgeç');
  await see('Bağlı sunucu');
});

const ROLES: LanRole[] = [
  { id: 'yonetici', name: 'Yönetici', perms: {}, admin: true, builtin: true },
  { id: 'saha', name: 'Saha', perms: {}, builtin: true },
];

test('unsaved ticks and a refused user stay; only the latest answer counts', async () => {
  const user = {
    id: 'u',
    username: 'ece',
    name: 'Ece',
    role: 'saha',
    disabled: false,
    createdAt: '',
    pwChangedAt: null,
  };
  const entry = (user: string) => ({ at: '', type: 'login.ok', user, deviceId: '', rk: '', detail: {} });
  await lan.answer('lan:admin:users', [user]);
  await lan.answer('lan:admin:roles', ROLES);
  await lan.answer('lan:admin:devices', []);
  await lan.answer('lan:admin:settings', { requireApproval: false });
  await lan.answer('lan:admin:audit', [entry('herkes')]);
  await lan.tell('lan:status', testStatus({ ...SERVER, me: { admin: true } }));
  await pick('Roller ve yetkiler', 'ArrowUp');
  const tick = `[aria-label="Saha · Sil"]`;
  // This tick is never saved. The actions on users that follow load lists anew, which must not
  // reset it.
  await app.click(tick);
  await app.click('button', 'Devre dışı bırak');
  // From now on the user is listed as disabled. Seeing "Etkinleştir" thus proves that the list was
  // loaded again while the tick was pending.
  await lan.answer('lan:admin:users', [{ ...user, disabled: true }]);
  await app.click('button', 'Oturumları kapat');
  await see('Etkinleştir');
  expect(await app.js(`document.querySelector('${tick}').ariaChecked`)).toBe('true');

  await app.click('button', 'Parola sıfırla');
  // Typing goes to whatever has the focus, so the password field has to have it first.
  await until(() => app.js(`document.activeElement.type === 'password'`));
  await app.type('123');
  await app.key('Enter');
  await see('Parola/PIN en az 4 karakter olmalı.');
  // Added to the 123 that stayed in the field, this makes 1234. The list below shows that the
  // short password was never sent.
  await app.type('4');
  await app.key('Enter');
  await see('açık oturumları kapatıldı');
  const reset = (await lan.calls()).filter(([channel]) => channel === 'lan:admin:resetPassword');
  expect(reset).toEqual([['lan:admin:resetPassword', 'u', '1234']]);

  await lan.fail('lan:admin:createUser', 'Bu kullanıcı adı zaten var.');
  const form = fieldsIn(app, section('Kullanıcılar'));
  await form.write('Kullanıcı adı', 'ECE');
  await form.enter('Parola / PIN', '1234');
  await see('Bu kullanıcı adı zaten var.');
  expect([await form.shown('Kullanıcı adı'), await form.shown('Parola / PIN')]).toEqual(['ece', '1234']);

  // Builds a race: the answer to "e" is held back, that to "ec" comes at once, and then the older
  // one arrives. It must not replace the newer entries.
  await lan.hold('lan:admin:audit', [entry('eski')]);
  await app.js(`document.querySelector('[aria-label="Kullanıcı süz"]').focus()`);
  await app.type('e');
  await until(() => app.js(`lanStandIn.answers['lan:admin:audit'].release !== undefined`));
  // Kept aside, because the next `answer` for this channel takes the place of the held one.
  await app.js(`globalThis.late = lanStandIn.answers['lan:admin:audit'].release`);
  await lan.answer('lan:admin:audit', [entry('yeni')]);
  await app.type('c');
  await see('yeni');
  await app.js('late()');
  // Without this round, the check could come before the page had drawn the late answer, and would
  // pass for nothing.
  await app.click('button', 'Kullanıcı ekle'); // a round through the page
  expect(await sees('eski')).toBe(false);
});

test('new devices are shown one after the other, and no stray key lets one in', async () => {
  await lan.tell('lan:status', testStatus({ ...SERVER, me: { admin: true } }));
  const attempt = (id: string) => lan.tell('lan:pendingDevice', { id, name: `PC-${id}`, username: 'ali', ip: '' });
  await attempt('1');
  await attempt('2');
  await see('PC-1');
  // The same device knocks again while it is being shown. It must not be asked about twice, so two
  // decisions are expected for three attempts.
  await attempt('1');
  await app.key('Enter', 'Escape', ' ');
  expect(await sees('PC-1')).toBe(true);
  // A failed approval is reported, yet the next device gets its turn.
  await lan.fail('lan:admin:approveDevice', 'Cihaz bulunamadı.');
  await app.click('button', 'İzin ver');
  await see('Cihaz bulunamadı.');
  await see('PC-2');
  await app.click('button', 'Reddet');
  await until(async () => !(await sees('PC-2')));
  const decisions = (await lan.calls()).filter(([name]) => /Device$/.test(name));
  expect(decisions).toEqual([
    ['lan:admin:approveDevice', '1'],
    ['lan:admin:revokeDevice', '2'],
  ]);
});

test('who has not signed in as an administrator can not change the server, and reads why', async () => {
  // Reads the reason from the description of the button, once the button is there. Null means that
  // there is none, so the button is free to use.
  const why = async (button: string) => {
    const found = `[...document.querySelectorAll('button')].find((one) => one.innerText === '${button}')`;
    await until(() => app.js(`Boolean(${found})`));
    return app.js<string | null>(`${found}.getAttribute('aria-description')`);
  };
  const locked = expect.stringContaining('yönetici olarak giriş yapın');
  // Nobody signed in, somebody without the rights, and an administrator. Each status is checked on
  // both tabs, as the buttons there belong to different pages.
  for (const [me, reason] of [
    [null, locked],
    [{ roleName: 'İzleyici' }, locked],
    [{ admin: true }, null],
  ] as const) {
    await lan.tell('lan:status', testStatus({ ...SERVER, me }));
    await app.click('[role=tab]', 'Veri ve yedek');
    expect(await why('Geri yükle…')).toEqual(reason);
    await app.click('[role=tab]', 'Ağ (yerel sunucu)');
    expect(await why('Adı / portu değiştir')).toEqual(reason);
    await pick('Yerel ağ modunu kapat', 'ArrowUp');
    expect(await why('Kapat ve yerel veriye dön')).toEqual(reason);
  }
});

test('who agrees to work together is led to the server that a colleague has set up since, and a server asks nobody', async () => {
  const office = { id: 'b', name: 'Büro', app: '1.0.0', server: null };
  // Nothing here stands in the way of a suggestion: it is wanted, not dismissed and not snoozed.
  const prefs = { suggest: true, visible: true, name: '', dismissedForever: false, snoozeUntil: null, lastShown: null };
  const suggest = () => lan.tell('lan:suggest', { peers: [office], prefs, computerName: 'SAHA' });
  const server = { serverId: 'Büro', name: 'Büro', port: 47615, fp: '1A2B-3C4D', proto: 1 };
  await lan.tell('lan:status', OFF);
  // The suggestion still says that the colleague has no server; the scan finds one. The button has
  // to lead to the list of servers instead of setting up a second one.
  await lan.answer('lan:peerScan', [{ ...office, server, host: '10.0.0.1', lastSeen: 0 }]);
  await suggest();
  await app.click('button', 'Kur');
  await see('Bulunan sunucular');
  await suggest();
  await see('Ortak çalışmak ister misiniz?');
  // Becoming a server takes the open question away.
  await lan.tell('lan:status', testStatus(SERVER));
  await until(async () => !(await sees('Ortak çalışmak ister misiniz?')));
  await lan.tell('lan:status', OFF);
  // The button can be clicked only if the question is back after the server was turned off. The
  // click also closes it for the next test.
  await app.click('button', 'Daha sonra');
});

test('whoever leaves the network hears of changes that the server does not have', async () => {
  await lan.tell('lan:status', testStatus({ unsent: 2 }));
  await pick('Yerel ağ modunu kapat', 'ArrowDown');
  await app.click('button', 'Kapat ve yerel veriye dön');
  await see('2 değişiklik sunucuda değil');
  // The first click merely asks. The mode may change only after the warning about the two changes
  // was confirmed.
  expect(await lan.calls('lan:setMode')).toEqual([]);
  // Limited to the dialog, because the button behind it bears the same words.
  await app.click('[role=alertdialog] button', 'Kapat ve yerel veriye dön');
  await until(async () => (await lan.calls('lan:setMode')).length === 1);
});

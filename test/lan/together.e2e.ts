import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { LanStatus, ServerStatus, SyncConflict } from '#bridge/lan.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { rkWeld } from '#ui/records/access/lanRecordKeys.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { standInLan } from '../app/lanStandIn.ts';
import { twoTanks } from '../records/twoTanks.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
let lan: Awaited<ReturnType<typeof standInLan>>;
const file = () => path.join(folder, 'data/Veri/weldlog.json');
/**
 * Reads the file and not the store, so an expectation on it shows that the value was really saved.
 * The place counts in the list as it is now: once the first weld is deleted, 0 is the next one.
 */
const weld = async (place = 0) => JSON.parse(await readFile(file(), 'utf8')).projects[0].welds[place];
/**
 * The first weld of the first project, which is why the colleague's scripts change
 * projects[0].welds[0] when they announce this key.
 */
const rk = rkWeld('p', 'w');
const online = testStatus({ me: { perms: { weldlog: ['view', 'add', 'edit'], tank: ['view', 'edit'] } } });
/**
 * Gives '' if nothing matches, so an empty text also means that the drawer is closed. The selector
 * is put between single quotes and may therefore contain only double ones.
 */
const read = (part: string) =>
  app.js<string>(`document.querySelector('${part}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
/**
 * A question is kept apart from the drawer, as it can be asked while the drawer stays open.
 */
const [drawer, question] = ['[role=dialog]', '[role=alertdialog]'];
const closing = 'document.documentElement.lastElementChild.shadowRoot'; // the window's own question
const told = () => app.js('useStore.getState().toast?.text');
const top = () => app.js<number>(`document.querySelector('header').getBoundingClientRect().top`);
const offline = { ...online, state: 'offline', readOnly: true } as const;
/** The banner pushes the page down a frame later: a press before that would miss what it is meant for. */
async function cutOff() {
  // Measured before the status is told, since the banner's effect is only known by comparison: the
  // header has to move down by more than 30 pixels.
  const before = await top();
  await lan.tell('lan:status', offline);
  await expect.poll(top).toBeGreaterThan(before + 30);
}
/**
 * Finds the column by its heading, so the tests don't depend on the order of the columns.
 */
const column = (label: string) =>
  app.js<string>(
    `[...document.querySelectorAll('thead th')].find((head) => head.innerText.includes('${label}')).ariaColIndex`,
  );

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-together-'));
  await mkdir(path.dirname(file()), { recursive: true });
  // Three welds, W-1, X-1 and Y-1, so that two can be deleted in turn and one is still left to
  // check.
  const welds = ['w', 'x', 'y'].map((id) => newWeld({ id, weldNo: `${id.toUpperCase()}-1`, line: 'L1' }));
  const project = newProject('Ünite 100', { id: 'p', welds });
  // The order matters: the tests reach project p as projects[0] and the tanks as projects[1] or
  // the last one.
  await writeFile(file(), JSON.stringify({ version: 1, projects: [project, twoTanks()], activeId: 'p' }));
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools')`);
  lan = await standInLan(app);
  // The page is told that it is online, with the right to edit, before any test begins; waiting
  // for the weld log to load keeps a test from acting on an empty store.
  await lan.tell('lan:status', online);
  await expect.poll(() => app.js('useWeldLog.getState().loaded')).toBe(true);
});
afterEach(async () => {
  // The page ends before its folder is removed, so it no longer uses the files; the retries help
  // where the system still holds one for a moment.
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('colleagues see each other at a weld, and what has just changed', async () => {
  await app.js(`useWeldLog.getState().setFocusWeld('w')`);
  await expect.poll(() => read(drawer)).toContain('W-1');
  // Each call is expected once only: the list further down holds just the null and not this key
  // again, so calls() has to hand over what is new since it was last asked.
  expect(await lan.calls('lan:presence')).toEqual([['lan:presence', rk]]);
  const entry = { rk, at: new Date().toISOString() };
  // Ali's entry carries this device's own id and Ece's another one. Only hers may show, so one's
  // own presence is told by the device and not by the name.
  await lan.tell('lan:presence', [
    { ...entry, user: 'Ali', deviceId: online.deviceId },
    { ...entry, user: 'Ece', deviceId: 'd-2' },
  ]);
  await expect.poll(() => read(drawer)).toContain('Ece düzenliyor');
  expect(await read(drawer)).not.toContain('Ali');
  // A second report of the same key would turn up in the next list of calls, which must hold
  // nothing but null.
  await lan.tell('lan:status', { ...online, lastSync: entry.at }); // which is no reason to report again
  // The script changes the stored file, while rk, fields and user are what the page is told about
  // the change.
  await lan.colleague('weldlog', `file.projects[0].welds[0].wps = 'WPS-9'`, { rk, fields: ['wps'], user: 'Ece' });
  await expect.poll(() => read(drawer)).toContain('Ece şimdi güncelledi: WPS');
  await expect.poll(() => app.js(`document.querySelector('.lan-hl input')?.value`)).toBe('WPS-9');
  // The notice has to go away by itself; nothing is pressed here.
  await expect.poll(() => read(drawer)).not.toContain('şimdi');
  await lan.tell('lan:status', testStatus({ me: { perms: { weldlog: ['view'] } } })); // who only looks is not editing
  // Losing the right to edit withdraws one's own presence, but Ece's stays visible. Getting the
  // right back reports the weld again without reopening the drawer.
  await expect.poll(() => lan.calls('lan:presence')).toEqual([['lan:presence', null]]);
  expect(await read(drawer)).toContain('Ece düzenliyor');
  await lan.tell('lan:status', online);
  await expect.poll(() => lan.calls('lan:presence')).toEqual([['lan:presence', rk]]);
  await app.key('Escape');
  await expect.poll(() => lan.calls('lan:presence')).toEqual([['lan:presence', null]]);
});

test('what is being typed outlives a colleague, the connection and the weld', async () => {
  await app.js(`useWeldLog.getState().setFocusWeld('w')`);
  const { write, shown } = fieldsIn(app, drawer);
  async function theirs(wps: string) {
    await lan.colleague('weldlog', `file.projects[0].welds[0].wps = '${wps}'`, { rk, fields: ['wps'], user: 'Ece' });
    // Waits until the store has the colleague's value. If the field were left earlier, its text
    // might be saved as an ordinary edit and no question would come.
    await expect.poll(() => app.js(`useWeldLog.getState().projects[0].welds[0].wps`)).toBe(wps);
  }
  const leave = () => app.key('Tab');

  await write('WPS No', 'WPS-1');
  await theirs('WPS-2');
  // The store already has WPS-2 here, yet the field must go on showing what is being typed.
  expect(await shown('WPS No')).toBe('WPS-1');
  await leave();
  await expect.poll(() => read(question)).toContain('değişti. WPS No Sizinki: WPS-1 Onunki: WPS-2');
  await app.key('Enter'); // was meant for a field
  expect(await read(question)).toContain('Yine de sizinki yazılsın mı?');
  // Not awaited, because the window asks its own question first, and that is answered two lines
  // below. The test goes on in the same page, so button 2 has to keep it open.
  void app.window.page('Page.close');
  await expect.poll(() => app.js(`${closing}?.textContent`)).toContain('“WPS-1” kaydedilmedi. Bu alan siz yazarken');
  await app.js(`${closing}.querySelector('button[value="2"]').click()`);
  // Keeping the colleague's value drops the draft: the field goes from WPS-1 to WPS-2.
  await app.click(`${question} button`, 'Onunki kalsın');
  await expect.poll(() => shown('WPS No')).toBe('WPS-2');

  // The same clash with the other answer, where WPS-3 has to replace WPS-4 on disk as well.
  await write('WPS No', 'WPS-3');
  await theirs('WPS-4');
  await leave();
  await app.click(`${question} button`, 'Benimkini yaz');
  await expect.poll(async () => (await weld()).wps).toBe('WPS-3');

  await lan.tell('lan:presence', [{ rk, at: new Date().toISOString(), user: 'Ece', deviceId: 'd-2' }]);
  await expect.poll(() => read(drawer)).toContain('Ece düzenliyor');
  await write('WPS No', 'WPS-5');
  await lan.tell('lan:status', offline);
  await expect.poll(() => read(drawer)).not.toContain('düzenliyor'); // nobody knows any more
  // Leaving the field while offline neither saves nor drops WPS-5. It waits in the field and is
  // written once the connection is back.
  await leave();
  expect(await shown('WPS No')).toBe('WPS-5');
  await lan.tell('lan:status', online); // nobody has to come back to it
  await expect.poll(async () => (await weld()).wps).toBe('WPS-5');

  await write('WPS No', 'WPS-9');
  await cutOff();
  // Closing the drawer takes away the field in which the draft waits, so the user is told that
  // WPS-9 is lost. Reopened, the field shows WPS-5, the last value saved.
  await app.click(`${drawer} button`, 'Kapat');
  await expect.poll(told).toContain('“WPS-9” kaydedilmedi');
  await lan.tell('lan:status', online);
  await app.js(`useWeldLog.getState().setFocusWeld('w')`);
  await expect.poll(() => shown('WPS No')).toBe('WPS-5');

  await app.js(`document.querySelector('${drawer} input').focus()`);
  await write('Spool', 'S-1');
  // Goes out of the field and back in, so it has the focus but no unsaved typing. Such a field
  // follows the colleague to S-2, and the next typing replaces that whole: S-3, not S-2S-3.
  await app.key('Shift+Tab', 'Tab');
  await lan.colleague('weldlog', `file.projects[0].welds[0].spool = 'S-2'`, { rk, fields: ['spool'], user: 'Ece' });
  await expect.poll(() => shown('Spool')).toBe('S-2');
  await app.type('S-3');
  expect(await shown('Spool')).toBe('S-3');

  await write('WPS No', 'WPS-6');
  await lan.colleague('weldlog', 'file.projects[0].welds.shift()', {
    ...{ rk, fields: ['id', 'spool', 'line', 'wps', 'date', 'note'], user: 'Ece', deleted: true },
  });
  await expect.poll(() => read(drawer)).toContain('Ece şimdi güncelledi: kayıt silindi');
  await expect.poll(() => app.js(`document.querySelector('${drawer} [data-gate=locked]') !== null`)).toBe(true);
  // The digit must land nowhere: WPS-6 stays as it was, and the page doesn't take the key for a
  // change of view.
  await app.type('3');
  expect([await shown('WPS No'), await app.js('useStore.getState().view')]).toEqual(['WPS-6', 'tools']);
  const back = { rk, fields: ['id', 'weldNo'], user: 'Ece' };
  // The weld returns under the same id, so the open drawer belongs to it again and unlocks with
  // the draft still in place.
  await lan.colleague('weldlog', `file.projects[0].welds.unshift({ id: 'w', weldNo: 'W-1' })`, back);
  await expect.poll(() => app.js(`document.querySelector('${drawer} [data-gate=open]') !== null`)).toBe(true);
  expect(await shown('WPS No')).toBe('WPS-6');
  await app.key('Escape');
  await app.key('Escape');
  await expect.poll(() => read(drawer)).toBe('');
});

test('so it does in the table', async () => {
  const spool = await column('Spool');
  // Row 2 is the first weld, W-1, and row 3 the one after it.
  const cell = (row: number) => `[aria-rowindex="${row}"] > [aria-colindex="${spool}"]`;
  // Doesn't wait for the value to arrive, unlike its namesake above; where the order matters, the
  // test polls for it.
  const theirs = (text: string) =>
    lan.colleague('weldlog', `file.projects[0].welds[0].spool = '${text}'`, { rk, fields: ['spool'], user: 'Ece' });
  await app.click(cell(2));
  await app.type('S-1');
  await theirs('S-2');
  await expect.poll(() => app.js(`useWeldLog.getState().projects[0].welds[0].spool`)).toBe('S-2');
  await app.key('Enter');
  await expect.poll(() => read(question)).toContain('değişti. Spool, W-1 Sizinki: S-1 Onunki: S-2');
  // While the question is open, the cell keeps showing the draft and not the S-2 that is already
  // stored.
  expect(await read(cell(2))).toBe('S-1');
  await app.click(`${question} button`, 'Benimkini yaz');
  await expect.poll(async () => (await weld()).spool).toBe('S-1');

  await app.click(cell(2));
  await theirs('S-7');
  // A cell that was entered but not typed in takes over the colleague's value even while it has
  // the focus.
  await expect.poll(() => app.js('document.activeElement.value')).toBe('S-7');
  await app.type('S-1'); // replaces what has come, as it would have replaced what stood there
  await app.key('Enter');
  await expect.poll(async () => (await weld()).spool).toBe('S-1');

  await app.click(cell(2));
  await app.type('S-8');
  await lan.tell('lan:status', offline);
  // Moving on while offline leaves S-8 in its cell, and it is saved on reconnecting though the
  // focus is elsewhere.
  await app.key('ArrowDown');
  expect(await read(cell(2))).toBe('S-8');
  await lan.tell('lan:status', online);
  await expect.poll(async () => (await weld()).spool).toBe('S-8');

  await app.click(cell(2));
  await app.type('S-9');
  // The full wait for the banner is needed, as the tab clicked next moves down with the page.
  await cutOff();
  await app.click('[role=tab]', 'Kaynakçılar'); // takes the table away, and what waits in it
  await expect.poll(told).toContain('“S-9” kaydedilmedi');
  await lan.tell('lan:status', online);
  // Clicked by script, which doesn't depend on where the tab is while the banner goes away again.
  await app.js(
    `[...document.querySelectorAll('[role=tab]')].find((tab) => tab.innerText.startsWith('Weld Log')).click()`,
  );
  await app.click(cell(2));
  await app.type('S-10');
  // The plain status will do here, as nothing is clicked with the mouse until the connection is
  // back.
  await lan.tell('lan:status', offline);
  await app.js('useStore.getState().setView(1)'); // as a drawing does that is opened from outside
  await expect.poll(told).toContain('“S-10” kaydedilmedi');
  await lan.tell('lan:status', online);
  await app.js(`useStore.getState().setView('tools')`);

  await app.click(cell(2));
  await app.type('S-11');
  await theirs('S-12');
  await expect.poll(() => app.js(`useWeldLog.getState().projects[0].welds[0].spool`)).toBe('S-12');
  await lan.tell('lan:status', offline);
  await app.key('ArrowDown'); // nobody is asked before the answer can be stored
  // Another project in the same table doesn't cost the draft, unlike leaving the table. S-11
  // waits, and the question about S-12 is there when the project is shown again.
  await app.js(`useWeldLog.getState().setActive('tanks')`);
  await lan.tell('lan:status', online);
  await app.js(`useWeldLog.getState().setActive('p')`);
  await expect.poll(() => read(question)).toContain('Spool, W-1 Sizinki: S-11 Onunki: S-12');
  await app.click(`${question} button`, 'Benimkini yaz');
  await expect.poll(async () => (await weld()).spool).toBe('S-11');

  await app.click(cell(3));
  await lan.tell('lan:status', offline);
  await app.key('x', 'ArrowDown'); // what can't be written takes nothing away, now or later
  await lan.tell('lan:status', online);
  expect(await read(cell(2))).toBe('S-11');

  // A word is stored whole or not at all, whenever the connection goes or comes.
  await app.click(cell(2));
  // This word begins online, so its second character is still taken while offline, and 12 is
  // stored as a whole after reconnecting.
  await app.key('1');
  await lan.tell('lan:status', offline);
  await app.key('2', 'ArrowDown');
  await lan.tell('lan:status', online);
  await expect.poll(async () => (await weld()).spool).toBe('12');
  await app.click(cell(2));
  await lan.tell('lan:status', offline);
  // This one begins offline and is refused. The 4 typed after reconnecting belongs to the same
  // attempt, so it is not stored alone and the cell keeps 12.
  await app.key('3');
  await lan.tell('lan:status', online);
  await app.key('4', 'ArrowDown');
  expect(await read(cell(2))).toBe('12');

  await app.click(cell(2));
  await app.type('S-3');
  await lan.colleague('weldlog', 'file.projects[0].welds.shift()', { rk, fields: [], user: 'Ece', deleted: true });
  await expect.poll(() => read('tbody')).toContain('kayıt silindi');
  // The row of the deleted weld stays while the keyboard is in it, but takes no more typing: the
  // cell still holds S-3, not S-34. Moving on removes the row.
  await app.type('4');
  expect(await app.js('document.activeElement.value')).toBe('S-3');
  await app.key('ArrowDown');
  await expect.poll(() => read('tbody')).not.toContain('kayıt silindi');

  // The keyboard is only in the row: what is typed next must not reach the one after it.
  await lan.colleague('weldlog', 'file.projects[0].welds.shift()', {
    ...{ rk: rkWeld('p', 'x'), fields: [], user: 'Ece', deleted: true },
  });
  await expect.poll(() => read('tbody')).toContain('kayıt silindi');
  await app.type('4');
  // Only Y-1 is left on disk. Its empty spool shows that the 4 didn't slip into the row that moved
  // up.
  expect([await weld(), await app.js('useStore.getState().view')]).toMatchObject([{ id: 'y', spool: '' }, 'tools']);

  await lan.colleague('weldlog', 'file.projects.shift()', {
    rk: 'wl.project|p',
    fields: [],
    user: 'Ece',
    deleted: true,
  });
  await expect.poll(told).toBe('Ece, “Ünite 100” projesini sildi.');
});

test('one at a time works out a tank, until somebody takes over', async () => {
  await app.js(`useWeldLog.getState().setActive('tanks'); useWeldLog.getState().setView('map')`);
  await app.click('button', 'Kuşak menüsü');
  await app.click('[role=menuitem]', 'Kuşağı düzenle (Tankı düzenle → Gövde)');
  // The lock is taken for the tanks of the whole project; the key of a single tank would go on
  // with its tag, as in tanks/T-01.
  const key = 'tank.def|tanks';
  await expect.poll(() => lan.calls('lan:lock')).toEqual([['lan:lock', key, 'acquire']]);
  const at = new Date().toISOString();
  // The server now names Ece as the holder, which is how the page learns that it has lost the lock
  // it had acquired.
  await lan.tell('lan:locks', [{ rk: key, user: 'Ece', deviceId: 'd-2', since: at, until: at }]);
  await app.click(`${drawer} button`, 'Devral');
  await expect.poll(() => read(question)).toContain('Ece bu bölümü düzenliyor.');
  // Two buttons have the same label: the one in the drawer only asks, and this one sends the
  // takeover.
  await app.click(`${question} button`, 'Devral');
  await expect.poll(() => lan.calls('lan:lock')).toEqual([['lan:lock', key, 'takeover']]);
  await lan.tell('lan:status', offline);
  // Going offline gives the lock back, so it is not held by somebody who can't save.
  await expect.poll(() => lan.calls('lan:lock')).toEqual([['lan:lock', key, 'release']]);
});

test('who saves a tank second is told what others have changed in it', async () => {
  await app.js(`useWeldLog.getState().setActive('tanks'); useWeldLog.getState().setView('map')`);
  const tank = () => app.js(`useWeldLog.getState().projects.at(-1).tank`);
  await app.click('button', 'Kuşak menüsü');
  await app.click('[role=menuitem]', 'Kuşağı düzenle (Tankı düzenle → Gövde)');
  // Typed before the colleague's change arrives, so the draft starts from the old tank and both
  // have changed its tag.
  await fieldsIn(app, drawer).write('Tank etiketi', 'T-9');
  // The project holds this tank twice, as tank and as the first of tanks, so both copies are
  // changed alike.
  const change = `for (const tank of [file.projects[1].tank, file.projects[1].tanks[0]]) { tank.tag = 'T-8'; tank.capacity = 500; }`;
  await lan.colleague('weldlog', change, { rk: 'tank.def|tanks/T-01', fields: ['tag', 'capacity'], user: 'Ece' });
  await expect.poll(tank).toMatchObject({ tag: 'T-8' });
  await app.click(`${drawer} li:nth-child(3) button`);
  await app.click(`${drawer} button`, 'Tümüne Evet');
  await app.click(`${drawer} li:last-child button`);
  const save = () => app.click(`${drawer} button`, 'Kaydet');
  await save();
  await expect.poll(() => read(question)).toContain('Ece aynı yerleri değiştirdi: Tank ve yöntem.');
  await app.click(`${question} button`, 'Düzenlemeye devam et');
  // Going back to editing must not have written anything: the colleague's tag still stands.
  expect(await tank()).toMatchObject({ tag: 'T-8' });
  await save();
  await app.click(`${question} button`, 'Benimkini yaz');
  // The two edits are joined field by field: the tag is one's own T-9, while the capacity of 500,
  // which only Ece changed, survives.
  await expect.poll(tank).toMatchObject({ tag: 'T-9', capacity: 500 });
  expect(await read(drawer)).toBe('');
});

test('the connection goes, and what waited is sent or decided', async () => {
  const banner = 'section[aria-label="Yerel ağ"]';
  // Taken before the banner appears; the header has to return to exactly this height once the page
  // is online again.
  const before = await top();
  await cutOff();
  expect(await read(banner)).toContain('Sunucuya bağlı değil — salt okunur.');
  await app.click(`${banner} button`, 'Yeniden bağlan');
  await lan.tell('lan:status', { ...online, unsent: 3 });
  await app.click(`${banner} button`, 'Yeniden gönder');
  // Asks for the calls of all kinds, so it also shows that the two buttons sent nothing else, and
  // in this order.
  expect((await lan.calls()).map(([name]) => name)).toEqual(['lan:reconnect', 'lan:resend']);

  await lan.tell('lan:status', online);
  await expect.poll(top).toBe(before);
  const conflict = { id: 'c', kind: 'weldlog', rk, label: 'Kaynak W-1', conflictKind: 'fields', serverRev: 1 } as const;
  const fields = [{ path: ['wps'], mine: 'WPS-1', theirs: 'WPS-2' }];
  // The answer is set before the conflict is shown, so the attempt to decide it fails. The drawer
  // must then show the error and stay open until the server's list of conflicts is empty.
  await lan.answer('lan:resolve', { ok: false, error: 'Sunucuya bağlı değil.' });
  await lan.tell('lan:conflicts', [{ ...conflict, fields, mine: {}, server: {}, at: new Date().toISOString() }]);
  await expect.poll(() => read(drawer)).toContain('WPS WPS-1 WPS-2');
  await app.key('Enter'); // was meant for a cell
  await app.click(`${drawer} button`, 'Benimkini yaz');
  await expect.poll(() => read(drawer)).toContain('Sunucuya bağlı değil.');
  // Exactly one decision was sent, the one clicked: the Enter before it didn't decide anything.
  expect(await lan.calls('lan:resolve')).toEqual([['lan:resolve', 'c', 'mine']]);
  await lan.tell('lan:conflicts', []);
  await expect.poll(() => read(drawer)).toBe('');

  const error = 'Bu cihazın / kullanıcının erişimi yönetici tarafından kaldırıldı.';
  await lan.tell('lan:status', { ...online, state: 'login', readOnly: true, me: null, error });
  await expect.poll(() => read(drawer)).toContain(error);
});

test('the banner tells what needs the user most, or nothing', async () => {
  const banner = 'section[aria-label="Yerel ağ"]';
  const server = { running: false, error: 'Port dolu.', storeHelp: false, port: 1, clients: 0 } as ServerStatus;
  const away = { state: 'offline', readOnly: true } as const;
  const conflict = { id: 'c', label: '', conflictKind: 'fields', fields: [], at: '' } as unknown as SyncConflict;
  // This conflict stays for the whole test. It opens its own dialog, which is closed so that the
  // banner alone tells of it.
  await lan.tell('lan:conflicts', [conflict]);
  await expect.poll(() => app.js('useLan.getState().conflictOpen')).toBe(true);
  await app.key('Escape');
  const told: string[] = [];
  // Each patch is laid over the online status afresh, so nothing carries over from the one before.
  // Several set more than one trouble at once to show which wins: the first has a failed server, a
  // missing login, unsent edits and the conflict, and only the server is named.
  for (const patch of [
    { mode: 'server', server, state: 'login', unsent: 2, readOnly: true },
    { state: 'login', unsent: 2, readOnly: true },
    { joined: false, ...away },
    { unsent: 2, ...away },
    away,
    { state: 'reconnecting', readOnly: true },
    {},
    { demo: true, ...away },
    { mode: 'off' },
  ] satisfies Partial<LanStatus>[]) {
    await lan.tell('lan:status', { ...online, ...patch });
    // Two frames let the banner be drawn before it is read. Polling for a text would not do, as an
    // empty or unchanged one could still be that of the previous patch.
    await app.js(`new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))`);
    told.push(await app.js<string>(`document.querySelector('${banner} b')?.textContent ?? ''`));
  }
  // With the plain online status the conflict shows; when not joined, in the demo or with the LAN
  // off, even that is kept quiet.
  expect(told).toEqual([
    'Sunucu açılamadı.',
    'Giriş yapın.',
    '',
    '2 değişiklik gönderilemedi.',
    'Sunucuya bağlı değil — salt okunur.',
    'Sunucuya yeniden bağlanılıyor…',
    '1 kayıtta çakışma var.',
    '',
    '',
  ]);
});

/*
 * Runs the import of weld and welder lists in the full page, from the dropped file through mapping
 * and preview to the JSON that ends up on disk. Before a test, a temporary folder gets one project
 * with one known weld, and the application is started on it. The tests act through buttons, keys
 * and drops, then poll the dialog, the toast and the stored files, because saving runs on after
 * the press. `folder` and `app` are shared and replaced for each test, so the path helpers work
 * out their result when they are called. Cases covered are mapping, undo and redo, a restart, an
 * old Turkish encoding, withdrawn rights and the application's own exports.
 */
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { writeXlsx } from 'hucre/xlsx';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { startFullPage } from '../app/fullPage.ts';

/**
 * Filled anew before each test. `at` reads it at the call, so a path must not be built while the
 * module loads, when this is still empty.
 */
let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const at = (...names: string[]) => path.join(folder, ...names);
const press = (button: string) => app.click('button', button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
/** What the topmost dialog says. */
const dialog = () => app.js<string>(`[...document.querySelectorAll('[role=dialog]')].at(-1)?.innerText ?? ''`);
/** Brings the keyboard to a button as Tab does. */
async function focus(button: string) {
  // The name is matched as a part of the label, so a beginning such as `İçe aktar (2 yeni` is
  // enough, and the first match in the page wins. It is put between single quotes, so it must not
  // contain one itself.
  const find = `[...document.querySelectorAll('button')].find((one) => (one.ariaLabel ?? one.innerText).includes('${button}'))`;
  await expect.poll(() => app.js(`!!${find}`)).toBe(true);
  await app.js(`${find}.focus()`);
}

/**
 * Also called in the middle of the first test, after `app.end()`, to open the same folder again.
 * `app` is then the new instance, which is the one that `afterEach` ends.
 */
async function start() {
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools')`);
}
/**
 * Reads the disk and not the store, so a poll on it passes when a change has really been saved.
 */
const stored = async (file: string) => JSON.parse(await readFile(at('data/Veri', file), 'utf8'));
const welds = async (): Promise<WeldRecord[]> => (await stored('weldlog.json')).projects[0].welds;
/**
 * The setup writes no welders file. Until the first welder is saved, a failed read counts as an
 * empty list.
 */
const welders = async (): Promise<WelderRecord[]> =>
  (await stored('welders.json').catch(() => ({ welders: [] }))).welders;
/** Both are shown at once, whatever is saved later. */
const weldNos = async () => (await welds()).map(({ weldNo }) => weldNo);

/** The welders that the list names and nobody knows. */
const CREATE = '[role=radiogroup] > label:nth-child(2)';
/**
 * Line `L1` and number `W-1` are also what `customerList` writes for the number 1, so that row
 * updates this weld: diameter 4 becomes 6 and the note `eski` becomes `Ali`.
 */
const KNOWN = newWeld({ id: 'a', weldNo: 'W-1', line: 'L1', diameter: 4, note: 'eski' });

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-import-'));
  vi.stubEnv('TRIVANE_EXPORT_OUT', at('out'));
  await mkdir(at('out'));
  await mkdir(at('data/Veri'), { recursive: true });
  const project = newProject('Ünite 100', { id: 'p', mode: 'full', diameterUnit: 'in', welds: [KNOWN] });
  await writeFile(at('data/Veri/weldlog.json'), JSON.stringify({ version: 1, projects: [project], activeId: 'p' }));
  await start();
});
// The application is ended first, so that it doesn't write into a folder that is being removed.
// The retries are for files that the system still holds for a moment.
afterEach(async () => {
  await app.end();
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/** A list as customers send it: a title, a header over two rows, and a column that nobody is to see. */
async function customerList(name: string, numbers: readonly number[]): Promise<string> {
  // Three rows stand above the header, one of them empty. The header's upper row names groups:
  // `Kaynak` stands over number, date and stamp, `RT` over report and result. The importer has to
  // join both rows to know what a column means.
  const rows = [
    ...[['ABC Rafineri'], ['Rev. 2', null, new Date('2026-04-05T00:00Z')], []],
    ['İzometri No', 'Kaynak', null, null, 'RT', null, 'Boru', 'Formen', 'Gizli'],
    [null, 'No', 'Tarih', 'Damga', 'Rapor', 'Sonuç', 'Çap', null, null],
    ...numbers.map((no) => ['L1', `W-${no}`, new Date('2026-03-02T00:00Z'), 'K-2', `RT-${no}`, 'Kabul', 6, 'Ali', 'x']),
  ];
  // Nine columns, of which the last, `Gizli`, is hidden. The dialog is therefore expected to count
  // 8.
  const columns = Array.from({ length: 9 }, (_, column) => ({ hidden: column === 8 }));
  // The cover sheet comes first. No test picks a sheet, so the import has to find the one with the
  // data by itself.
  const sheets = [
    { name: 'Kapak', rows: [['Kapak']] },
    { name: 'Kaynaklar', rows, columns },
  ];
  await writeFile(at(name), await writeXlsx({ sheets }));
  return at(name);
}

/**
 * The result is in viewport coordinates, as the pointer needs them, and holds until the page
 * scrolls or changes its layout. `toJSON` makes plain data of the rectangle, which can leave the
 * page.
 */
async function middle(selector: string): Promise<[x: number, y: number]> {
  const { x, y, width, height } = await app.js<Record<'x' | 'y' | 'width' | 'height', number>>(
    `document.querySelector('${selector}').getBoundingClientRect().toJSON()`,
  );
  return [x + width / 2, y + height / 2];
}
/**
 * Matches the beginning of the label up to the colon, since what follows changes with the mapping,
 * as in `Spool: eşlenmedi`.
 */
const slot = (field: string) => `button[aria-label^="${field}:"]`;

test('a workbook is mapped by hand, brought in, taken back and brought in again; the next one needs no mapping', async () => {
  await press('İçe aktar');
  await app.drop('[data-drop-place]', await customerList('nisan.xlsx', [1, 2, 3]));
  await expect.poll(dialog).toContain('8 sütun · 3 veri satırı');
  await press('İleri');
  // Seven of the eight visible columns are recognized by their headers. `Formen` is left over, and
  // is the one mapped by hand below.
  await expect.poll(dialog).toContain('7 alan eşlendi');

  // "Formen" by drag, by click and from the list.
  const formen = 'section li:last-child > button';
  const [from, to] = [await middle(formen), await middle(slot('Spool'))];
  // The points between start and end make the pointer travel, as a hand does, instead of jumping
  // onto the target.
  await app.drag([from, [from[0] + 9, from[1] + 9], [to[0] - 9, to[1]], to]);
  await expect.poll(dialog).toContain('→ Spool');
  await app.click(formen);
  await expect.poll(dialog).toContain('“Formen” seçildi');
  // Escape has to give up the picked column and leave the dialog open, because the next click is
  // made in it.
  await app.key('Escape');
  await expect.poll(dialog).not.toContain('“Formen” seçildi');
  await app.click(formen);
  await app.click(slot('Malzeme'));
  await expect.poll(dialog).toContain('→ Malzeme');
  // The third way starts from the field. The option still tells that `Formen` belongs to
  // `Malzeme`, and choosing it moves the column to `Not`.
  await app.click('[aria-label="Not için sütun"]');
  await app.click('[data-open] [role=option]', 'Formen (→ Malzeme)');
  await expect.poll(dialog).toContain('→ Not');

  await press('İleri');
  await expect.poll(dialog).toContain('İçe aktar (2 yeni, 1 güncelleme)');
  await expect.poll(dialog).toMatch(/Çap\s+4 → 6[\s\S]*Not\s+eski → Ali/);
  await app.click(CREATE);
  await press('İçe aktar (2 yeni, 1 güncelleme)');
  const done =
    'İçe aktarıldı: 2 yeni, 1 güncellenen. 1 yeni kaynakçı oluşturuldu. Önceki durum yedeklendi. Geri almak için Ctrl+Z.';
  await expect.poll(told).toBe(done);
  expect(await dialog()).toBe('');
  await expect.poll(weldNos).toEqual(['W-1', 'W-2', 'W-3']);
  // All three rows carry the stamp `K-2`, so one welder is created and not three.
  await expect.poll(welders).toMatchObject([{ stamp: 'K-2', cardNo: expect.stringMatching(/^KK-/) }]);

  // One undo must take back the whole import: the two new welds, the changed values of `W-1` and
  // the created welder. One redo brings them back together.
  await app.key('Control+z');
  await expect.poll(welds).toEqual([KNOWN]);
  await expect.poll(welders).toEqual([]);
  await app.key('Control+y');
  await expect.poll(weldNos).toEqual(['W-1', 'W-2', 'W-3']);
  await expect.poll(welders).toHaveLength(1);
  await app.end();

  await start();
  expect((await welds())[0]).toMatchObject({ diameter: 6, note: 'Ali', ndt: [{ method: 'RT', reportNo: 'RT-1' }] });
  await press('İçe aktar');
  // `W-3` is the same as what was brought in before and `W-4` is new, hence 1 new and 0 updates.
  // `Formen` is not mapped by hand here: the mapping of the first file is applied again, even
  // after the restart.
  await app.drop('[data-drop-place]', await customerList('mayis.xlsx', [3, 4]));
  await press('İleri');
  await expect.poll(dialog).toContain('Önceki eşleştirme uygulandı');
  await press('İleri');
  await expect.poll(dialog).toContain('İçe aktar (1 yeni, 0 güncelleme)');
});

test('an old Turkish list comes in by the keyboard alone', async () => {
  // Replaces the Turkish letters of the list by the characters whose codes are their Windows-1254
  // bytes. After that one character stands for one byte, which `charCodeAt` relies on below. A
  // further Turkish letter in the list needs an entry here and in the pattern.
  const old = { İ: '\xdd', ı: '\xfd', ş: '\xfe', ç: '\xe7', Ç: '\xc7' };
  // The second row leaves its line empty, and is expected to take `L1` from the row above. Both
  // dates could be read either way round; 03/04/2026 has to become 3 April.
  const list = 'İzometri;Kaynak;Tarih;Çap;Açıklama\r\nL1;1;03/04/2026;6;Işık\r\n;2;05/04/2026;8;\r\n';
  const text = list.replace(/[İışçÇ]/g, (letter) => old[letter as keyof typeof old]);
  // A test can't operate the system's file dialog. The replaced `click` sets the files and sends
  // `change` itself, so the page's own handler runs as after a real choice.
  await app.js(`HTMLInputElement.prototype.click = function () { // the system's dialog
    const chosen = new DataTransfer();
    chosen.items.add(new File([Uint8Array.from(${JSON.stringify(text)}, (sign) => sign.charCodeAt(0))], 'eski.csv'));
    this.files = chosen.files;
    this.dispatchEvent(new Event('change'));
  }`);
  await focus('İçe aktar');
  await app.key('Enter');
  const focused = () => app.js('document.activeElement.ariaLabel ?? document.activeElement.innerText');
  await expect.poll(focused).toBe('Dosya seç…');
  await app.key('Enter');
  await expect.poll(dialog).toMatch(/Karakter kodlaması\s+Windows-1254/);
  await focus('İleri');
  await app.key('Enter');
  await expect.poll(dialog).toContain('03/04/2026 → 03.04.2026');

  // A column is picked, and given to a field that has another one.
  await focus('Açıklama');
  await app.key('Enter');
  await focus('Spool:');
  await app.key('Enter');
  await expect.poll(dialog).toContain('→ Spool');
  // Delete empties the field and leaves the keyboard on it, so that someone without a mouse
  // doesn't lose their place.
  await app.key('Delete');
  await expect.poll(dialog).not.toContain('→ Spool');
  expect(await focused()).toContain('Spool: eşlenmedi');
  await focus('Not için sütun');
  await app.key('Enter');
  await app.marked();
  // End goes to the last option, which is `Açıklama`, the last column of the list.
  await app.key('End', 'Enter');
  await expect.poll(dialog).toContain('→ Not');

  await focus('İleri');
  await app.key('Enter');
  await expect.poll(focused).toBe('Hat / çizim no + kaynak no');
  await focus('İçe aktar (2 yeni');
  await app.key('Enter');
  // The known weld stays as it was, since `1` is another number than `W-1`. An empty cell gives an
  // empty note.
  await expect
    .poll(welds)
    .toMatchObject([
      KNOWN,
      { weldNo: '1', line: 'L1', date: '2026-04-03', diameter: 6, note: 'Işık' },
      { weldNo: '2', line: 'L1', date: '2026-04-05', diameter: 8, note: '' },
    ]);
});

test('while it works nothing reaches the page behind it, and what a role may not do is not done', async () => {
  // Puts the page into the state of a joined client with the given rights for the weld log.
  // Welders may be added throughout, so a refusal comes from the weld log.
  const role = (...weldlog: string[]) => {
    const me = { roleName: 'Saha', perms: { weldlog, welders: ['add'] } };
    return app.js(`useLan.setState({ status: ${JSON.stringify({ mode: 'client', joined: true, me })} })`);
  };
  // Holds back the backup request until `goOn()` is called, and passes other requests on. That
  // `goOn` exists is also the sign that the import has got as far as its backup.
  await app.js(`{
    const { request } = bridge;
    bridge.request = async (channel, ...rest) => {
      if (channel === 'data:backupNow') await new Promise((resolve) => (globalThis.goOn = resolve));
      return request(channel, ...rest);
    };
  }`);
  await role('view', 'add', 'edit');
  await press('İçe aktar');
  await app.drop('[data-drop-place]', await customerList('nisan.xlsx', [1, 2]));
  for (const step of ['8 sütun', 'alan eşlendi']) {
    await expect.poll(dialog).toContain(step);
    await press('İleri');
  }
  await app.click(CREATE);
  await press('İçe aktar (1 yeni, 1 güncelleme)');
  await expect.poll(() => app.js('!!globalThis.goOn')).toBe(true);
  await writeFile(at('eski.velkor'), '{}');
  // While the import waits, neither closing, undo, a typed key nor a dropped file may have an
  // effect. The dialog must still say that it is working, and no toast may appear.
  await app.key('Escape', 'Control+z', '1');
  await app.drop('[role=dialog] header', at('eski.velkor'));
  expect([await dialog(), await told()]).toEqual([expect.stringContaining('Aktarılıyor…'), undefined]);
  // The right to edit is taken away while the import waits. The rights must be looked at again
  // after the backup: nothing is stored, and the dialog returns to its button for another attempt.
  await role('view', 'add');
  await app.js('goOn()');
  await expect.poll(told).toBe('Rolünüzde (Saha) Weld Log için düzenleme yetkisi yok.');
  await expect.poll(dialog).toContain('İçe aktar (1 yeni, 1 güncelleme)');
  expect([await weldNos(), await welders()]).toEqual([['W-1'], []]);

  await role('view', 'add', 'edit');
  // `goOn` is cleared because the one left from the first attempt would end the next poll before
  // the second backup is asked for.
  await app.js(
    `useLan.setState(({ status }) => ({ status: { ...status, active: true } })); globalThis.goOn = undefined`,
  );
  await press('İçe aktar (1 yeni, 1 güncelleme)');
  await expect.poll(() => app.js('!!globalThis.goOn')).toBe(true);
  await app.js('goOn()');
  await expect.poll(told).toContain('İçe aktarıldı: 1 yeni, 1 güncellenen.');
  expect(await told()).not.toContain('yedeklendi'); // the server's records have their backups there
});

test('what the application has written itself brings nothing new', async () => {
  /** Opens the import, up to what the file will do. */
  async function preview(file: string) {
    await app.drop('[data-drop-place]', file);
    await expect.poll(dialog).toContain('veri satırı');
    await press('İleri');
    await expect.poll(dialog).toContain('alan eşlendi');
    await press('İleri');
  }
  /** The file that a button saves. */
  async function saved(button: string) {
    const before = await readdir(at('out'));
    // Clears the last message. Otherwise the `kaydedildi` of the export before would pass for this
    // one, and the folder would be read too early.
    await app.js('useStore.setState({ toast: null })');
    await press(button);
    await expect.poll(told).toContain('kaydedildi');
    // The saved file is known by being absent from the listing made before, so its name needn't be
    // known here.
    const file = (await readdir(at('out'))).find((one) => !before.includes(one));
    return at('out', file ?? '');
  }
  await press('İçe aktar');
  await preview(await customerList('nisan.xlsx', [1, 2, 3]));
  await app.click(CREATE);
  await press('İçe aktar (2 yeni, 1 güncelleme)');
  await expect.poll(weldNos).toHaveLength(3);
  // Both formats must survive the round trip: the three welds are read back as three unchanged
  // ones, with nothing left to bring in.
  for (const output of ['Excel', 'CSV']) {
    const file = await saved(output);
    await press('İçe aktar');
    await preview(file);
    await expect.poll(dialog).toMatch(/3\s+Değişmeyen[\s\S]+Aktarılacak değişiklik yok/);
    await app.key('Escape');
  }
  await app.click('[role=tab]', 'Kaynakçılar');
  const register = await saved("Excel'e aktar");
  await press("Excel'den al");
  await preview(register);
  await expect.poll(dialog).toMatch(/1\s+Değişmeyen[\s\S]+Aktarılacak değişiklik yok/);
});

import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { sheetGrids } from '#ui/workbook/sheetGrid.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

const out = await mkdtemp(path.join(tmpdir(), 'trivane-out-'));
process.env.TRIVANE_EXPORT_OUT = out;
const app = await startFullPage();
afterAll(async () => {
  await app.end();
  await rm(out, { recursive: true });
});

const tab = (name: string) => app.click('[role=tab] > span', name);
const press = (button: string) => app.click('[role=tabpanel] button', button);
const { shown, write } = fieldsIn(app, '[role=tabpanel]');
const text = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
const tiles = () => text('[role=tabpanel] dl');
const objects = () => app.js<number>('useStore.getState().doc.objects.length');

async function open(page: string) {
  await app.js(`useStore.getState().setView('tools')`);
  await tab(page);
}

test('a heat input changes with every key, and its keys never reach the drawing', async () => {
  await app.js(`useStore.getState().exec('', (draft) => {
    draft.objects = ${JSON.stringify(makeJoint('singleV', { x: 0, y: 0 }).objects)}; })`);
  const drawn = await objects();
  await open('Saha araçları');
  await expect.poll(tiles).toContain('Isı girdisi Q 1,014 kJ/mm k = 0,8');
  await write('Akım I', '200,5');
  await expect.poll(tiles).toContain('0,924 kJ/mm');
  await app.key('Control+z');
  await expect.poll(() => shown('Akım I')).toBe('220');
  await app.click('[role=radio]', 'ASME / AWS');
  await app.key('Control+z');
  await expect.poll(tiles).toContain('Isı girdisi Q 1,267 kJ/mm k = 1');
  expect(await objects()).toBe(drawn);

  // What an older version or another hand has stored locks no tool.
  await app.js(`localStorage.setItem('vnl.tools.carbon', '{"comp":null}')`);
  await tab('Karbon eşdeğeri');
  await expect.poll(tiles).toContain('CEV 0,413');

  // Without its manganese a steel would seem easy to weld.
  await write('Mn', '1,4?');
  await expect.poll(tiles).toBe('');
  await write('Mn', '1,4 %'); // the unit that the box shows already
  await expect.poll(tiles).toContain('CEV 0,413');
});

test('joints add up to a project: typed and from the drawing, kept, and saved as a workbook', async () => {
  await open('Sarf malzeme');
  await expect.poll(tiles).toContain('Tüketilecek dolgu 10,52 kg');
  await press('Listeye ekle');
  await press('Açık çizimden al');
  await expect.poll(() => shown('Çizimden ağız alanı')).toBe('57');
  await app.click('[aria-label="Satır adı"]');
  await app.type('Çizim');
  await app.key('Enter');
  const list = () => text('[aria-label^="Kaynak listesi"] tfoot');
  await expect.poll(list).toMatch(/^Toplam 21,15 15,2 17,97/);

  await app.js(`useStore.getState().exec('', (draft) => { draft.settings.units = 'in'; })`);
  await expect.poll(() => shown('Çizimden ağız alanı')).toBe('0,0884');
  await app.reload();
  await app.js(`setLanguage('en')`);
  await open('Consumables');
  await app.click('button', 'Export to Excel');
  const file = () => readFile(path.join(out, 'consumables.xlsx')).catch(() => undefined);
  await expect.poll(file).toBeDefined();
  const [sheet] = await sheetGrids((await file()) ?? new Uint8Array());
  expect(sheet?.grid.slice(4).map(([name, , , area]) => [name, area])).toEqual([
    ['V 12 mm — NPS 6 ×20', 107.1],
    ['Çizim', 75.9],
    ['Total', null],
  ]);

  // Named by what it is made of, not by a thickness that it doesn't have.
  await press('Defaults');
  await app.click('[role=combobox]', 'V — Single V');
  await app.click('[role=option]', 'Fillet weld');
  await press('Add to list');
  await expect.poll(() => text('[aria-label^="Weld list"] tbody')).toContain('fillet 0.2362 in — NPS 6 ×20');

  // The keyboard goes on where a row was, and a key that is held down deletes one row only.
  const rows = () => app.js<number>(`document.querySelectorAll('[aria-label^="Weld list"] tbody tr').length`);
  const focused = () => app.js<string>('document.activeElement.ariaLabel ?? document.activeElement.textContent');
  const enter = { key: 'Enter', text: '\r', windowsVirtualKeyCode: 13 };
  await app.key('Tab');
  await app.js(`document.querySelector('[aria-label^="Weld list"] tbody button').focus()`);
  const button = await focused();
  await app.window.page('Input.dispatchKeyEvent', { type: 'keyDown', ...enter });
  await expect.poll(rows).toBe(2);
  await app.window.page('Input.dispatchKeyEvent', { type: 'keyDown', autoRepeat: true, ...enter });
  await app.window.page('Input.dispatchKeyEvent', { type: 'keyUp', ...enter });
  expect([await rows(), await focused()]).toEqual([2, button]);
  await app.key('Enter', 'Enter');
  await expect.poll(focused).toBe('Export to Excel');
});

test('what was measured is judged at each key, also under another code', async () => {
  await app.js(`setLanguage('tr')`);
  await open('Saha araçları');
  const verdict = () => text('[role=tabpanel] output');
  await tab('ISO 5817 hızlı bakış');
  await write('Ölçülen h / d', '0,6');
  await expect.poll(verdict).toBe('RET · Seviye C: ≤ 0,5 mm (0,1·t, maks 0,5)');
  await app.click('[role=radio]', 'Seviye D');
  await expect.poll(verdict).toBe('KABUL · Seviye D: ≤ 1 mm (0,2·t, maks 1)');

  await tab('Kabul kriterleri — ASME/API');
  await write('Kalınlık t / Tw', '13,5');
  await write('Ölçülen değer', '0');
  await expect.poll(verdict).toBe('KABUL · [A] İzin verilmez');
  await write('Ölçülen değer', '-9'); // a slip of the pen passes nothing
  await expect.poll(verdict).toBe('');
  await write('Ölçülen değer', '0');
  await app.click('[role=combobox]', 'ASME B31.3 — proses borulama');
  await app.click('[role=option]', 'API 650 — atmosferik depolama tankı');
  await expect.poll(() => text('[role=tabpanel] tbody')).toContain('≤ 3 mm (8.5.2 d))');
  await expect.poll(verdict).toBe('KABUL · İzin verilmez — kaynakta ve bitişiğinde');

  // A point is a decimal sign also where the screen writes thousands with one: nobody may take 6.01 for 6010.
  await write('Ölçülen değer', '6.010');
  await app.key('Tab');
  await expect.poll(() => shown('Ölçülen değer')).toBe('6,010');
  expect(await app.js('useStore.getState().toast?.text')).toContain('6.010 ondalık sayı olarak okundu: 6,010.');
});

test('a press on a schedule takes it; a step of the sample waits for the one before', async () => {
  await tab('Boru tablosu');
  await expect.poll(tiles).toContain('Dış çap OD 168,3 mm 6,625 in');
  await app.click('[role=tabpanel] tbody th', '80');
  await expect.poll(tiles).toContain('Et kalınlığı 10,97 mm 0,432 in · −%12,5 → 9,6 mm');

  await tab('NDT örnekleme');
  const isOff = (label: string) =>
    app.js(`[...document.querySelectorAll('label')].find((one) => one.textContent === '${label}').control.disabled`);
  await expect.poll(() => isOff('(a) adımında ret')).toBe(true);
  await write('İlk örnekte ret', '1');
  await expect.poll(() => isOff('(a) adımında ret')).toBe(false);
  expect(await isOff('(c) adımında ret')).toBe(true);
});

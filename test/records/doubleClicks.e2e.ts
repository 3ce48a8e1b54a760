// Somebody who double-clicks everything gets what a single click gives.
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startFullPage } from '../app/fullPage.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
beforeAll(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-double-'));
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js('loadAhead()');
});
afterAll(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

const press = (button: string) => app.click('button', button, 2);
const shows = (expression: string) => expect.poll(() => app.js(expression));
const focused = 'document.activeElement.ariaLabel ?? document.activeElement.labels?.[0]?.textContent';
const dialogs = `document.querySelectorAll('[role=dialog]').length`;
const projects = 'useWeldLog.getState().projects';
const nos = `${projects}[0].welds.map(({ weldNo }) => weldNo).join(' ')`;

test('what has opened stays open', async () => {
  for (const button of ['Çizim ayarları', 'Kısayollar (?)']) {
    await press(button);
    await shows(dialogs).toBe(1);
    await app.key('Escape');
    await shows(dialogs).toBe(0);
  }
});

test('the keyboard is where the first click has led it, and one row is chosen, not the next one too', async () => {
  await press('6 Araçlar');
  await press('Proje oluştur');
  await app.key(...'Kazan');
  await app.click('form [role=radio]', 'Borulama', 2);
  await press('Oluştur');
  await press('Kaynak ekle');
  await shows(focused).toBe('Weld Log');
  for (let left = 3; left > 0; left--) await app.click('button', 'Kaynak');
  await shows(`${projects}[0].name + ' ' + ${nos}`).toBe('Kazan W-001 W-002 W-003 W-004');
  await app.click('[role=grid] [aria-label="W-003"]', undefined, 2); // a bar comes above the table
  await press('Sil');
  await app.click('[role=alertdialog] button', 'Sil', 2);
  await shows(nos).toBe('W-001 W-002 W-004');
  await app.click('[role=combobox][aria-label=Durum]', undefined, 2);
  await app.click('[data-open] [role=option]', 'Kabul', 2);
  await shows(`JSON.stringify(useWeldLog.getState().filter)`).toBe('{"status":["accepted"]}');
  await press('Filtreyi temizle (0/3)');
});

test('a list is not brought in before its preview was seen', async () => {
  const file = path.join(folder, 'liste.csv');
  await writeFile(file, 'Kaynak No;Hat No\nW-9;L1');
  const step = `document.querySelector('[role=dialog] [aria-current=step]')?.textContent`;
  await press('İçe aktar');
  await app.drop('[data-drop-place]', file);
  await shows(step).toBe('2Tablo');
  await press('İleri');
  await shows(step).toBe('3Eşleştir');
  await press('İleri');
  await shows(step).toBe('4Önizle ve aktar');
  await press('Geri');
  await shows(step).toBe('3Eşleştir');
  await app.key('Escape');
  await shows(nos).toBe('W-001 W-002 W-004');
});

test('one new record, not two', async () => {
  await press('Kaynakçılar');
  await press('Kaynakçı ekle');
  await app.key(...'K-1', 'Tab');
  await shows('useWelders.getState().welders.map(({ stamp }) => stamp).join()').toBe('K-1');
});

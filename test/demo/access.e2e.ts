// Every page, panel and dialog of the example, in both languages: whoever can't see or point must find the way too.
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';
import { seriousFaults } from '../app/audit.ts';
import { startFullPage } from '../app/fullPage.ts';
import { until } from '../app/until.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
let greeting: string[];
beforeAll(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-access-'));
  app = await startFullPage(folder, undefined, true);
  await app.resize(1440, 900);
  greeting = await seriousFaults(app.js);
  await app.click('button', 'Deneme veri setiyle keşfet');
  await loaded(true);
});
afterAll(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/** Waits for the page that comes as the example begins or ends. */
async function loaded(isDemo: boolean): Promise<void> {
  const isThere = `globalThis.loadAhead && document.querySelector('main') && !!document.querySelector('[aria-label="Demo modu"]')`;
  await until(async () => (await app.js(isThere).catch(() => undefined)) === isDemo);
  await app.js('loadAhead()');
}

const press = (button: string) => () => app.click('button', button);
const store = (call: string) => () => app.js<void>(`void useStore.getState().${call}`);
const weldLog = (call: string) => () => app.js<void>(`void useWeldLog.getState().${call}`);
const tab = (name: string) => async () => {
  await store(`setView('tools')`)();
  await app.click('[role=tab] > span', name);
};

const DIALOG = '[role=dialog], [role=alertdialog]';
const LIST = '[data-open] [role=listbox]';
type Step = [name: string, open: () => Promise<unknown>, sign?: string];

const SIZES = { en: [1024, 600], tr: [1440, 900] } as const;

/** Opens one after the other. What has a sign is waited for, and then all that lies above the page is closed. */
async function findings(steps: readonly Step[]): Promise<Record<string, string[]>> {
  const found: Record<string, string[]> = {};
  const count = (selector: string) => app.js<number>(`document.querySelectorAll('${selector}').length`);
  for (const [name, open, sign] of steps) {
    await open();
    if (sign) await expect.poll(() => count(sign), { message: name }).toBeGreaterThan(0);
    for (const language of ['en', 'tr'] as const) {
      await app.js(`setLanguage('${language}')`);
      const [width, height] = SIZES[language]; // other parts scroll in a small window
      await app.resize(width, height);
      await expect.poll(() => app.js('document.documentElement.lang')).toBe(language);
      const faults = await seriousFaults(app.js, language === 'tr');
      if (faults.length > 0) found[`${name} (${language})`] = faults;
    }
    for (let left = sign ? await count(sign) : 0; sign && left > 0; left = await count(sign)) {
      await app.key('Escape');
      await expect.poll(() => count(sign), { message: name }).toBeLessThan(left);
    }
  }
  return found;
}

test('the drawing with its panels and dialogs, and the library', async () => {
  const select = (type: string) => () =>
    app.js(
      `{ const { doc, select } = useStore.getState(); select([doc.objects.find((one) => one.type === '${type}').id]); }`,
    );
  const found = await findings([
    ['bevel', store('setView(1)')],
    ['favourites', store(`setFlyout('favorites')`)],
    ['welds', store(`setFlyout('welds')`)],
    ['passes', store('setView(2)')],
    ...['plate', 'pass', 'dimension', 'weld', 'text'].map((type): Step => [type, select(type)]),
    ['automatic passes', store(`setTool('autopass')`)],
    ['in 3D', store(`setView('3d')`)],
    ['overview', store(`setView('overview')`)],
    ['settings', store('setSettingsOpen(true)'), DIALOG],
    ['keys', store('setShortcutsOpen(true)'), DIALOG],
    ['export', store('setExportOpen(true)'), DIALOG],
    ['notifications', () => app.click('button[aria-label^=Bildirimler]'), DIALOG],
    ['chat', () => app.click('button[aria-label^="Sohbeti aç"]')],
    ['without chat', () => app.click('button[aria-label^="Sohbeti k"]')],
    ['library', store('setLibraryOpen(true)')],
    ['comments', () => app.click('[role=dialog] button[aria-label^="Yorumlar (3"]'), DIALOG],
    ['library setup', store('setLibrarySetupOpen(true)'), DIALOG],
  ]);
  expect(found).toEqual({});
});

test('procedures and field tests', async () => {
  const found = await findings([
    ['WPS', store(`setView('wps')`)],
    ['field test', store(`setView('field')`)],
    ['a list that may stay empty', () => app.click('[role=combobox][aria-label^="Polarite"]'), LIST],
    ['its link', press('Bağlantıyı değiştir…'), DIALOG],
  ]);
  expect(found).toEqual({});
});

test('the weld log and its dialogs', async () => {
  const found = await findings([
    ['weld log', tab('Weld Log')],
    ['filter', () => app.click('[role=combobox][aria-label=Hat]'), LIST],
    ['columns', press('Sütunlar'), DIALOG],
    ['weld', weldLog(`setFocusWeld(useWeldLog.getState().projects[0].welds[11].id)`), DIALOG],
    ['chosen welds', () => app.click('[role=checkbox][aria-label="Tümünü seç"]')],
    ['approval', press('Seçilenleri onayla'), DIALOG],
    ['new project', press('Yeni proje')],
    ['none', press('Vazgeç')],
  ]);
  expect(found).toEqual({});
});

test('the import of a list, step by step', async () => {
  const file = path.join(folder, 'liste.csv');
  await writeFile(file, 'Kaynak No;Hat No;Tarih;Kaynakçı\nW-1;L1;05.03.2026;K-99\nW-2;L1;x;K-01');
  const shows = (text: string) =>
    until(() => app.js(`document.querySelector('[role=dialog]').innerText.includes('${text}')`));
  await tab('Weld Log')();
  const found = await findings([
    ['file', press('İçe aktar')],
    ['table', () => app.drop('[data-drop-place]', file).then(() => shows('2 veri satırı'))],
    ['fields', () => app.click('button', 'İleri').then(() => shows('4 alan eşlendi'))],
    ['preview', () => app.click('button', 'İleri').then(() => shows('2 yeni')), DIALOG],
  ]);
  expect(found).toEqual({});
});

test('requests and the settings of a project', async () => {
  await tab('Weld Log')();
  const found = await findings([
    ['requests', weldLog(`setView('requests')`)],
    ['welds for a request', press('Weld log’dan kaynak ekle'), DIALOG],
    ['summary of the day', press('Saha özeti…'), DIALOG],
    ['reports', press('Raporu birden çok kayda bağla'), DIALOG],
    ['project settings', weldLog(`setView('settings')`)],
  ]);
  expect(found).toEqual({});
});

test('the map of a tank, and its dialogs', async () => {
  await tab('Weld Log')();
  await weldLog(`setActive('demo-p-tank')`)();
  const dialogs = ['Yazdır', 'Manhol / nozul', 'Yama / insert', 'Varsayılanlar'];
  const found = await findings([
    ['map', weldLog(`setView('map')`)],
    ...dialogs.map((name): Step => [name, press(name), DIALOG]),
    ['rules', press('NDT kuralları')],
  ]);
  expect(found).toEqual({});
});

test('the definition of a tank, step by step', async () => {
  await tab('Weld Log')();
  await weldLog(`setView('map')`)();
  const titles = ['Gövde ve plakalar', 'Kapama (make-up) plakaları', 'Taban', 'Numaralandırma ve kodlar', 'Özet'];
  const next = (title: string) => async () => {
    await app.click('button', 'İleri');
    await expect.poll(() => app.js('document.activeElement.textContent')).toBe(title);
  };
  const found = await findings([
    ['Genel', press('Tankı düzenle')],
    ...titles.map((title): Step => [title, next(title)]),
    ['closed', () => app.key('Escape')],
  ]);
  expect(found).toEqual({});
});

test('the other views of a tank', async () => {
  await tab('Weld Log')();
  await weldLog(`setView('map')`)();
  const views = ['Pano', 'RT film listesi', '3B', 'Harita', 'Tam ekran', 'Çık'];
  expect(await findings(views.map((name): Step => [name, press(name)]))).toEqual({});
});

test('welders and inspections', async () => {
  const found = await findings([
    ['welders', tab('Kaynakçılar')],
    ['welder', () => app.click('main table tbody tr')],
    ...['Yetkinlik matrisi', 'Uygun kaynakçı bul', 'Kaynakçı ekle'].map((name): Step => [name, press(name)]),
    ['inspections', tab('Malzeme muayene')],
    ['inspection', () => app.click('main table tbody tr')],
    ['checks', () => app.click('[role=tab]', 'Kontroller')],
    ['result', () => app.click('[role=tab]', 'Sonuç ve ekler')],
    ['NCRs', () => app.click('main button', 'NCR2')],
    ['standards', press('Standartlar')],
  ]);
  expect(found).toEqual({});
});

test('tools and data', async () => {
  const found = await findings([
    ['consumables', tab('Sarf malzeme')],
    ['tools', tab('Saha araçları')],
    ...['Ön tav', 'Karbon eşdeğeri', 'Sertlik dönüştürme', 'Birim dönüştürücü', 'Boru tablosu', 'Test basıncı'].map(
      (name): Step => [name, press(name)],
    ),
    ...['ISO 5817 hızlı bakış', 'Kabul kriterleri — ASME/API', 'NDT örnekleme'].map(
      (name): Step => [name, press(name)],
    ),
    ['data', tab('Veri ve yedek')],
  ]);
  expect(found).toEqual({});
});

test('the greeting, and what is there before the first record', async () => {
  await app.click('button', 'Demoyu bitir');
  await app.click('button', 'Demoyu bitir ve verileri sil');
  await loaded(false);
  const tabs = ['Weld Log', 'Kaynakçılar', 'Malzeme muayene', 'Sarf malzeme', 'Veri ve yedek', 'Ağ (yerel sunucu)'];
  const found = await findings([
    ['field tests', store(`setView('field')`)],
    ...tabs.map((name): Step => [name, tab(name)]),
    ['connected', () => app.js(`useLan.setState({ status: ${JSON.stringify(testStatus({ unsent: 2 }))} })`)],
  ]);
  expect({ greeting, ...found }).toEqual({ greeting: [] });
});

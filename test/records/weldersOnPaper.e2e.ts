import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import { readXlsx } from 'hucre/xlsx';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { dayStamp } from '#model/days.ts';
import { emptyQualification } from '#model/qualification/certificate.ts';
import { emptyWelder } from '#model/qualification/welder.ts';
import { startFullPage } from '../app/fullPage.ts';

const TODAY = dayStamp();
const ATTACHED = 'welders/1/belge.pdf';
/** Eleven, K-01 with a document. */
const WELDERS = Array.from({ length: 11 }, (_, place) => {
  const stamp = `K-${String(place + 1).padStart(2, '0')}`;
  const attachment = place === 0 ? { ref: ATTACHED, name: 'belge.pdf', size: 1, addedAt: TODAY } : undefined;
  const process = place === 1 ? '141' : '135';
  const certificate = { certNo: `S-${place + 1}`, testDate: TODAY, process, position: 'PF', deposit: 10, attachment };
  return emptyWelder({ id: stamp, stamp, qualifications: [emptyQualification(certificate)] });
});

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const at = (...names: string[]) => path.join(folder, ...names);
const press = (button: string) => app.click('button', button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
/** What was written, and what of it lies in the archive. The archive takes its copies of certificates in its own time. */
const files = async () =>
  (await listFiles(folder))
    .filter((file) => /^(out|data\/Kaynakçılar)\/(?!.*Sertifikalar).*\.(pdf|xlsx)$/.test(file))
    .map((file) => file.replace(TODAY, 'DAY').replace('data/Kaynakçılar', 'archive'))
    .sort();

async function openWelders() {
  await app.js(`useStore.getState().setView('tools')`);
  await app.click('[role=tab]', 'Kaynakçılar');
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-paper-'));
  for (const variable of ['TRIVANE_PDF_OUT', 'TRIVANE_EXPORT_OUT', 'TRIVANE_ZIP_OUT']) vi.stubEnv(variable, at('out'));
  await mkdir(at('out'));
  await mkdir(path.dirname(at('data/Veri/ekler', ATTACHED)), { recursive: true });
  await writeFile(at('data/Veri/ekler', ATTACHED), 'x');
  await writeFile(at('data/Veri/welders.json'), JSON.stringify({ version: 1, welders: WELDERS }));
  app = await startFullPage(folder);
  await app.resize(1440, 900);
});
afterEach(async () => {
  await app.end();
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/**
 * What tells of each page that is being printed: by stamp how far the card is from both edges of the paper, and its
 * size, in mm.
 */
const PRINTED = `() => {
  const mm = (px) => Math.round((px * 254) / 96) / 10;
  return Array.from(document.querySelectorAll('body > [aria-hidden] > section'), (page) => {
    const { left, right } = page.getBoundingClientRect();
    const cards = Array.from(page.firstElementChild.children, (slot) => slot.firstElementChild).filter(Boolean);
    return Object.fromEntries(cards.map((card) => {
      const box = card.getBoundingClientRect();
      const stamp = /K-\\d\\d/.exec(card.textContent)[0];
      return [stamp, [mm(box.left - left), mm(right - box.right), mm(box.width), mm(box.height)]];
    }));
  });
}`;

test('cards have their true size, and each back lies behind its front', async () => {
  await openWelders();
  await app.js(`globalThis.save = api.printPdf;
    api.printPdf = (sheet) => { globalThis.printed = (${PRINTED})(); api.printPdf = save; return save(sheet); }; 0`);
  await press('Kartları yazdır');
  await expect.poll(told).toBe('PDF kaydedildi.');
  const pages = await app.js<Record<string, number[]>[]>('printed');
  expect(pages.map((page) => Object.keys(page).length)).toEqual([10, 10, 1, 1]);
  for (const place of [0, 2])
    for (const [stamp, [left, right, ...size]] of Object.entries(pages[place] ?? {})) {
      expect(size).toEqual([85.6, 54]);
      expect(pages[place + 1]?.[stamp]?.slice(0, 2)).toEqual([right, left]); // the sheet is turned on its long edge
    }
  const pdf = await readFile(at('out', `Kaynakci-kartlari-${TODAY}.pdf`), 'latin1');
  expect(pdf.match(/\/MediaBox/g)).toHaveLength(4);

  await app.click('th', 'K-02');
  await press('Kart yazdır');
  await expect.poll(files).toContain('archive/K-02/Kart/Kart DAY.pdf');
  await press('Sertifika özeti (PDF)');
  await expect
    .poll(files)
    .toEqual([
      'archive/K-02/Kart/Kart DAY.pdf',
      'archive/K-02/Kart/Yeterlilik özeti DAY.pdf',
      'archive/Kaynakçı kartları DAY.pdf',
      'out/Kart-K-02.pdf',
      'out/Kaynakci-K-02.pdf',
      'out/Kaynakci-kartlari-DAY.pdf',
    ]);
});

test('a card shows a long stamp whole', async () => {
  await openWelders();
  await app.click('th', 'K-02');
  await app.js(`useWelders.getState().updateWelder('K-02', { stamp: 'MTJ-2026-00147' })`);
  const isWhole = () =>
    app.js(`[...document.querySelectorAll('[data-record-detail] div')]
      .filter(({ textContent }) => textContent === 'MTJ-2026-00147')
      .map(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth)`);
  await expect.poll(isWhole).toEqual([true]);
});

test('a welder who has gone before the print begins is not printed', async () => {
  await openWelders();
  await app.click('th', 'K-02');
  await app.js(`void printSheet('', () => new Promise((done) => { globalThis.endPrint = done; }))`);
  await expect.poll(() => app.js('typeof endPrint')).toBe('function');
  await press('Kart yazdır');
  await press('Sil');
  await app.click('[role=alertdialog] button', 'Sil');
  await expect.poll(told).toContain('Kaynakçı silindi');
  await app.js('endPrint()');
  await expect.poll(told).toBe('Yazdırılacak kaynakçı yok.');
  expect(await files()).toEqual([]);
});

test('matrix and finder lead to a welder; the workbook holds those who were found', async () => {
  await openWelders();
  await press('Uygun kaynakçı bul');
  const found = () => app.js<string>(`document.querySelector('section ul').innerText`);
  await expect.poll(found).toContain('✓ S-1');
  await app.js(`document.querySelector('section section [role=combobox]').focus()`);
  await app.key(...'gtaw', 'Tab');
  await expect.poll(found).toMatch(/^\?\s+K-02\s+✓ S-2/);
  await app.js(`document.querySelector('section section [role=combobox]').focus()`);
  await app.key(...'111', 'Enter');
  await expect.poll(found).toContain('Proses 111 kapsanmıyor');
  const isCut = `({ clientHeight, firstElementChild }) => firstElementChild.scrollHeight > clientHeight`;
  expect(await app.js(`[...document.querySelectorAll('section ul li')].some(${isCut})`)).toBe(false);
  await app.js(`document.querySelector('section section [role=combobox]').focus()`);
  await app.key('Enter');
  await app.marked();
  await app.key('ArrowUp', 'Enter'); // the blank choice stands before the first one
  await expect.poll(found).toBe('');
  await press('Yetkinlik matrisi');
  await app.click('td', 'GeçerliBW PA, PF · 3–20 mm');
  await expect.poll(() => app.js(`document.querySelector('article h4')?.innerText`)).toBe('ISO 9606-1 · S-1');

  await app.click('input[type=search]');
  await app.type('gtaw');
  await press("Excel'e aktar");
  await expect.poll(told).toBe('Excel dosyası kaydedildi.');
  expect(await files()).toEqual(['out/Kaynakcilar-DAY.xlsx']); // the archive has the list of all welders
  const { sheets } = await readXlsx(await readFile(at('out', `Kaynakcilar-${TODAY}.xlsx`)));
  expect(sheets.map(({ name, rows }) => `${name}: ${rows.length}`)).toEqual([
    'Sertifikalar: 2',
    'Kaynakçılar: 4',
    '6 aylık onaylar: 3',
    'Sınav planı: 3',
    'Yetkinlik matrisi: 4',
  ]);
  await app.js(`document.querySelector('input[type=search]').select()`);
  await app.key('Delete');
  await press("Excel'e aktar");
  await expect.poll(files).toEqual(['archive/Kaynakçı listesi DAY.xlsx', 'out/Kaynakcilar-DAY.xlsx']);
});

test("a project's zip takes its welders along, though their page was never opened", async () => {
  await app.js(`useWeldLog.getState().importProject({ id: 'a', name: 'Tank', welds: [{ id: 'w', welders: 'K-01' }] })
    .then(() => downloadProject(useWeldLog.getState().projects[0]))`);
  const bytes = await readFile(at('out', `Tank - Borulama - ${TODAY}.zip`));
  const entries = await new ZipReader(new Uint8ArrayReader(bytes)).getEntries();
  expect(entries.map(({ filename }) => filename)).toContain('Kaynakçılar/K-01/Sertifikalar/S-1_belge.pdf');
  expect(await files()).toContain('archive/Kaynakçı listesi DAY.xlsx');
});

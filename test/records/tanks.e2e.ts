import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { readXlsx } from 'hucre/xlsx';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { writeZip } from '#backend/data/zipWriter.ts';
import { openFiles } from '#backend/platform/dialogs.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { later } from '../app/later.ts';
import { twoTanks } from './twoTanks.ts';

vi.mock('#backend/platform/dialogs.ts');

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const at = (...names: string[]) => path.join(folder, ...names);
const press = (button: string) => app.click('button', button);
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
const drawer = () => shown('[role=dialog]');
async function stored(): Promise<WeldLogProject> {
  return JSON.parse(await readFile(at('data/Veri/weldlog.json'), 'utf8')).projects.at(-1);
}
/** The values of the welds of one tank. */
const valuesOf = async (tank: string, member: 'weldNo' | 'wps') =>
  (await stored()).welds.filter(({ tankId }) => tankId === tank).map((weld) => weld[member]);

async function start(projects: readonly WeldLogProject[], view: 'log' | 'settings') {
  await writeFile(at('data/Veri/weldlog.json'), JSON.stringify({ version: 1, projects, activeId: projects[0]?.id }));
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('${view}')`);
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-tanks-'));
  vi.stubEnv('TRIVANE_EXPORT_OUT', at('out'));
  await mkdir(at('out'));
  await mkdir(at('data/Veri'), { recursive: true });
});
afterEach(async () => {
  await app.end();
  vi.resetAllMocks();
  vi.unstubAllEnvs();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('the welds of imported tanks find their seams, and wait for the films of these', async () => {
  const text = JSON.stringify({ version: 1, projects: [twoTanks()] });
  await writeZip(at('tanks.zip'), [{ path: '_veri/weldlog-tanks.json', text }]);
  vi.mocked(openFiles).mockResolvedValue([at('tanks.zip')]);
  await start([newProject('Ünite 100', { id: 'p' })], 'settings');
  await press('Projeyi içe aktar (zip)');
  await expect.poll(told).toBe('1 proje içe aktarıldı (tanks.zip).');
  const [first, second] = (await stored()).tanks ?? [];
  expect(first?.seamData).toMatchObject({ 'V:0:1': { weldId: 'T-01 V1-01' } });
  expect(second?.seamData).toMatchObject({ 'V:0:1': { weldId: 'T-02 V1-01' } });

  await app.click('[role=tab]', 'NDT Talepleri');
  await press('Talep oluştur');
  await press('Weld log’dan kaynak ekle');
  await press('Açık olanları seç');
  await press('Seçilenleri ekle');
  await expect.poll(told).toMatch(/^\d+ kaynak talebe eklendi\.$/);
  const count = Number.parseInt((await told()) ?? '', 10);
  await expect
    .poll(async () => (await stored()).requests[0]?.items.map(({ method }) => method))
    .toEqual(Array(count).fill('RT'));

  await app.click('[role=tabpanel] [role=tab]', 'Weld Log');
  await expect.poll(() => shown('main')).toMatch(/Kural NDT'si tamamlanmamış 5 kaynak [^)]*API 650 8\.1 /);
  expect(await shown('main')).toMatch(/Kural NDT'si tamamlanmamış 4 kaynak [^)]*EN 14015 19\.4 /);
  expect(await shown('main')).toContain(`NDT bekleyen ${count} `);
  await press('Excel');
  await expect.poll(told).toBe('Dosya kaydedildi.');
  const [workbook = ''] = await readdir(at('out'));
  const rows = (await readXlsx(await readFile(at('out', workbook)))).sheets[0]?.rows ?? [];
  expect(rows.filter((row) => row.includes('NDT bekliyor'))).toHaveLength(count);

  await app.js(`useWeldLog.getState().setFocusWeld('T-02 V1-01')`);
  await expect.poll(drawer).toContain('durum: NDT bekliyor (kayıtlı sonuçlara göre Kabul)');
  expect(await drawer()).toMatch(/EN 14015 Tablo 30 RT spotu çekilmedi — V1-01\/1 .* — V1-01\/2 /);
  await fieldsIn(app, '[role=dialog]').enter('WPS No', 'WPS-7');
  await press('Varsayılan yap');
  await expect.poll(async () => (await stored()).tanks).toMatchObject([{}, { weldDefaults: { V: { wps: 'WPS-7' } } }]);
  await app.key('Escape');

  await app.js(`useWeldLog.getState().setFocusWeld('T-01 V1-01')`);
  await expect
    .poll(drawer)
    .toMatch(/^V1-01 NDT bekliyor T-01 .* API 650 8\.1\.2\.2 a RT kesişim filmi çekilmedi — V1-01\/1 /);
  await press('RT');
  await app.click('table[aria-label^="Muayene"] tr:last-child [aria-label="Sonuç"]');
  await app.click('[data-open] [role=option]', 'Kabul');
  await expect.poll(drawer).toMatch(/^V1-01 Kabul T-01 /);
});

test('another numbering scheme and defaults are tried, applied and taken back', async () => {
  await start([twoTanks()], 'settings');
  await app.js(`setLanguage('en')`);
  const before = await stored();
  const codes = await valuesOf('T-01', 'weldNo');
  const fields = fieldsIn(app, '');

  await app.click('[role=radio]', 'Sequential — whole tank (S-VW-1, S-HW-1, S-T-1)');
  await fields.write('Start angle (°)', '22,5');
  await expect.poll(() => fields.shown('Start angle (°)')).toBe('22,5');
  await fields.write('Shell plate template', '');
  await expect.poll(() => fields.shown('Shell plate template')).toBe('');
  await app.type('P{course}');
  await press('Preview and apply…');
  await expect.poll(() => shown('[aria-label="Preview and apply…"]')).toContain('Linked weld numbers to rename: 8');
  expect(await fields.shown('Start angle (°)')).toBe('22.5');
  expect(await stored()).toEqual(before);
  await press('Apply the new scheme (also rename Weld Log weld numbers)');
  await expect.poll(told).toMatch(/^Scheme applied: \d+ codes, 8 weld numbers renamed \(undo: Ctrl\+Z\)\.$/);
  const numbers = [1, 2, 3, 4, 5, 6, 7, 8].map((no) => `S-VW-${no}`);
  await expect.poll(async () => (await valuesOf('T-01', 'weldNo')).sort()).toEqual(numbers);
  expect(await valuesOf('T-02', 'weldNo')).toEqual(codes);
  expect((await stored()).tanks).toMatchObject([{ scheme: { startAngle: 22.5, plate: 'P{course}' } }, {}]);
  await press('Undo');
  await expect.poll(() => valuesOf('T-01', 'weldNo')).toEqual(codes);
  expect((await stored()).tank).not.toHaveProperty('scheme');
  expect(await shown('[role=radio][aria-checked=true]')).toBe('Per course (V1-01, H1-07, T1-01)');

  await app.click('[role=radio]', 'Sequential — whole tank (S-VW-1, S-HW-1, S-T-1)');
  await press('Preview and apply…');
  await press('Use for new seams only');
  await expect.poll(told).toBe('Scheme will apply to new seams only; existing codes were pinned.');
  const pinned = { scheme: { preset: 'sequential' }, seamData: { 'V:0:1': { code: 'V1-01' } } };
  await expect.poll(async () => (await stored()).tanks).toMatchObject([pinned, {}]);
  expect(await valuesOf('T-01', 'weldNo')).toEqual(codes);
  await later();

  await fields.enter('WPS no.', 'WPS-7');
  await later();
  await press('Apply defaults to existing empty fields (8 fields / 8 welds)');
  await expect.poll(told).toBe('8 empty fields filled on 8 welds (undo: Ctrl+Z).');
  await expect.poll(() => valuesOf('T-01', 'wps')).toEqual(Array(8).fill('WPS-7'));
  expect(new Set(await valuesOf('T-02', 'wps'))).toEqual(new Set(['']));
  await press('Undo');
  await expect.poll(async () => new Set(await valuesOf('T-01', 'wps'))).toEqual(new Set(['']));
});

import { mkdir, mkdtemp, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { newRequest, newRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { startFullPage } from '../app/fullPage.ts';

const DAYS = ['2026-03-12', '2026-03-13', '2026-03-14'];

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
const archive = () => path.join(folder, 'data/Projeler/Ünite 100/Borulama/NDT Talepleri');
const told = () => app.js<string | undefined>('useStore.getState().toast?.text');

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-update-'));
  await mkdir(path.join(folder, 'data/Veri'), { recursive: true });
  const welds = DAYS.map((date, at) => newWeld({ id: `w${at}`, weldNo: `W-${at}`, line: 'L1', date }));
  const requests = DAYS.map((date, at) => {
    const item = newRequestItem({ weldId: `w${at}`, done: 'yes' });
    return newRequest({ id: `q${at}`, no: `NDT-${at}`, date, items: [item] });
  });
  const projects = [newProject('Ünite 100', { id: 'p', welds, requests })];
  const file = path.join(folder, 'data/Veri/weldlog.json');
  await writeFile(file, JSON.stringify({ version: 1, projects, activeId: 'p' }));
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

/** Updates the archive; answers which files were written. */
async function update(): Promise<string[]> {
  const before = await files();
  await app.js(`useStore.getState().showToast('')`);
  await app.click('button', 'Arşivi şimdi güncelle');
  await expect.poll(told, { timeout: 60_000 }).toBe('Arşiv güncellendi (15 dosya).');
  const written = [...(await files())].filter(([rel, id]) => before.get(rel) !== id);
  return written.map(([rel]) => rel).sort();
}

async function files(): Promise<Map<string, string>> {
  const ids = (await listFiles(archive())).map(async (rel) => {
    const { ino, mtimeMs } = await stat(path.join(archive(), rel));
    return [rel, `${ino} ${mtimeMs}`] as const;
  });
  return new Map(await Promise.all(ids));
}

test('an update writes only what is not up to date', async () => {
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('settings')`);
  expect(await update()).toHaveLength(15);
  expect(await update()).toEqual([]);

  const form = '2026-03-12/NDT-0 - Talep Formu.pdf';
  const results = '2026-03-13/NDT-1 - Sonuçlar.xlsx';
  await rm(path.join(archive(), form));
  await writeFile(path.join(archive(), results), 'changed');
  expect(await update()).toEqual([form, results]);
  expect((await readFile(path.join(archive(), form))).subarray(0, 5).toString()).toBe('%PDF-');

  await app.js(`useWeldLog.getState().updateWelds(['w2'], (weld) => ({ ...weld, weldNo: 'W-2A' })); 0`);
  expect(await update()).toEqual([
    '2026-03-14/NDT-2 - Sonuçlar.xlsx',
    '2026-03-14/NDT-2 - Talep Formu.pdf',
    '2026-03-14/NDT-2 - Talep Formu.xlsx',
  ]);
  await app.reload();
  await app.js(`useStore.getState().setView('tools'); useWeldLog.getState().setView('settings')`);
  expect(await update()).toEqual([]);
});

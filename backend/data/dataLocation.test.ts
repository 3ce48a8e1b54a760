import { mkdir, mkdtemp, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { folder } from '#backend/platform/desktop.ts';
import { DataService } from './DataService.ts';
import { loadKind, saveKind } from './recordChannels.ts';

vi.mock('#backend/platform/desktop.ts');

let home = '';
const at = (...names: string[]) => path.join(home, ...names);
const start = () => new DataService(at('app'), () => {});
const location = async () => JSON.parse(await readFile(at('app/data-location.json'), 'utf8'));

async function put(name: string, content: string): Promise<void> {
  await mkdir(path.dirname(at(name)), { recursive: true });
  await writeFile(at(name), content);
}

beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-location-'));
  vi.mocked(folder).mockResolvedValue(at('Documents'));
  vi.stubEnv('TRIVANE_DATA_ROOT', undefined);
});
afterEach(async () => {
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
  await rm(home, { recursive: true });
});

test('the root is the given one, else the chosen, else a folder in the documents', async () => {
  expect((await start().dataStore()).root).toBe(at('Documents/Trivane'));
  const both = start();
  expect(await both.realDataStore()).toBe(await both.dataStore());
  await put('app/data-location.json', JSON.stringify({ root: at('disk/Trivane'), other: 1 }));
  expect((await start().dataStore()).root).toBe(at('disk/Trivane'));
  expect(await location()).toEqual({ root: at('disk/Trivane'), other: 1, migratedRoots: [at('disk/Trivane')] });
  vi.stubEnv('TRIVANE_DATA_ROOT', at('given'));
  expect((await start().dataStore()).root).toBe(at('given'));
});

test('older records are copied once for each root and stay where they were', async () => {
  await put('app/weldlog/projects.json', '"old log"');
  await put('app/welders/welders.json', '"old welders"');
  await put('app/inspection/inspection.json', '"old inspections"');
  await put('app/attachments/ndt-rapor/7/a.pdf', 'pdf');
  await put('Documents/Trivane/Veri/welders.json', '"present"');
  const data = start();
  expect(await loadKind(data, 'weldlog')).toBe('"old log"');
  expect(await loadKind(data, 'welders')).toBe('"present"');
  expect(await loadKind(data, 'inspection')).toBe('"old inspections"'); // read where it lies
  expect(await readFile(at('Documents/Trivane/Veri/ekler/ndt-rapor/7/a.pdf'), 'utf8')).toBe('pdf');
  expect(data.takeNotices()).toMatchObject([{ key: 'migrated', params: { files: 1, attachments: 1 } }]);

  await rm(at('Documents/Trivane/Veri'), { recursive: true });
  const next = start();
  await next.dataStore();
  expect(next.takeNotices()).toEqual([]);
});

test('a damaged record of an older version counts as none, and the user is told', async () => {
  await put('app/inspection/inspection.json', '{"records": [');
  const data = start();
  expect(await loadKind(data, 'inspection')).toBeNull();
  expect(data.takeNotices()).toMatchObject([{ key: 'brokenNoBackup', params: { file: 'inspection.json' } }]);
  expect(await readFile(at('app/inspection/inspection.json'), 'utf8')).toBe('{"records": [');
});

test('a migration that fails is tried again at the next start', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await put('app/weldlog/projects.json', '"old log"');
  await put('Documents/Trivane/Veri/ekler', 'no folder');
  await put('app/attachments/x/1/a.pdf', 'pdf');
  const data = start();
  expect((await data.dataStore()).root).toBe(at('Documents/Trivane'));
  expect(data.takeNotices()).toMatchObject([{ key: 'migrateFailed', error: true }]);
  await rm(at('Documents/Trivane/Veri/ekler'));
  const next = start();
  await next.dataStore();
  expect(next.takeNotices()).toMatchObject([{ key: 'migrated', params: { files: 0, attachments: 1 } }]);
});

test('a data folder that has gone is not replaced by an empty one without a word', async () => {
  await start().dataStore();
  await rm(at('Documents/Trivane'), { recursive: true });
  const next = start();
  await next.dataStore();
  const told = [{ key: 'rootMissing', params: { root: at('Documents/Trivane') } }];
  expect(next.takeNotices()).toMatchObject(told);

  await saveKind(next, 'weldlog', '1');
  await rename(at('Documents/Trivane'), at('Documents/Site'));
  await saveKind(next, 'weldlog', '2');
  expect([await loadKind(next, 'weldlog'), await loadKind(next, 'welders')]).toEqual(['2', null]);
  expect(next.takeNotices()).toMatchObject(told);
});

// biome-ignore format: a table is read by columns
test.each([
  ['named the folder',       '{"root": "D:\\\\Site", "migr',  true],
  ['is empty after a crash', '',                              true],
  ['named no folder',        '{"migratedRoots": ["/a"',       false],
])('a damaged location file that %s', async (_, text, told) => {
  await put('app/data-location.json', text);
  const data = start();
  await data.dataStore();
  const notices = data.takeNotices();
  expect(notices.map(({ key }) => key)).toEqual(told ? ['locationDamaged'] : []);
  if (told) expect(await readFile(String(notices[0]?.params?.copy), 'utf8')).toBe(text);
  expect(await location()).toEqual({ migratedRoots: [at('Documents/Trivane')] });
});

test('a location file that can not be read opens no other root, and is read again', async () => {
  await mkdir(at('app/data-location.json'), { recursive: true });
  const data = start();
  await expect(data.dataStore()).rejects.toThrow('EISDIR');
  await rm(at('app/data-location.json'), { recursive: true });
  await put('app/data-location.json', JSON.stringify({ root: at('disk') }));
  expect((await data.dataStore()).root).toBe(at('disk'));
});

import { mkdir, mkdtemp, readdir, readFile, rm, stat, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DATA_KINDS, type DataKind } from '#bridge/records.ts';
import { DataStore } from './DataStore.ts';

let root = '';
let now = new Date(2025, 2, 7, 14, 5, 9);
const open = () => new DataStore(root, () => now);
const veri = (name: string) => path.join(root, 'Veri', name);
const names = async (dir = 'Veri') => (await readdir(path.join(root, dir))).sort();
const text = (name: string) => readFile(veri(name), 'utf8');

beforeEach(async () => {
  root = await mkdtemp(path.join(tmpdir(), 'trivane-store-'));
  now = new Date(2025, 2, 7, 14, 5, 9);
  await open().init();
});
afterEach(() => rm(root, { recursive: true }));

/** Puts a file into the root, last changed at this hour. */
async function put(name: string, content: string, hour: number): Promise<void> {
  const file = path.join(root, name);
  await mkdir(path.dirname(file), { recursive: true });
  await writeFile(file, content);
  const at = new Date(2025, 2, 7, hour);
  await utimes(file, at, at);
}

const LIVE = 'Veri/weldlog.json';
const BAK = 'Veri/weldlog.json.bak';
const OLD = 'Yedekler/2025-03-06/2025-03-06_09-00-00_weldlog.json';
const LAST = 'Yedekler/2025-03-07/2025-03-07_09-00-00_weldlog.json';

// biome-ignore format: a table is read by columns
test.each<[string, [string, string, number][], string | null, string | undefined]>([
  ['nothing there',               [],                                                             null,    undefined],
  ['sound',                       [[LIVE, '"live"', 9], [BAK, '"bak"', 10]],                      '"live"', undefined],
  ['missing, with a .bak copy',   [[BAK, '"bak"', 10]],                                           '"bak"', 'recoveredMissing .bak'],
  ['missing, with a backup',      [[LAST, '"last"', 9]],                                          '"last"', 'recoveredMissing yedek 2025-03-07_09-00-00'],
  ['blank, the copy is newer',    [[LIVE, ' \n', 12], [BAK, '"bak"', 10], [LAST, '"last"', 9]],   '"bak"', 'recoveredBroken .bak'],
  ['cut, the backup is newer',    [[LIVE, '{"a', 12], [BAK, '"bak"', 8], [LAST, '"last"', 9]],    '"last"', 'recoveredBroken yedek 2025-03-07_09-00-00'],
  ['the newest backup is cut too',[[LIVE, '{"a', 12], [LAST, '{', 9], [OLD, '"old"', 8]],         '"old"', 'recoveredBroken yedek 2025-03-06_09-00-00'],
  ['damaged, without any copy',   [[LIVE, '{"a', 12], [BAK, '{', 10]],                            null,    'brokenNoBackup '],
])('a record file that is %s', async (_, files, content, notice) => {
  for (const file of files) await put(...file);
  const read = await open().read('weldlog');
  expect(read.content).toBe(content);
  const { key, params } = read.recovered ?? {};
  expect(key && `${key} ${params?.source ?? ''}`).toBe(notice);
  // The next save loses nothing of what was damaged.
  const damaged = files.find(([name, old]) => name === LIVE && old !== '"live"')?.[1];
  await open().write('weldlog', '"new"');
  expect(await text('weldlog.json')).toBe('"new"');
  const kept = (await names()).filter((name) => name.includes('.bozuk-'));
  expect(await Promise.all(kept.map(text))).toEqual(damaged === undefined ? [] : [damaged]);
  if (content) expect(await text('weldlog.json.bak')).toBe(content);
});

test('a byte order mark, as some editors write it, damages nothing', async () => {
  const utf16 = Buffer.from('\uFEFF"ğ"', 'utf16le');
  const files = {
    weldlog: LIVE,
    welders: 'Veri/welders.json.bak',
    field: 'Yedekler/2025-03-07/2025-03-07_09-00-00_field.json',
  };
  for (const file of Object.values(files)) await put(file, '\uFEFF"ğ"', 9);
  await writeFile(veri('muayene.json'), utf16);
  const store = open();
  for (const kind of ['weldlog', 'welders', 'field', 'inspection'] as const)
    expect((await store.read(kind)).content).toBe('"ğ"');
  await store.write('inspection', '"new"');
  expect((await names()).filter((name) => name.includes('.bozuk-'))).toEqual([]);
  expect(await readFile(veri('muayene.json.bak'))).toEqual(utf16);
});

test('a file that is there but can not be read is neither replaced nor taken for missing', async () => {
  await put(BAK, '"older"', 9);
  await mkdir(veri('weldlog.json'));
  const store = open();
  await expect(store.read('weldlog')).rejects.toThrow('EISDIR');
  await expect(store.write('weldlog', '"new"')).rejects.toThrow('EISDIR');
  expect(await names()).toEqual(['weldlog.json', 'weldlog.json.bak']);
  expect((await stat(veri('weldlog.json'))).isDirectory()).toBe(true);
});

test('many saves of every kind at once: the last text of each stays, the one before is its copy', async () => {
  const store = open();
  const save = (kind: DataKind, i: number) => store.write(kind, JSON.stringify({ kind, i, fill: 'ş'.repeat(50_000) }));
  await Promise.all(DATA_KINDS.map((kind) => save(kind, -1)));
  const saves = Array.from({ length: 100 }, (_, i) => save(DATA_KINDS[i % 5] ?? 'field', i));
  await expect(store.write('field', '{"half":')).rejects.toThrow('field.json: geçersiz JSON');
  const reads = DATA_KINDS.map(async (kind) => JSON.parse((await store.read(kind)).content ?? ''));
  expect((await Promise.all(reads)).map(({ i }) => i)).toEqual([95, 96, 97, 98, 99]);
  expect(await Promise.all(saves)).toEqual(saves.map(() => ({})));
  const files = ['field.json', 'muayene.json', 'oturum.json', 'welders.json', 'weldlog.json'];
  expect(await names()).toEqual(files.flatMap((name) => [name, `${name}.bak`]));
  expect(JSON.parse(await text('field.json.bak')).kind).toBe('field');
});

test('what a killed process has left half written goes, what another one is writing stays', async () => {
  const [left, fresh] = ['weldlog.json.4711-0a1b2c3d.tmp', 'weldlog.json.4712-0a1b2c3d.tmp'];
  await put(`Veri/${left}`, '{"half', 9);
  await put('Veri/notes.tmp', 'of somebody else', 9);
  await writeFile(veri(fresh), '{"half');
  await open().init();
  expect(await names()).toEqual(['notes.tmp', fresh]);
});

test('two instances on one root: neither loses what it did not know of', async () => {
  const [a, b] = [open(), open()];
  expect((await a.read('welders')).content).toBeNull();
  await b.read('welders');
  await a.write('welders', '"a1"');
  const copies: (string | undefined)[] = [];
  for (const [store, content] of [
    [b, '"b1"'],
    [b, '"b2"'],
    [a, '"a2"'],
    [b, '"b3"'],
  ] as const) {
    copies.push((await store.write('welders', content)).conflict);
  }
  expect(copies[1]).toBeUndefined();
  const kept = copies.filter((copy) => copy !== undefined);
  expect(new Set(kept).size).toBe(3); // all in the same second
  expect(await Promise.all(kept.map((copy) => readFile(copy, 'utf8')))).toEqual(['"a1"', '"b2"', '"a2"']);
  expect(path.basename(kept[0] ?? '')).toBe('welders.json.cakisma-2025-03-07_14-05-09');
  expect(await text('welders.json')).toBe('"b3"');
});

test('a stored session that the page can not draw is kept when the next one replaces it', async () => {
  const store = open();
  await store.write('oturum', '"first"');
  await store.write('oturum', '"bad drawing"');
  await store.setAside('oturum');
  await store.write('oturum', '"new"');
  expect(await text('oturum.json.bozuk-2025-03-07_14-05-09')).toBe('"bad drawing"');
  expect(await text('oturum.json.bak')).toBe('"first"');
});

test('what could not be read at the start is kept when the page goes on without it', async () => {
  const store = open();
  await mkdir(store.file('oturum'), { recursive: true }); // as good as locked
  await expect(store.read('oturum')).rejects.toThrow('EISDIR');
  await store.setAside('oturum');
  await rm(store.file('oturum'), { recursive: true });
  await writeFile(store.file('oturum'), '"unsaved drawing"');
  await store.write('oturum', '"new"');
  await store.write('oturum', '"newer"');
  expect(await text('oturum.json.bozuk-2025-03-07_14-05-09')).toBe('"unsaved drawing"');
});

test('a session of an older version that the page can not draw stands in the way of no save', async () => {
  const store = open();
  await store.read('oturum'); // there is none in this root
  await store.setAside('oturum');
  await store.write('oturum', '"new"');
  expect(await text('oturum.json')).toBe('"new"');
});

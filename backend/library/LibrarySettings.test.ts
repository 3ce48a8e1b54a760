import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DEFAULT_SERVER_URL, type LibraryConfig } from '#bridge/library.ts';
import { LibrarySettings } from './LibrarySettings.ts';
import { LEGACY_SERVER_URLS } from './serverUrl.ts';

let home = '';
const file = () => path.join(home, 'config.json');
const start = () => new LibrarySettings(file());
const put = (config: object) => writeFile(file(), JSON.stringify(config));

const STORED: LibraryConfig = {
  mode: 'folder',
  folderPath: path.resolve('/srv/Çizimler'),
  serverUrl: 'https://own.example/pb',
  userName: 'Ayşe',
};

beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-library-'));
});
afterEach(() => rm(home, { recursive: true }));

// biome-ignore format: a table is read by columns
test.each([
  ['nothing',                    null,                                         {}],
  ['an unknown mode',            { mode: 'ftp', userName: 'Ali' },             { userName: 'Ali' }],
  ['an address of another kind', { serverUrl: 'ftp://x' },                     {}],
  ['an address with a blank',    { serverUrl: 'https://x y' },                 {}],
  ['an address',                 { serverUrl: ' HTTP://pi:8090 ' },            { serverUrl: 'HTTP://pi:8090' }],
  ['no address',                 { serverUrl: '' },                            { serverUrl: '' }],
  ['a long name',                { userName: 'x'.repeat(300) },                { userName: 'x'.repeat(200) }],
  ['the present folder',         { folderPath: '/srv/çizimler/' },             {}],
  ['a folder nobody picked',     { folderPath: '/etc' },                       {}],
  ['a picked folder',            { folderPath: '/mnt/../mnt/Ortak' },          { folderPath: path.resolve('/mnt/Ortak') }],
  ['no folder',                  { folderPath: '', mode: 'none' },             { folderPath: '', mode: 'none' }],
])('an update with %s', async (_, next, change) => {
  await put({ ...STORED, later: 1 });
  const settings = start();
  settings.pickedFolders.add('/mnt/Ortak');
  expect(await settings.setConfig(next)).toEqual({ ...STORED, ...change, later: 1 });
  expect(JSON.parse(await readFile(file(), 'utf8'))).toEqual({ ...STORED, ...change, later: 1 });
});

test('updates at the same time keep each other', async () => {
  const settings = start();
  await Promise.all([settings.setConfig({ userName: 'Ali' }), settings.setConfig({ mode: 'none' })]);
  expect(await start().getConfig()).toMatchObject({ userName: 'Ali', mode: 'none' });
});

test('the page reaches the stored server, and the usual one while none is known', async () => {
  expect(await start().configuredServerUrl()).toBe(DEFAULT_SERVER_URL);
  await put({ serverUrl: 'https://own.example/pb//' });
  const settings = start();
  expect(await settings.configuredServerUrl()).toBe('https://own.example/pb');
  await settings.setConfig({ serverUrl: '' });
  expect(await settings.configuredServerUrl()).toBe(DEFAULT_SERVER_URL);
  for (const old of LEGACY_SERVER_URLS) {
    await put({ serverUrl: `${old.toUpperCase()}/` });
    expect((await start().getConfig()).serverUrl).toBe(DEFAULT_SERVER_URL);
  }
});

test('a file that can’t be read is neither forgotten nor written over', async () => {
  await mkdir(file());
  const settings = start();
  await expect(settings.setConfig({ userName: 'Ali' })).rejects.toThrow();
  expect(await settings.configuredServerUrl()).toBe(DEFAULT_SERVER_URL);
  await rm(file(), { recursive: true });
  await put(STORED);
  expect(await settings.getConfig()).toEqual(STORED);
});

test('a damaged file is kept beside the new one', async () => {
  await writeFile(file(), '{"mode":"folder","fold');
  expect(await start().setConfig({ userName: 'Ali' })).toMatchObject({ mode: 'pocketbase', userName: 'Ali' });
  const [kept = ''] = (await readdir(home)).filter((name) => name.includes('.bozuk-'));
  expect(await readFile(path.join(home, kept), 'utf8')).toBe('{"mode":"folder","fold');
});

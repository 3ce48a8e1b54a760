import { execFileSync } from 'node:child_process';
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DataStore } from './DataStore.ts';

let root = '';
let now = new Date(2025, 2, 7, 14, 5, 9);
const open = async () => {
  const store = new DataStore(root, () => now);
  await store.init();
  return store;
};

beforeEach(async () => {
  root = await mkdtemp(path.join(tmpdir(), 'trivane-day-'));
  now = new Date(2025, 2, 7, 14, 5, 9);
});
afterEach(() => rm(root, { recursive: true }));

test('where no backup can be made every save is, and it is told once a day', async () => {
  const backups = path.join(root, 'Yedekler');
  await writeFile(backups, 'no folder');
  const store = await open();
  const save = async (content: string) => {
    await store.write('weldlog', content);
    await store.write('welders', content);
    return store.news.splice(0).map(({ key }) => key);
  };
  expect([await save('1'), await save('2'), await save('3')]).toEqual([[], ['backupFailed'], []]);
  expect(await readFile(store.file('weldlog'), 'utf8')).toBe('3');
  await rm(backups);
  expect(await save('4')).toEqual([]);
  expect(await readdir(root)).toEqual(['Veri']); // not tried again on that day
  now = new Date(2025, 2, 8, 9, 0, 0);
  expect(await save('5')).toEqual([]);
  expect(await readdir(path.join(backups, '2025-03-08'))).toHaveLength(2);
});

test('a backup that has used up the last space gives way to the save', async ({ skip }) => {
  try {
    execFileSync('mount', ['-t', 'tmpfs', '-o', 'size=4m', 'tmpfs', root], { stdio: 'ignore' });
  } catch {
    skip('only root can mount a small file system');
  }
  try {
    const content = (fill: string) => JSON.stringify(fill.repeat(1_500_000));
    await (await open()).write('weldlog', content('a'));
    const store = await open();
    await store.write('weldlog', content('b'));
    expect(store.news).toMatchObject([{ key: 'backupFailed', params: { msg: expect.stringContaining('ENOSPC') } }]);
    expect((await store.read('weldlog')).content).toBe(content('b'));
    expect(await store.backups?.listBackups()).toEqual([]);
  } finally {
    execFileSync('umount', [root]);
  }
});

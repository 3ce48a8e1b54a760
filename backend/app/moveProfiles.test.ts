import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { moveProfiles } from './moveProfiles.ts';

/** The file system: whether the two places lie on one disk, and how many changes it makes before it breaks. */
const disk = vi.hoisted(() => ({ isOne: true, left: Number.POSITIVE_INFINITY, away: '' }));
vi.mock('node:fs/promises', async (original) => {
  const fs = await original<typeof import('node:fs/promises')>();
  const change =
    <Args extends unknown[], T>(run: (...args: Args) => Promise<T>) =>
    async (...args: Args): Promise<T> => {
      if (disk.left-- <= 0) throw Object.assign(new Error('EIO: broken'), { code: 'EIO' });
      return run(...args);
    };
  const rename: typeof fs.rename = async (from, to) => {
    if (from === disk.away && !disk.isOne) throw Object.assign(new Error('EXDEV: other disk'), { code: 'EXDEV' });
    await fs.rename(from, to);
  };
  return { ...fs, rename: change(rename), copyFile: change(fs.copyFile), rm: change(fs.rm) };
});

const CHOICES = 'msedge/Default/Local Storage/leveldb/000003.log';
let folder = '';
const at = (...names: string[]) => path.join(folder, ...names);
const write = async (file: string, text: string) => {
  await mkdir(path.dirname(file), { recursive: true });
  await writeFile(file, text);
};
const choicesIn = (place: string) => readFile(path.join(place, CHOICES), 'utf8');
const move = () => moveProfiles(at('Roaming/browser'), at('Local/browser'));

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-profiles-'));
  Object.assign(disk, { isOne: true, left: Number.POSITIVE_INFINITY, away: at('Roaming/browser') });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await write(at('Roaming/browser', CHOICES), 'dark');
  await write(at('Roaming/browser/msedge/Default/Cache/Cache_Data/f_1'), 'page');
});
afterEach(() => rm(folder, { recursive: true }));

test.each([
  ['on one disk', true],
  ['to another disk', false],
])('choices outlive a move %s that is cut off anywhere', async (_, isOne) => {
  disk.isOne = isOne;
  let steps = 0;
  for (let isDone = false; !isDone; steps++) {
    await rm(at('Local'), { recursive: true, force: true });
    await write(at('Roaming/browser', CHOICES), `${steps}`);
    disk.left = steps;
    expect(await choicesIn(await move())).toBe(`${steps}`);
    isDone = disk.left >= 0;
    disk.left = Number.POSITIVE_INFINITY;
    expect(await move()).toBe(at('Local/browser'));
    expect(await choicesIn(at('Local/browser'))).toBe(`${steps}`);
    expect([existsSync(at('Roaming/browser')), existsSync(at('Local/browser.tmp'))]).toEqual([false, false]);
  }
  expect(steps).toBeGreaterThan(isOne ? 1 : 4);
});

test('the profile of an older version that runs again is left to it', async () => {
  disk.isOne = false;
  await move();
  await write(at('Roaming/browser', CHOICES), 'light');
  expect(await choicesIn(await move())).toBe('dark');
  expect(await choicesIn(at('Roaming/browser'))).toBe('light');
});

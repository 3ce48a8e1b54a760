/*
 * Checks on real files that a line counts only with its line feed on the disk, and that torn or
 * failed writes vanish before the next line is added. Each test gets a new folder, and mocks are
 * undone after it because they sit on a prototype that all file handles share.
 */
import { appendFile, mkdir, mkdtemp, open, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appendLines, LineFile, readLastLines, readLines } from './lineFile.ts';

let folder = '';
const file = () => path.join(folder, 'gunluk', '1.jsonl');

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-lines-'));
});
afterEach(async () => {
  vi.restoreAllMocks();
  await rm(folder, { recursive: true });
});

test('lines of many callers stand in the order of the calls', async () => {
  await appendLines(file(), []);
  expect(await readLines(file())).toEqual([]);
  // The blank line is written too, but left out in reading.
  await Promise.all(['a', 'b', 'c'].map((line) => appendLines(file(), [line, `${line} ığüşöç`, ' '])));
  expect(await readLines(file())).toEqual(['a', 'a ığüşöç', 'b', 'b ığüşöç', 'c', 'c ığüşöç']);
});

// The second piece has 200,000 bytes, so the search for the last line feed must go back over
// several blocks of 65,536.
test.each([['a piece'], ['ş'.repeat(100_000)]])('a line that a crash has cut off swallows no other', async (cut) => {
  await appendLines(file(), ['a']);
  await appendFile(file(), cut);
  expect(await readLines(file())).toEqual(['a']);
  await appendLines(file(), ['b']);
  expect(await readFile(file(), 'utf8')).toBe('a\nb\n');
});

test.each([[false], [true]])('lines that could not be written never come back', async (isStuck) => {
  await appendLines(file(), ['a']);
  const handle = await open(file());
  // `appendLines` opens a handle of its own, which can be reached only through the prototype.
  const files = Object.getPrototypeOf(handle);
  await handle.close();
  vi.spyOn(files, 'datasync').mockRejectedValueOnce(new Error('disk full'));
  // Now `lost` stays in the file with its line feed, like a good line. Only the end remembered in
  // `ends` lets the next opening cut it off.
  if (isStuck) vi.spyOn(files, 'truncate').mockRejectedValueOnce(new Error('disk full'));
  await expect(appendLines(file(), ['lost'])).rejects.toThrow('disk full');
  await appendLines(file(), ['b']);
  expect(await readLines(file())).toEqual(['a', 'b']);
});

test('a file that is there but can not be read is not empty', async () => {
  await mkdir(file(), { recursive: true });
  await expect(readLines(file())).rejects.toThrow();
});

test('only the end of a long file', async () => {
  const lines = Array.from({ length: 3000 }, (_, place) => `${place} ${'ş'.repeat(60)}`);
  await appendLines(file(), lines);
  await appendFile(file(), 'a piece');
  // About 88,000 bytes, more than one block. Reading goes on until more than 700 line feeds are
  // found, so the oldest line is whole.
  expect(await readLastLines(file(), 700)).toEqual(lines.slice(-700));
  expect(await readLastLines(file(), 9000)).toEqual(lines);
  expect(await readLastLines(path.join(folder, 'none'), 3)).toEqual([]);
});

test('of two programs that write into one file the second is refused', async () => {
  // Both open the empty file and expect its end at 0. After `a` the size is 2, so the other is
  // refused before it writes anything, and the first can go on.
  const [one, other] = [await LineFile.open(file()), await LineFile.open(file())];
  await one.append('a\n');
  await expect(other.append('b\n')).rejects.toThrow('1.jsonl');
  await one.append('c\n');
  expect(await readLines(file())).toEqual(['a', 'c']);
  await Promise.all([one.close(), other.close()]);
});

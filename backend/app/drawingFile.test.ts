import { mkdtemp, readdir, readFile, rm, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { writesSettled } from '#backend/files/fileWriter.ts';
import { textVersion } from '#bridge/fileText.ts';
import { readDrawing, saveDrawing } from './drawingFile.ts';

let folder = '';
const at = (name: string) => path.join(folder, name);
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-drawing-'));
});
afterEach(() => rm(folder, { recursive: true }));

test('what somebody else has saved meanwhile stays beside the drawing and opens like one', async () => {
  const mine = await textVersion('mine');
  await writeFile(at('a.VELKOR'), 'mine');
  expect(await saveDrawing(at('a.VELKOR'), 'mine, later', mine)).toBeUndefined();
  const copies = [
    await saveDrawing(at('a.VELKOR'), 'of one', mine),
    await saveDrawing(at('a.VELKOR'), 'of another', mine), // in the same second
  ];
  expect(await Promise.all(copies.map((copy) => readDrawing(copy ?? '')))).toEqual(['mine, later', 'of one']);
  for (const copy of copies) expect(copy).toMatch(/a\.cakisma-[-\d_]+\.VELKOR$/);
  expect(await saveDrawing(at('a.VELKOR'), 'of another', mine)).toBeUndefined(); // the same bytes
  expect(await saveDrawing(at('a.VELKOR'), 'the user has agreed', null)).toBeUndefined();
  expect(await readFile(at('a.VELKOR'), 'utf8')).toBe('the user has agreed');
  expect(await readdir(folder)).toHaveLength(3);
});

test('whichever text a crash in the middle of a save has left, it is nobody else’s', async () => {
  const either = `${await textVersion('old')} ${await textVersion('new')}`;
  for (const left of ['old', 'new']) {
    await writeFile(at('a.velkor'), left);
    expect(await saveDrawing(at('a.velkor'), 'next', either)).toBeUndefined();
  }
});

test('a save removes what killed ones have left of this drawing for a day, and nothing else', async () => {
  const old = new Date(Date.now() - 25 * 3_600_000);
  const left = ['a.velkor.4711-0a1b2c3d.tmp', 'ab.velkor.4711-0a1b2c3d.tmp', 'a.velkor.tmp'];
  for (const name of left) {
    await writeFile(at(name), '');
    await utimes(at(name), old, old);
  }
  await writeFile(at('a.velkor.4712-0a1b2c3d.tmp'), 'of another instance');
  await saveDrawing(at('a.velkor'), 'x', null);
  await writesSettled();
  expect((await readdir(folder)).sort()).toEqual(['a.velkor', 'a.velkor.4712-0a1b2c3d.tmp', 'a.velkor.tmp', left[1]]);
});

test('a byte order mark is no part of the drawing', async () => {
  await writeFile(at('a.velkor'), '\uFEFF{"ğ":1}');
  expect(await readDrawing(at('a.velkor'))).toBe('{"ğ":1}');
  await writeFile(at('a.velkor'), '\uFEFF{"ğ":1}', 'utf16le');
  expect(await readDrawing(at('a.velkor'))).toBe('{"ğ":1}');
});

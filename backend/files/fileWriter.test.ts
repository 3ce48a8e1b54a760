/*
 * Runs the atomic writer against a real temporary folder that all tests share, so each test works
 * under names of its own. Besides the content they look at what else lies in the folder, since a
 * leftover temporary file would show only there.
 */
import { mkdir, mkdtemp, readdir, readFile, rm, stat, symlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { replaceFile, writeAtomic, writesSettled } from './fileWriter.ts';

const folder = await mkdtemp(path.join(tmpdir(), 'trivane-writer-'));
afterAll(() => rm(folder, { recursive: true }));

test('many overlapping saves leave the last content of each file and nothing else', async () => {
  const files = ['a', 'b', 'c'].map((name) => path.join(folder, 'many', 'deep', name));
  const saves = Array.from({ length: 60 }, (_, i) => writeAtomic(files[i % 3] ?? '', `${i}`.padEnd(100_000, '.')));
  // Called after the 60, so it comes behind 57, the last of them for `a` (57 % 3 = 0). Files `b`
  // and `c` end with 58 and 59.
  const later = new Promise((resolve) => setTimeout(resolve, 5)).then(() => writeAtomic(files[0] ?? '', 'last'));
  await Promise.all([...saves, later]);
  const found = await Promise.all(files.map((file) => readFile(file, 'utf8')));
  expect(found.map((text) => text.slice(0, 4))).toEqual(['last', '58..', '59..']);
  expect(await readdir(path.join(folder, 'many/deep'))).toEqual(['a', 'b', 'c']);
});

test('a failed write keeps the old file, removes its own and does not hold up the next', async () => {
  const file = path.join(folder, 'failing', 'a.velkor');
  await writeAtomic(file, 'old');
  const full = Object.assign(new Error('ENOSPC: no space left on device'), { code: 'ENOSPC' });
  const failing = replaceFile(file, async (temporary) => {
    await writeFile(temporary, 'half');
    throw full;
  });
  // `toBe` wants the very same error object: clearing up must not put another in its place.
  await expect(failing).rejects.toBe(full);
  expect(await readdir(path.dirname(file))).toEqual(['a.velkor']);
  expect(await readFile(file, 'utf8')).toBe('old');

  const taken = path.join(folder, 'taken');
  await mkdir(path.join(taken, 'inside'), { recursive: true });
  // A file can't be renamed onto a folder, so this fails at the last step. The message must name
  // the target and not the temporary file.
  const [first] = await Promise.allSettled([writeAtomic(taken, 'x'), writesSettled()]);
  expect(first).toMatchObject({ status: 'rejected', reason: { message: expect.not.stringContaining('.tmp') } });
  await rm(taken, { recursive: true });
  await writeAtomic(taken, 'free again');
  expect(await readFile(taken, 'utf8')).toBe('free again');
});

test.skipIf(process.platform === 'win32')(
  'a link, its target and the rights of a file stay what they are',
  async () => {
    const [real, link] = [path.join(folder, 'real.velkor'), path.join(folder, 'link.velkor')];
    await writeFile(real, 'old', { mode: 0o600 });
    await symlink(real, link);
    // The link is resolved first, otherwise the rename would replace the link itself. The new file
    // gets the old one's mode before it moves.
    await writeAtomic(link, new TextEncoder().encode('new'));
    expect(await readFile(real, 'utf8')).toBe('new');
    expect((await stat(real)).mode & 0o777).toBe(0o600);
  },
);

test('a name as long as the system allows can be written', async () => {
  // 124 × 2 bytes and 7 for the ending make 255, a common limit for names. The temporary name fits
  // because it takes only the first 60 characters.
  const file = path.join(folder, `${'ç'.repeat(124)}.velkor`);
  await writeAtomic(file, 'x');
  expect(await readFile(file, 'utf8')).toBe('x');
});

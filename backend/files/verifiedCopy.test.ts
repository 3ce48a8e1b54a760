/*
 * Copies and lists real files in a temporary folder that each test gets anew. Single calls of the
 * file system are replaced where a disk has to behave oddly.
 */
import { chmod, mkdir, mkdtemp, readdir, readFile, rm, symlink, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { copyVerified, listFiles } from './verifiedCopy.ts';

// Spied functions still do their real work until a test replaces one.
vi.mock('node:fs/promises', { spy: true });

let root = '';
beforeEach(async () => {
  root = await mkdtemp(path.join(tmpdir(), 'trivane-copy-'));
});
afterEach(() => rm(root, { recursive: true }));

test('a disk that knows neither rights nor times of files takes copies all the same', async () => {
  const refused = Object.assign(new Error('EPERM'), { code: 'EPERM' });
  for (const change of [chmod, utimes]) vi.mocked(change).mockRejectedValueOnce(refused);
  await writeFile(path.join(root, 'a'), 'content');
  expect(await copyVerified(path.join(root, 'a'), path.join(root, 'b'))).toBe(true);
  expect(await readFile(path.join(root, 'b'), 'utf8')).toBe('content');
});

test('files in OneDrive are found, though their folder calls each of them a link', async () => {
  await mkdir(path.join(root, 'Veri/ekler'), { recursive: true });
  await writeFile(path.join(root, 'Veri/ekler/a.pdf'), 'pdf');
  // A true link among the false ones: lstat calls it a link as well, so it is neither entered nor
  // listed.
  await symlink(root, path.join(root, 'Veri/link'));
  const names = new Map([
    [root, ['Veri']],
    [path.join(root, 'Veri'), ['ekler', 'link']],
    [path.join(root, 'Veri/ekler'), ['a.pdf']],
  ]);
  // Neither folder nor file by its own account, so listFiles has to ask lstat, which is not
  // replaced and sees what really lies there.
  const link = { isDirectory: () => false, isFile: () => false, isSymbolicLink: () => true };
  const read = async (dir: unknown) => names.get(String(dir))?.map((name) => ({ name, ...link }));
  vi.mocked(readdir).mockImplementation(read as never);
  expect(await listFiles(root)).toEqual(['Veri/ekler/a.pdf']);
});

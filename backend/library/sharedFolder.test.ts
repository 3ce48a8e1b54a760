import { mkdir, mkdtemp, readdir, readFile, realpath, rm, symlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { FolderRequest } from '#bridge/library.ts';
import { runFs } from './sharedFolder.ts';

let home = '';
const at = (...names: string[]) => path.join(home, ...names);
const ask = (request: FolderRequest) => runFs(request, at('Ortak'));

beforeAll(async () => {
  home = await realpath(await mkdtemp(path.join(tmpdir(), 'trivane-shared-')));
  await mkdir(at('Ortak/drawings'), { recursive: true });
  await mkdir(at('Ortak 2'));
  await writeFile(at('secret'), 'secret');
  await writeFile(at('Ortak 2/x'), 'x');
  await symlink(home, at('Ortak/up'), 'junction');
  await symlink(at('Ortak/drawings'), at('Ortak/within'), 'junction');
});
afterAll(() => rm(home, { recursive: true }));

test('files of the folder are written, read, listed, renamed and removed', async () => {
  const file = `${at('Ortak')}/drawings/d1/meta.json`; // as the page joins them
  expect(await ask({ op: 'readFile', path: file })).toMatchObject({ ok: false, error: { code: 'ENOENT' } });
  expect(await ask({ op: 'mkdir', path: path.dirname(file), recursive: true })).toEqual({ ok: true });
  expect(await ask({ op: 'writeFile', path: `${file}.tmp`, data: 'köşe', exclusive: true })).toEqual({ ok: true });
  const again = await ask({ op: 'writeFile', path: `${file}.tmp`, data: 'x', exclusive: true });
  expect(again).toMatchObject({ ok: false, error: { code: 'EEXIST' } });
  expect(await ask({ op: 'rename', from: `${file}.tmp`, to: file })).toEqual({ ok: true });
  expect(await ask({ op: 'readdir', path: path.dirname(file) })).toEqual({ ok: true, value: ['meta.json'] });
  expect(await ask({ op: 'readFile', path: at('Ortak/within/d1/meta.json') })).toEqual({
    ok: true,
    value: Buffer.from('köşe'),
  });
  for (let times = 0; times < 2; times++) expect(await ask({ op: 'remove', path: file })).toEqual({ ok: true });
});

test('nothing outside the folder is touched', async () => {
  const outside = { ok: false, error: { code: 'EACCES', message: 'Yol ortak klasörün dışında.' } };
  const inner = at('Ortak/own');
  await writeFile(inner, 'own');
  const requests: FolderRequest[] = [
    { op: 'readFile', path: `${at('Ortak')}/../secret` },
    { op: 'readdir', path: at('Ortak 2') },
    { op: 'remove', path: 'secret' },
    { op: 'rename', from: inner, to: at('Ortak 2/own') },
    { op: 'rename', from: at('Ortak 2/x'), to: inner },
    { op: 'readFile', path: at('Ortak/up/secret') },
    { op: 'writeFile', path: at('Ortak/up/new'), data: 'new' },
    { op: 'mkdir', path: at('Ortak/up/a/b'), recursive: true },
  ];
  for (const request of requests) expect(await ask(request)).toEqual(outside);
  expect(await runFs({ op: 'readFile', path: at('secret') }, '')).toEqual(outside);
  expect((await readdir(home)).sort()).toEqual(['Ortak', 'Ortak 2', 'secret']);
  expect(await readFile(inner, 'utf8')).toBe('own');
});

test.skipIf(process.platform === 'win32')('a link to nothing does not lead to a new file outside', async () => {
  await symlink(at('planted'), at('Ortak/trap'));
  expect(await ask({ op: 'writeFile', path: at('Ortak/trap'), data: 'x' })).toMatchObject({ ok: false });
  expect(await readdir(home)).not.toContain('planted');
});

test('a request that nobody understands harms nothing', async () => {
  expect(await ask({ op: 'chmod', path: at('Ortak') } as never)).toBeUndefined();
  expect(await ask({ op: 'readFile' } as never)).toMatchObject({ ok: false });
});

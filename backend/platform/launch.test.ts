import { once } from 'node:events';
import { mkdtemp, readdir, readFile, rm, symlink, writeFile } from 'node:fs/promises';
import { hostname, tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { freeProfile, startBrowser } from './launch.ts';

test.skipIf(process.platform === 'win32').each([
  ['another host', `else.example-${process.pid}`],
  ['a process that is gone', `${hostname()}-4194305`], // beyond the highest number
])('a profile locked by %s is free again', async (_, owner) => {
  const profile = await mkdtemp(path.join(tmpdir(), 'trivane-profile-'));
  await symlink(owner, path.join(profile, 'SingletonLock'));
  await symlink('/tmp/none', path.join(profile, 'SingletonSocket'));
  await freeProfile(profile);
  expect(await readdir(profile)).toEqual([]);
  await rm(profile, { recursive: true });
});

test.runIf(process.platform === 'win32')('a browser that is still closing is waited for', async () => {
  const profile = await mkdtemp(path.join(tmpdir(), 'trivane-profile-'));
  const { default: koffi } = await import('koffi');
  const kernel = koffi.load('kernel32.dll');
  const parameters = 'str16 name, uint32 access, uint32 share, void *security, uint32 how, uint32 flags, void *like';
  const [WRITE, SHARE_READ, CREATE_ALWAYS, DELETE_ON_CLOSE] = [0x40000000, 1, 2, 0x04000000];
  const lock = path.join(profile, 'lockfile');
  const create = kernel.func(`void *CreateFileW(${parameters})`);
  const held = create(lock, WRITE, SHARE_READ, null, CREATE_ALWAYS, DELETE_ON_CLOSE, null);
  let isClosed = false;
  setTimeout(() => {
    isClosed = true;
    kernel.func('bool CloseHandle(void *handle)')(held);
  }, 300);
  await freeProfile(profile);
  expect(isClosed).toBe(true);
  expect(await readdir(profile)).toEqual([]);
  await rm(profile, { recursive: true });
});

test('a folder that can not be written is named as the reason, not the browser', async () => {
  const inFile = path.join(import.meta.filename, 'profile');
  await expect(startBrowser(process.execPath, inFile)).rejects.toThrow(
    /klasörüne yazamıyor.*own folder.*launch\.test/s,
  );
});

test.runIf(process.platform === 'linux').each([
  ['no locale', undefined, 'C.UTF-8 UTF-8'],
  ['a locale that is not installed', 'xx_XX.UTF-8', 'C.UTF-8 UTF-8'],
  ['a UTF-8 locale of their own', 'C.UTF-8', ' UTF-8'],
])('the browser of a user with %s reads names in every alphabet', async (_, own, expected) => {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-locale-'));
  onTestFinished(() => {
    vi.unstubAllEnvs();
    return rm(folder, { recursive: true });
  });
  for (const name of ['LC_ALL', 'LC_CTYPE']) vi.stubEnv(name, undefined);
  vi.stubEnv('LANG', own);
  const program = path.join(folder, 'browser');
  await writeFile(program, '#!/bin/sh\necho "$LC_ALL $(locale charmap)" >"$0.locale"\n', { mode: 0o755 });
  const browser = await startBrowser(program, path.join(folder, 'profile'));
  await once(browser.process, 'exit');
  expect(await readFile(`${program}.locale`, 'utf8')).toBe(`${expected}\n`);
});

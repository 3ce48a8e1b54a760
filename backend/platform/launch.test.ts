import { mkdtemp, readdir, rm, symlink } from 'node:fs/promises';
import { hostname, tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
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

test('a folder that can not be written is named as the reason, not the browser', async () => {
  const inFile = path.join(import.meta.filename, 'profile');
  await expect(startBrowser(process.execPath, inFile)).rejects.toThrow(
    /klasörüne yazamıyor.*own folder.*launch\.test/s,
  );
});

import { mkdtemp, readdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { available } from '#backend/platform/secrets.ts';
import { LibraryCache } from './LibraryCache.ts';
import { LibrarySettings } from './LibrarySettings.ts';
import { libraryHandlers } from './libraryChannels.ts';

/** Stands for the operating system's encryption, which takes its time. */
vi.mock('#backend/platform/secrets.ts', () => ({
  available: vi.fn(async () => true),
  encrypt: async (text: string) => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    return Buffer.from(Buffer.from(text).toReversed());
  },
  decrypt: async (bytes: Buffer) => Buffer.from(bytes.toReversed()).toString(),
}));

let home = '';
const demo = vi.fn();
const start = () =>
  libraryHandlers(
    {
      settings: new LibrarySettings(path.join(home, 'config.json')),
      cache: new LibraryCache(path.join(home, 'cache.json'), () => {}),
      secret: path.join(home, 'session.bin'),
      demo,
    },
    { mainWindow: null },
  );

beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-library-'));
  demo.mockReset().mockReturnValue(null);
});
afterEach(() => rm(home, { recursive: true }));

test('a login outlasts the application, but not a logout that follows at once', async () => {
  const ask = start();
  expect(await ask['lib:secret:set']('{"token":"abc"}')).toBe(true);
  expect(await start()['lib:secret:get']()).toBe('{"token":"abc"}');
  await Promise.all([ask['lib:secret:set']('late'), ask['lib:secret:clear']()]);
  expect(await ask['lib:secret:get']()).toBeNull();
  vi.mocked(available).mockResolvedValueOnce(false);
  expect(await ask['lib:secret:set']('plain')).toBe(false);
  expect(await readdir(home)).toEqual([]);
});

test('a demo has a library of its own and touches nothing of the real one', async () => {
  const ask = start();
  await ask['lib:config:set']({ serverUrl: 'https://own.example' });
  await ask['lib:secret:set']('real');
  await ask['lib:kv:set']('vnl:queue', '[1]');
  const before = await readdir(home);
  demo.mockReturnValue({ folderPath: path.join(home, 'none'), userName: 'Demo' });
  const config = {
    mode: 'folder',
    folderPath: path.join(home, 'none'),
    userName: 'Demo',
    serverUrl: 'https://own.example',
    demo: true,
  };
  expect(await ask['lib:config:set']({ mode: 'none' })).toEqual(config);
  expect(await ask['lib:secret:get']()).toBeNull();
  expect(await ask['lib:secret:set']('demo')).toBe(true);
  await ask['lib:secret:clear']();
  expect(await ask['lib:kv:get']('vnl:queue')).toBeNull();
  await ask['lib:kv:set']('vnl:queue', '[2]');
  expect(await ask['lib:fs']({ op: 'readdir', path: home })).toMatchObject({ error: { code: 'EACCES' } });
  expect(await ask['lib:fs']({ op: 'readdir', path: config.folderPath })).toMatchObject({ error: { code: 'ENOENT' } });
  demo.mockReturnValue(null);
  expect(await readdir(home)).toEqual(before);
  expect([await ask['lib:secret:get'](), await ask['lib:kv:get']('vnl:queue')]).toEqual(['real', '[1]']);
  expect(await ask['lib:config:get']()).toMatchObject({ mode: 'pocketbase' });
});

/*
 * Runs `keptCert` on a real temporary folder with a made-up store of keys. The mocked module looks
 * at one shared object on each call, so a test can lock the store or hand it to another user
 * between two openings. The fingerprint tells the outcome: the same one means that the certificate
 * was kept, another one that it was made anew.
 */
import { chmod, mkdtemp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as fileWriter from '#backend/files/fileWriter.ts';
import { keptCert } from './keptCert.ts';

/** The operating system's store of keys: none, locked, or another user's. */
const store = vi.hoisted(() => ({ available: true, key: 'ayse' }));
// The "encryption" is the owner's name before the text: what "ayse" wrote has the wrong start for
// "veli" and throws.
vi.mock('#backend/platform/secrets.ts', () => ({
  available: async () => store.available,
  encrypt: async (text: string) => Buffer.from(store.key + text),
  decrypt: async (bytes: Buffer) => {
    const text = bytes.toString();
    if (!store.available || !text.startsWith(store.key)) throw new Error('unreadable');
    return text.slice(store.key.length);
  },
}));

let folder = '';
const file = () => path.join(folder, 'tls.json');
const open = async () => (await keptCert(folder, 'Sunucu')).fingerprint256;
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-cert-'));
  Object.assign(store, { available: true, key: 'ayse' });
});
afterEach(async () => {
  vi.restoreAllMocks();
  await rm(folder, { recursive: true });
});

test('the certificate stays, unless its key belongs to another user', async () => {
  const first = await open();
  expect(await readFile(file(), 'utf8')).not.toContain('PRIVATE KEY');
  expect(await open()).toBe(first);
  store.available = false;
  await expect(open()).rejects.toThrow('anahtar deposu kapalı'); // it may be open again in a minute
  Object.assign(store, { available: true, key: 'veli' });
  const second = await open();
  expect(second).not.toBe(first);
  expect(await readdir(folder)).toEqual(['tls.json', expect.stringMatching(/^tls\.json\.eski-\d+$/)]);
  // Text that is no certificate counts as none, so a new one has to come.
  await writeFile(file(), '{"certPem":"x","keyPlain":"y","fp":"z"}');
  expect(await open()).not.toBe(second);
});

test.skipIf(process.platform === 'win32')(
  'a key in the clear is its owner’s alone, from the temporary file on',
  async () => {
    store.available = false;
    await writeFile(file(), '{}');
    await chmod(file(), 0o644);
    const modes: number[] = [];
    const replace = fileWriter.replaceFile;
    // Looks at the mode once the temporary file is filled; the finished file alone wouldn't show
    // whether others could read the key before.
    vi.spyOn(fileWriter, 'replaceFile').mockImplementation((target, fill) =>
      replace(target, async (temporary) => {
        await fill(temporary);
        modes.push((await stat(temporary)).mode & 0o777);
      }),
    );
    const first = await open();
    expect([...modes, (await stat(file())).mode & 0o777]).toEqual([0o600, 0o600]);
    expect(await open()).toBe(first);
  },
);

import { chmod, chown, mkdtemp, readFile, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { knownAddress, newAddress } from './instanceAddress.ts';

let home = '';
const left: string[] = [];
beforeEach(async () => {
  home = await mkdtemp(path.join(tmpdir(), 'trivane-address-'));
});
afterEach(async () => {
  for (const folder of [home, ...left.splice(0)]) await rm(folder, { recursive: true, force: true });
});

test.skipIf(process.platform === 'win32')(
  'a folder with a long name has its socket where only the user can enter',
  async () => {
    const long = await mkdtemp(path.join(home, 'a'.repeat(100)));
    expect(await knownAddress(long)).toBeNull();
    const address = await newAddress(long);
    const folder = path.dirname(address.path);
    left.push(folder);
    expect((await stat(folder)).mode & 0o777).toBe(0o700);
    expect(await knownAddress(long)).toEqual(address);
    expect(await newAddress(long)).toEqual(address); // after a crash

    // Somebody else has made a folder of that name meanwhile.
    if (process.getuid?.() === 0) await chown(folder, 12_345, 12_345);
    else await chmod(folder, 0o777);
    expect(await knownAddress(long)).toBeNull();
    const next = await newAddress(long);
    left.push(path.dirname(next.path));
    expect(next.path).not.toBe(address.path);
  },
);

test('on Windows each run has a pipe that nobody can foresee, and answers a word that nobody can see', async () => {
  const addresses = [await newAddress(home, 'win32'), await newAddress(home, 'win32')];
  expect(await knownAddress(home, 'win32')).toEqual(addresses[1]);
  expect(new Set(addresses.map(({ path }) => path)).size).toBe(2);
  for (const { path, taken } of addresses) {
    expect(path).toMatch(/^\\\\\.\\pipe\\trivane-[0-9a-f]{32}$/);
    expect(taken).not.toContain(path.slice(-32));
  }
  expect(await readFile(path.join(home, 'instance.address'), 'utf8')).toBe(addresses[1]?.taken);
});

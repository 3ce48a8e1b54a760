import { beforeEach, expect, test, vi } from 'vitest';

/** The operating system's keyring: what it holds, and whether the user has unlocked it. */
const keyring = vi.hoisted(() => ({ password: null as string | null, locked: false }));
vi.mock('@napi-rs/keyring', () => ({
  AsyncEntry: class {
    async getPassword() {
      if (keyring.locked) throw new Error('locked');
      return keyring.password;
    }
    async setPassword(password: string) {
      keyring.password = password;
    }
  },
}));

/** A new start of the application. On Windows there is nothing to forget, and its types can be named only once. */
const restart = () => process.platform !== 'win32' && vi.resetModules();
beforeEach(() => void restart());
const secrets = () => import('./secrets.ts');

test('a secret is readable after a restart, and by nobody without the key', async () => {
  const secret = await (await secrets()).encrypt('gizli şifre');
  expect(Buffer.from(secret).includes('gizli')).toBe(false);
  restart();
  const { decrypt } = await secrets();
  expect(await decrypt(secret)).toBe('gizli şifre');
  await expect(decrypt(secret.map((byte, i) => (i === 20 ? byte ^ 1 : byte)))).rejects.toThrow();
  await expect(decrypt(new Uint8Array())).rejects.toThrow();
});

test.skipIf(process.platform === 'win32')('a locked keyring keeps its key for the time after', async () => {
  const secret = await (await secrets()).encrypt('x');
  restart();
  const { available, decrypt } = await secrets();
  keyring.locked = true;
  expect(await available()).toBe(false);
  keyring.locked = false;
  expect(await available()).toBe(true);
  expect(await decrypt(secret)).toBe('x');
});

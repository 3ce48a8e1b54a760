// Secrets that only this user of this computer can read: the operating system keeps the key.
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { toldError } from '#model/errText.ts';

/** Linux and macOS keep a key for us; Windows encrypts by itself. */
let key: Promise<Buffer> | undefined;

/** Whether the operating system can keep a secret here. Without that nothing may be stored. */
export async function available(): Promise<boolean> {
  if (process.platform === 'win32') return true;
  return storageKey().then(
    () => true,
    () => false,
  );
}

const FORM = 1;
const CIPHER = 'aes-256-gcm';
const START = 12; // bytes of the random start value
const TAG = 16;

export async function encrypt(text: string): Promise<Uint8Array> {
  if (process.platform === 'win32') return (await import('./windows.ts')).protect(Buffer.from(text));
  const start = randomBytes(START);
  const cipher = createCipheriv(CIPHER, await storageKey(), start);
  return Buffer.concat([Buffer.of(FORM), start, cipher.update(text, 'utf8'), cipher.final(), cipher.getAuthTag()]);
}

/** Fails when the bytes were changed, or encrypted by another user or on another computer. */
export async function decrypt(bytes: Uint8Array): Promise<string> {
  if (process.platform === 'win32') return Buffer.from((await import('./windows.ts')).unprotect(bytes)).toString();
  if (bytes[0] !== FORM || bytes.length < 1 + START + TAG)
    throw toldError('Şifreli değer okunamadı.', 'The encrypted value could not be read.');
  const decipher = createDecipheriv(CIPHER, await storageKey(), bytes.subarray(1, 1 + START));
  decipher.setAuthTag(bytes.subarray(-TAG));
  const text = decipher.update(bytes.subarray(1 + START, -TAG));
  return Buffer.concat([text, decipher.final()]).toString();
}

function storageKey(): Promise<Buffer> {
  key ??= readKey().catch((failure) => {
    key = undefined; // the user may unlock the keyring later
    throw failure;
  });
  return key;
}

async function readKey(): Promise<Buffer> {
  const { AsyncEntry } = await import('@napi-rs/keyring');
  // Without the option it would fall back to a store that forgets at the next restart, and not say so.
  const entry = new AsyncEntry('com.sorvanel.designer', 'storage key', { linux: { store: 'secret-service' } });
  if ((await entry.getPassword()) === null) await entry.setPassword(randomBytes(32).toString('base64'));
  const stored = Buffer.from((await entry.getPassword()) ?? '', 'base64');
  if (stored.length !== 32) throw toldError('Anahtar deposu kullanılamıyor.', 'The key store can’t be used.');
  return stored;
}

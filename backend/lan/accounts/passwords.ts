// Passwords and PINs are stored as scrypt hashes only: "scrypt$cost$salt$key".
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';

/** The cost of new hashes. Stored hashes bring their own. */
const SCRYPT_N = 16_384;
const KEY_LENGTH = 32; // bytes
const SALT_LENGTH = 16;
const MEMORY = 64 * 1024 * 1024; // the most that one hash may take

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(SALT_LENGTH);
  const key = await derive(password, salt, SCRYPT_N);
  return ['scrypt', SCRYPT_N, salt.toString('base64'), key.toString('base64')].join('$');
}

/** Takes as long for a wrong password as for the right one. */
export async function verifyPassword(password: string, hash: string): Promise<boolean> {
  const [form, cost = '', salt = '', stored = '', ...rest] = hash.split('$');
  const expected = Buffer.from(stored, 'base64');
  if (form !== 'scrypt' || rest.length > 0 || expected.length !== KEY_LENGTH) return false;
  try {
    return timingSafeEqual(await derive(password, Buffer.from(salt, 'base64'), Number(cost) || SCRYPT_N), expected);
  } catch {
    return false; // a cost that scrypt does not take
  }
}

/** The same letters may be typed in several forms. */
const derive = (password: string, salt: Uint8Array, N: number): Promise<Buffer> =>
  new Promise((resolve, reject) => {
    scrypt(password.normalize('NFC'), salt, KEY_LENGTH, { N, r: 8, p: 1, maxmem: MEMORY }, (error, key) =>
      error ? reject(error) : resolve(key),
    );
  });

// Where the running instance listens. Whoever took that place first would be handed the drawings of all later starts, so
// it is one that only the user can enter. What can't be known in advance stands in the application's folder.
import { lstat, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';

export interface InstanceAddress {
  path: string;
  /** What the running instance answers to a start that it takes over. */
  taken: string;
}

const SOCKET = 'instance.sock';
const noteIn = (dir: string) => path.join(dir, 'instance.address');

/** Null when no instance can be there. Fails when that can't be told now. */
export async function knownAddress(dir: string, platform = process.platform): Promise<InstanceAddress | null> {
  if (platform !== 'win32' && fits(path.join(dir, SOCKET))) return socketIn(dir);
  const note = await readFile(noteIn(dir), 'utf8').catch((error) => {
    if (error.code !== 'ENOENT') throw error;
    return '';
  });
  if (platform === 'win32') return note === '' ? null : pipeOf(note);
  return (await isPrivate(note)) ? socketIn(note) : null;
}

/** An address for an instance that begins to run, after no other has answered at the known one. */
export async function newAddress(dir: string, platform = process.platform): Promise<InstanceAddress> {
  if (platform === 'win32') {
    const { randomBytes } = await import('node:crypto');
    const secret = randomBytes(32).toString('hex');
    await writeFile(noteIn(dir), secret);
    return pipeOf(secret);
  }
  const known = await knownAddress(dir, platform);
  if (known) {
    await rm(known.path, { force: true }); // left by a crash
    return known;
  }
  const base = fits(path.join(tmpdir(), 'trivane-XXXXXX', SOCKET)) ? tmpdir() : '/tmp';
  const folder = await mkdtemp(path.join(base, 'trivane-')); // which nobody else can enter
  await writeFile(noteIn(dir), folder);
  return socketIn(folder);
}

const socketIn = (folder: string): InstanceAddress => ({ path: path.join(folder, SOCKET), taken: 'ok' });

/** Everybody can see a pipe's name, and take it after a crash. The secret behind it can't be seen. */
async function pipeOf(secret: string): Promise<InstanceAddress> {
  const { createHash } = await import('node:crypto'); // other systems start sooner without it
  const name = createHash('sha256').update(secret).digest('hex').slice(0, 32);
  return { path: `\\\\.\\pipe\\trivane-${name}`, taken: secret };
}

/** A socket's path holds about 104 bytes. */
const fits = (socket: string) => Buffer.byteLength(socket) < 100;

async function isPrivate(folder: string): Promise<boolean> {
  const found = await lstat(folder).catch(() => null);
  return found?.isDirectory() === true && found.uid === process.getuid?.() && (found.mode & 0o077) === 0;
}

// The one writer for files that matter: whoever reads one finds the old content or the new, whole.
import { randomBytes } from 'node:crypto';
import {
  access,
  chmod,
  constants,
  mkdir,
  open,
  readdir,
  realpath,
  rename,
  rm,
  stat,
  writeFile,
} from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { Turns } from './turns.ts';

type Content = string | Uint8Array;

const DAY = 86_400_000; // ms

const writes = new Turns<Content, void>();

/**
 * Replaces the file's content; folders on the way are created. Writes to one path follow each other, and of those that
 * still wait only the newest is written: all their callers get its result.
 */
export function writeAtomic(file: string, content: Content): Promise<void> {
  const target = path.resolve(file);
  return writes.write(target, content, (newest) => replaceFile(target, (temporary) => writeFile(temporary, newest)));
}

/** Waits until nothing is being written. */
export const writesSettled = () => writes.settled();

/** Lets `fill` write a temporary file beside the target, and puts that in the target's place once it is on the disk. */
export async function replaceFile(file: string, fill: (temporary: string) => Promise<unknown>): Promise<void> {
  const next = await prepareFile(file, fill);
  await next.commit();
}

/** New content that is on the disk and waits to take its target's place. */
export interface PreparedFile {
  /** Of the new content; it keeps it when it takes its place. */
  mtimeMs: number;
  commit(): Promise<void>;
  discard(): Promise<void>;
}

export async function prepareFile(file: string, fill: (temporary: string) => Promise<unknown>): Promise<PreparedFile> {
  const target = await realpath(file).catch(() => file); // a link stays one
  const old = await stat(target).catch(() => null);
  if (old) await access(target, constants.W_OK); // a rename would replace a write-protected file too
  const folder = path.dirname(target);
  await mkdir(folder, { recursive: true });
  const temporary = temporaryName(target);
  const discard = () => rm(temporary, { force: true }).catch(() => {}); // the first failure is the one to tell
  const orDiscard = async <T>(work: () => Promise<T>) => {
    try {
      return await work();
    } catch (error) {
      await discard();
      if (error instanceof Error) error.message = error.message.replaceAll(temporary, target);
      throw error;
    }
  };
  const { mtimeMs } = await orDiscard(async () => {
    await fill(temporary);
    if (old) await chmod(temporary, old.mode).catch(() => {}); // a file system without rights
    await flush(temporary, 'r+');
    return stat(temporary);
  });
  const commit = async () => {
    await orDiscard(() => moveOver(temporary, target));
    if (process.platform !== 'win32') await flush(folder, 'r').catch(() => {}); // the new name; not every system can
  };
  return { mtimeMs, commit, discard };
}

/** A free name beside the target, which may itself be as long as the file system allows. */
export function temporaryName(target: string): string {
  const name = `${path.basename(target).slice(0, 60)}.${process.pid}-${randomBytes(4).toString('hex')}.tmp`;
  return path.join(path.dirname(target), name);
}

/** Removes what a killed process has left in the folder. No write takes a day, so another instance keeps its own. */
export async function removeLeftovers(folder: string): Promise<void> {
  for (const name of await readdir(folder)) {
    const file = path.join(folder, name);
    if (!/\.\d+-[0-9a-f]{8}\.tmp$/.test(name) || Date.now() - (await stat(file)).mtimeMs < DAY) continue;
    await rm(file, { force: true });
  }
}

/** Without this a power cut leaves an empty file under the right name. */
async function flush(file: string, flags: 'r' | 'r+'): Promise<void> {
  const handle = await open(file, flags);
  try {
    await handle.sync();
  } finally {
    await handle.close();
  }
}

/** On Windows a virus scanner or a synchronising program may hold the target for a moment. */
export async function moveOver(temporary: string, target: string): Promise<void> {
  const pauses = process.platform === 'win32' ? [20, 50, 100, 200, 400, 800] : [];
  for (const pause of pauses) {
    try {
      return await rename(temporary, target);
    } catch (error) {
      if (!['EPERM', 'EACCES', 'EBUSY'].includes((error as NodeJS.ErrnoException).code ?? '')) throw error;
      await sleep(pause);
    }
  }
  await rename(temporary, target);
}

// The one writer for files that matter: whoever reads one finds the old content or the new, whole.
import { randomBytes } from 'node:crypto';
import type { BigIntStats } from 'node:fs';
import {
  access,
  chmod,
  constants,
  link,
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
import { exists, ifThere, isMissing } from './missingFile.ts';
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

/** Runs a write that looks at the file first: it waits for earlier ones, and `writesSettled` for it. */
export const writeInTurn = <T>(file: string, write: () => Promise<T>): Promise<T> =>
  writes.take(path.resolve(file), write);

/** Waits until nothing is being written. */
export const writesSettled = () => writes.settled();

/** Lets `fill` write a temporary file beside the target, and puts that in the target's place once it is on the disk. */
export async function replaceFile(file: string, fill: (temporary: string) => Promise<unknown>): Promise<void> {
  const next = await prepareFile(file, fill);
  await next.commit();
}

/** New content that is on the disk and waits to take its target's place. */
export interface PreparedFile {
  /** Stays the same when it takes its place. */
  stamp: string;
  /** With a gate, a free name in another folder, it goes that way. False when that folder has gone: then nothing changes. */
  commit(gate?: string): Promise<boolean>;
  discard(): Promise<void>;
}

export async function prepareFile(file: string, fill: (temporary: string) => Promise<unknown>): Promise<PreparedFile> {
  const target = await linkTarget(file);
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
  const stamp = await orDiscard(async () => {
    await fill(temporary);
    if (old) await chmod(temporary, old.mode).catch(() => {}); // a file system without rights
    await flush(temporary, 'r+');
    return fileStamp(await stat(temporary, { bigint: true }));
  });
  const commit = (gate?: string) =>
    orDiscard(async () => {
      try {
        if (gate) await secondName(temporary, gate);
        await moveOver(gate ?? temporary, target);
      } catch (error) {
        if (gate && isMissing(error) && (await exists(temporary))) return false;
        throw error;
      }
      if (gate) await discard(); // its first name
      await flushNames(folder);
      return true;
    });
  return { stamp, commit, discard };
}

/** What is written takes the place of the file itself: a link stays one. */
export const linkTarget = (file: string): Promise<string> => realpath(file).catch(() => file);

/** Tells a file from the one that takes its place, also in the same moment. */
export const fileStamp = ({ ino, size, mtimeNs }: BigIntStats): string => `${ino} ${size} ${mtimeNs}`;

/** A name beside the file, which may itself be as long as the file system allows. */
export const besideName = (file: string, ending: string): string =>
  path.join(path.dirname(file), path.basename(file).slice(0, 60) + ending);

export const temporaryName = (file: string): string =>
  besideName(file, `.${process.pid}-${randomBytes(4).toString('hex')}.tmp`);

/** Removes what killed processes have left of this file, or of all in the folder. A younger one may be in use. */
export async function removeLeftovers(folder: string, file?: string): Promise<void> {
  for (const name of await readdir(folder)) {
    const [ending] = /\.\d+-[0-9a-f]{8}\.tmp$/.exec(name) ?? [];
    const left = path.join(folder, name);
    if (!ending || (file && left !== besideName(file, ending))) continue;
    const found = await ifThere(stat(left));
    if (found && Date.now() - found.mtimeMs > DAY) await rm(left, { recursive: true, force: true });
  }
}

/** Where the disk knows no second names the file gets this one instead. */
const secondName = (file: string, name: string): Promise<void> =>
  link(file, name).catch((error) => {
    if (isMissing(error)) throw error;
    return moveOver(file, name);
  });

/** Without this a power cut leaves an empty file under the right name. */
async function flush(file: string, flags: 'r' | 'r+'): Promise<void> {
  const handle = await open(file, flags);
  try {
    await handle.sync();
  } finally {
    await handle.close();
  }
}

/** Makes a new name in the folder last through a power cut. Not every system can do this. */
export async function flushNames(folder: string): Promise<void> {
  if (process.platform !== 'win32') await flush(folder, 'r').catch(() => {});
}

export const moveOver = (temporary: string, target: string): Promise<void> =>
  onceFree(() => rename(temporary, target)).catch(async (error) => {
    // Windows says "no permission" when another program has the file open.
    if (process.platform === 'win32' && error.code === 'EPERM' && (await stat(target).catch(() => null))?.isFile())
      Object.assign(error, { code: 'EBUSY', message: error.message.replace('EPERM', 'EBUSY') });
    throw error;
  });

/** On Windows a virus scanner or a synchronising program may hold a file for a moment. */
export async function onceFree<T>(work: () => Promise<T>): Promise<T> {
  const pauses = process.platform === 'win32' ? [20, 50, 100, 200, 400, 800] : [];
  for (const pause of pauses) {
    try {
      return await work();
    } catch (error) {
      if (!['EPERM', 'EACCES', 'EBUSY'].includes((error as NodeJS.ErrnoException).code ?? '')) throw error;
      await sleep(pause);
    }
  }
  return work();
}

// A lock beside a file: of several instances one has it at a time, also on a network drive. It is a folder, in it an
// empty one of its owner with a new name at each taking and renewal. Only one can take it, because a folder is renamed as
// a whole and never onto one that holds something. And nobody, however late, can remove the lock of a living owner,
// because whoever clears a dead one away removes that very name.
import { randomUUID } from 'node:crypto';
import { mkdir, readdir, rename, rm, rmdir } from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { besideName, linkTarget, moveOver, type PreparedFile, temporaryName } from './fileWriter.ts';
import { isMissing } from './missingFile.ts';
import { Turns } from './turns.ts';

const RENEWAL = 1000; // ms
/** An owner that was not seen to renew its lock for so long is dead (ms). Clocks of others are never asked. */
const DEAD = 3500;
const PAUSE = 20; // ms between two attempts

/** Somebody has it, or it is just being removed: then Windows answers that access is denied. */
const TAKEN = ['ENOTEMPTY', 'EEXIST', 'EPERM', 'EACCES', 'EBUSY'];

/** Dead owners that can't be removed. They are waited for once. */
const immovable = new Set<string>();

export interface FileLock {
  /**
   * The last step: the new content takes the file's place. False when somebody else has had the lock meanwhile, as after
   * this machine has slept: it was taken anew, and what was known of the file may be old.
   */
  replace(next: PreparedFile): Promise<boolean>;
}

interface HeldLock extends FileLock {
  release(): Promise<void>;
}

/** Runs the work while nobody else has the lock of this file. Where none can be made the work is done without. */
export async function withLock<T>(file: string, work: (lock: FileLock) => Promise<T>): Promise<T> {
  const target = await linkTarget(file);
  const folder = besideName(target, '.kilit.tmp');
  const lock = hold(target, folder, await take(target, folder));
  try {
    return await work(lock);
  } finally {
    await lock.release();
  }
}

/** A process that keeps a lock as long as it runs. */
interface Keeper {
  /** Only one process runs under this id: a lock that already bears it was left by a crash. */
  id: string;
  /** Somebody else has the lock now, as after this machine has slept. */
  lost(): void;
}

/** Answers the function that ends it, or null when another process has the lock: that isn't waited for. */
export async function keepLock(file: string, keeper: Keeper): Promise<(() => Promise<void>) | null> {
  const folder = besideName(file, '.kilit.tmp');
  try {
    return hold(file, folder, await take(file, folder, keeper), keeper).release;
  } catch (error) {
    if (error === BUSY) return null;
    throw error;
  }
}

function hold(target: string, folder: string, first: string | null, keeper?: Keeper): HeldLock {
  let owner = first;
  const steps = new Turns<never, never>();
  const renew = async () => {
    if (owner === null) return;
    const next = path.join(folder, newOwner(keeper));
    try {
      await moveOver(owner, next);
      owner = next;
    } catch (error) {
      if (!keeper || !isMissing(error)) return; // who has lost it learns that at the last step
      owner = null;
      owner = await take(target, folder, keeper);
    }
  };
  const renewal = setInterval(() => {
    steps.take(folder, renew).catch(() => keeper?.lost());
  }, RENEWAL).unref();
  const replace = (next: PreparedFile) =>
    steps.take(folder, async () => {
      // The content goes by way of the owner's folder. Whoever takes this process for dead removes that folder, so one
      // that wakes up late can't replace anything.
      if (await next.commit(owner === null ? undefined : path.join(owner, 'yeni.tmp'))) return true;
      owner = await take(target, folder);
      return false;
    });
  const release = async () => {
    clearInterval(renewal);
    await steps.settled();
    if (owner !== null) await clear(folder, [owner]);
  };
  return { replace, release };
}

const BUSY = new Error('Somebody else keeps the lock.');

const newOwner = (keeper?: Keeper): string => (keeper ? `${keeper.id}.${randomUUID()}` : randomUUID());

/**
 * Waits for it; for a keeper it fails with `BUSY` instead. Null where no lock can be made: in a folder without rights, on a
 * full disk.
 */
async function take(target: string, folder: string, keeper?: Keeper): Promise<string | null> {
  const own = temporaryName(target);
  const name = newOwner(keeper);
  let isTaken = false;
  try {
    await mkdir(path.join(own, name), { recursive: true });
    isTaken = await putInPlace(own, folder, keeper);
  } catch (error) {
    if (error === BUSY) throw error; // else the save matters more
  } finally {
    if (!isTaken) await rm(own, { recursive: true, force: true }).catch(() => {});
  }
  return isTaken ? path.join(folder, name) : null;
}

async function putInPlace(own: string, folder: string, keeper?: Keeper): Promise<boolean> {
  let seen = '';
  let idle = 0;
  for (let last = performance.now(); ; await sleep(PAUSE * (1 + Math.random()))) {
    try {
      await rename(own, folder);
      return true;
    } catch (error) {
      if (!TAKEN.includes((error as NodeJS.ErrnoException).code ?? '')) throw error;
    }
    const owners = (await readdir(folder).catch((): string[] => [])).map((name) => path.join(folder, name));
    if (owners.some((owner) => immovable.has(owner))) return false;
    const isRenewed = seen !== '' && owners.length > 0 && seen !== owners.join();
    if (keeper && isRenewed) throw BUSY;
    const isOwn = keeper && owners.length > 0 && owners.every((one) => path.basename(one).startsWith(`${keeper.id}.`));
    const now = performance.now();
    // While this machine slept, an owner on the same one could renew nothing.
    idle = seen === owners.join() ? idle + Math.min(now - last, RENEWAL) : 0;
    [seen, last] = [owners.join(), now];
    const dead = isOwn || idle > DEAD;
    if ((dead || owners.length === 0) && !(await clear(folder, owners))) return false;
    if (dead && owners.length === 0) return false; // nobody has it, and still it can't be taken
  }
}

/** False when an owner stays. The lock itself goes only when nobody else has it. */
async function clear(folder: string, owners: string[]): Promise<boolean> {
  for (const owner of owners)
    await rm(owner, { recursive: true, force: true, maxRetries: 3 }).catch(() => immovable.add(owner));
  await rmdir(folder).catch(() => {});
  return !owners.some((owner) => immovable.has(owner));
}

// A lock beside a file: of several instances one has it at a time, also on a network drive. It is a folder, in it an
// empty one of its owner with a new name at each taking and renewal. Only one can take it, because a folder is renamed as
// a whole and never onto one that holds something. And nobody, however late, can remove the lock of a living owner,
// because whoever clears a dead one away removes that very name.
import { randomUUID } from 'node:crypto';
import { mkdir, readdir, rename, rm, rmdir } from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { besideName, linkTarget, moveOver, type PreparedFile, temporaryName } from './fileWriter.ts';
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

/** Runs the work while nobody else has the lock of this file. Where none can be made the work is done without. */
export async function withLock<T>(file: string, work: (lock: FileLock) => Promise<T>): Promise<T> {
  const target = await linkTarget(file);
  const folder = besideName(target, '.kilit.tmp');
  let owner = await take(target, folder);
  const steps = new Turns<never, never>();
  const renew = async () => {
    if (owner === null) return;
    const next = path.join(folder, randomUUID());
    await moveOver(owner, next);
    owner = next;
  };
  const renewal = setInterval(() => {
    steps.take(folder, renew).catch(() => {}); // who has lost it learns that at the last step
  }, RENEWAL);
  const replace = (next: PreparedFile) =>
    steps.take(folder, async () => {
      // By way of the owner's folder: whoever clears a dead owner away takes that from him, however late he comes.
      if (await next.commit(owner === null ? undefined : path.join(owner, 'yeni.tmp'))) return true;
      owner = await take(target, folder);
      return false;
    });
  try {
    return await work({ replace });
  } finally {
    clearInterval(renewal);
    await steps.settled();
    if (owner !== null) await clear(folder, [owner]);
  }
}

/** Waits for it. Null where no lock can be made: in a folder without rights, on a full disk. */
async function take(target: string, folder: string): Promise<string | null> {
  const own = temporaryName(target);
  const name = randomUUID();
  try {
    await mkdir(path.join(own, name), { recursive: true });
    if (await putInPlace(own, folder)) return path.join(folder, name);
  } catch {
    // the save matters more
  }
  await rm(own, { recursive: true, force: true }).catch(() => {});
  return null;
}

async function putInPlace(own: string, folder: string): Promise<boolean> {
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
    const now = performance.now();
    // While this machine slept, an owner on the same one could renew nothing.
    idle = seen === owners.join() ? idle + Math.min(now - last, RENEWAL) : 0;
    [seen, last] = [owners.join(), now];
    const dead = idle > DEAD;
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

// A disk that is soon full.
import { execFileSync } from 'node:child_process';
import { open, rm, truncate } from 'node:fs/promises';
import path from 'node:path';

const SIZE = 32_000_000;

/** False where none can be mounted: that takes Linux and the rights of root. */
export function mountSmallDisk(folder: string): boolean {
  try {
    execFileSync('mount', ['-t', 'tmpfs', '-o', `size=${SIZE}`, 'tmpfs', folder], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
}

export const unmountSmallDisk = (folder: string) => execFileSync('umount', ['--lazy', folder]);

const others = (folder: string) => path.join(folder, 'others.tmp');

/** Takes all its space but this. */
export async function fillDisk(folder: string, free: number): Promise<void> {
  await freeDisk(folder);
  await using file = await open(others(folder), 'w');
  let size = 0;
  try {
    while (size < SIZE) size += (await file.write(Buffer.alloc(100_000))).bytesWritten;
  } catch {
    // full
  }
  await truncate(others(folder), Math.max(0, Math.round(size - free)));
}

export const freeDisk = (folder: string) => rm(others(folder), { force: true });

import { setTimeout as sleep } from 'node:timers/promises';
import { chance } from '../chance.ts';
import type { Site } from '../Site.ts';
import { fillDisk, freeDisk } from '../smallDisk.ts';

/** Saves fail, and some are killed, while other programs take the last space of the disk and give it back. */
export async function fullDisk(site: Site): Promise<void> {
  site.largest = 300_000;
  const isDisk = site.mountDisk();
  if (!isDisk && process.platform === 'win32') return site.count('full disks that can not be made on Windows');
  if (!isDisk) site.limit = 100_000;
  for (let run = 0; run < 4; run++) {
    const page = await site.open();
    if (isDisk) await page.saveAll();
    site.full = true;
    for (let fill = 0; fill < 5; fill++) {
      if (isDisk) await fillDisk(site.folder, Math.random() ** 2 * 1_000_000);
      await page.saveAll();
    }
    const saving = page.saveOn();
    await sleep(Math.random() * 100);
    if (chance(0.7)) await page.kill();
    else await page.end();
    await saving;
    await freeDisk(site.folder);
    site.full = !isDisk;
    await site.check();
  }
  await site.open();
}

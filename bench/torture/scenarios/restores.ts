import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { exists } from '#backend/files/missingFile.ts';
import { DATA_KINDS } from '#bridge/records.ts';
import { chance, pick } from '../chance.ts';
import type { Version } from '../judge.ts';
import type { Page } from '../Page.ts';
import type { Site } from '../Site.ts';
import { fillDisk, freeDisk } from '../smallDisk.ts';

const records = (page: Page) => DATA_KINDS.map((kind) => page.known(kind));

/**
 * A backup is restored, now and then on a full disk, and the application killed in the middle: the next start shows all
 * records of the backup or none.
 */
export async function restores(site: Site): Promise<void> {
  site.largest = 200_000;
  const folder = path.join(site.root, 'Veri/geri-yukle.tmp');
  const isSmall = chance(0.3) && site.mountDisk();
  let page = await site.open();
  for (let run = 0; run < 4; run++) {
    const colleague = chance(0.3) && (await site.open('two'));
    await page.saveAll();
    await page.request('data:backupNow', []);
    const [set] = await page.request('data:listBackups', []);
    const backup = records(page);
    await page.saveAll();
    const before = records(page);
    for (const version of backup) if (version) site.judge.mayReturn(version);

    if (isSmall) await fillDisk(site.folder, Math.random() * 500_000);
    const restoring = page.request('data:restore', [set?.stamp ?? '']);
    await site.appears(folder, restoring);
    await sleep(Math.random() ** 2 * 400);
    await page.kill();
    await restoring.catch(() => {});
    await freeDisk(site.folder);
    site.count('restores');
    const since = colleague && pick(DATA_KINDS);
    if (colleague && since) await colleague.save(since);
    const saved = colleague && since && colleague.known(since);
    if (chance(0.3)) await killNextStart(site);

    const isHalf = await exists(folder);
    if (isHalf) site.count('ended by the next start');
    page = await site.open();
    const shows = (versions: (Version | null)[]) =>
      DATA_KINDS.every((kind, place) => page.known(kind) === (kind === since ? saved : versions[place]));
    if (!shows(backup) && !shows(before)) site.judge.fault('After a restore there are records of different times');
    if (isHalf && !page.told.some((key) => key.startsWith('restore'))) site.judge.fault('Nobody was told of a restore');
    if (colleague) await colleague.kill();
    await site.check();
  }
}

/** The start that ends the restore is killed too. */
async function killNextStart(site: Site): Promise<void> {
  const killed = site.open().catch(() => {});
  await sleep(Math.random() * 6000);
  await site.killAll();
  await killed;
}

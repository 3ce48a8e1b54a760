import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { exists } from '#backend/files/missingFile.ts';
import { chance } from '../chance.ts';
import type { Site } from '../Site.ts';

const ATTACHED = Array.from({ length: 60 }, (_, number) => `Veri/ekler/${number}/Sertifika.pdf`);

/** The data folder is moved, and the application killed in the middle, until a move comes to its end. */
export async function moves(site: Site): Promise<void> {
  site.largest = 200_000;
  let page = await site.open();
  let { root } = await page.request('data:status', []);
  for (const file of ATTACHED) {
    await mkdir(path.dirname(path.join(root, file)), { recursive: true });
    await writeFile(path.join(root, file), file.repeat(1000));
  }
  for (let move = 0; move < 3; move++) {
    const old = root;
    const target = path.join(site.folder, `Disk ${move}`, 'Trivane');
    const record = path.join(target, 'Veri/weldlog.json');
    while (root !== target) {
      await page.saveAll();
      if (chance(0.1) && (await exists(record))) {
        await writeFile(record, '"of somebody who works there"');
        const answer = await page.request('data:changeRoot', [], [target]);
        if (answer !== null) site.judge.fault('A move has replaced what somebody had saved in the new folder');
        await rm(target, { recursive: true });
      }
      const moving = page.request('data:changeRoot', [], [target]);
      site.count('moves');
      if (chance(0.7)) {
        await site.appears(path.join(target, 'Veri/tasima.tmp'), moving);
        await sleep(Math.random() ** 2 * 400);
        await page.kill();
        await moving.catch(() => {});
        if (await exists(path.join(target, 'Veri/tasima.tmp'))) site.count('left half way');
        page = await site.open();
      } else {
        if ((await moving) === null) site.judge.fault('What a killed move has left counts as the work of somebody');
        await page.loadAll();
      }
      ({ root } = await page.request('data:status', []));
    }
    await rm(old, { recursive: true });
    await site.check();
    for (const file of ATTACHED) {
      const text = await readFile(path.join(root, file), 'utf8').catch(() => '');
      if (text !== file.repeat(1000)) site.judge.fault(`${file} is lost`);
    }
  }
}

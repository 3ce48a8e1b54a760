import { setTimeout as sleep } from 'node:timers/promises';
import { chance } from '../chance.ts';
import type { Site } from '../Site.ts';

/** The application is killed at any moment while it saves everything. */
export async function kills(site: Site): Promise<void> {
  for (let run = 0; run < 5; run++) {
    const page = await site.open();
    if (chance(0.8)) await page.saveAll(); // which waits for the locks that the last one has left
    const saving = page.saveOn();
    await sleep(Math.random() * 300);
    await page.kill();
    await saving;
    await site.check();
  }
  await site.open();
}

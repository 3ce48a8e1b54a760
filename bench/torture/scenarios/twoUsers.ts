import { setTimeout as sleep } from 'node:timers/promises';
import { chance } from '../chance.ts';
import { type Page, WORKS } from '../Page.ts';
import type { Site } from '../Site.ts';

/** The works that can be judged here: of the drawing session only the newest copy stays, and it is told once. */
const SHARED = WORKS.filter((work) => work !== 'oturum');

/** Two people save the same records and drawings at the same time. At the end one of them is killed. */
export async function twoUsers(site: Site): Promise<void> {
  site.largest = 200_000;
  const one = await site.open('one');
  await one.saveAll();
  const two = await site.open('two');
  for (let round = 0; round < 15; round++) {
    await Promise.all([saveSome(one), saveSome(two)]);
    await site.check();
  }
  const saving = saveSome(two).catch(() => {}); // killed
  await Promise.all([saveSome(one), sleep(Math.random() * 100).then(() => two.kill())]);
  await saving;
  await site.check();
}

/** Fewer versions than the copies that stay of each hour. */
export async function saveSome(page: Page): Promise<void> {
  const some = async (work: (typeof SHARED)[number]) => {
    for (let save = 0; save < 3; save++) {
      if (chance(0.2)) await page.load(work);
      if (chance(0.5)) await sleep(Math.random() * 30);
      await page.save(work);
    }
  };
  await Promise.all(SHARED.map(some));
}

import { setTimeout as sleep } from 'node:timers/promises';
import type { Site } from '../Site.ts';
import { saveSome } from './twoUsers.ts';

const LONG = 4500; // ms: by then the other one takes the locks

/** Two people save the same records and drawings; one computer falls asleep in the middle of it. */
export async function sleeps(site: Site): Promise<void> {
  if (process.platform === 'win32') return site.count('left out on Windows');
  site.largest = 200_000;
  const one = await site.open('one');
  await one.saveAll();
  const two = await site.open('two');
  for (let round = 0; round < 5; round++) {
    const asleep = sleep(Math.random() * 60).then(() => two.sleep(LONG));
    await Promise.all([saveSome(one), saveSome(two), asleep]);
    await site.check();
    site.count('sleeps');
  }
}

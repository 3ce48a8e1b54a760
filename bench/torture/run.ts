// "npm run bench torture 30": for 30 minutes everything happens to the application that loses work elsewhere. It fails when
// something was lost. "npm run bench torture 5 kills" does only that.
import { type Figures, Site } from './Site.ts';
import { damage } from './scenarios/damage.ts';
import { fullDisk } from './scenarios/fullDisk.ts';
import { kills } from './scenarios/kills.ts';
import { moves } from './scenarios/moves.ts';
import { restores } from './scenarios/restores.ts';
import { sleeps } from './scenarios/sleeps.ts';
import { twoUsers } from './scenarios/twoUsers.ts';

/** Each is done again and again, in a new site. */
const SCENARIOS = { kills, fullDisk, twoUsers, sleeps, damage, restores, moves };

const AT_A_TIME = 2;
/** How long a scenario that has begun may go on when the time is over (ms). */
const GRACE = 40_000;

interface Tried {
  name: string;
  scenario: (site: Site) => Promise<void>;
  /** In ms. */
  took: number;
  figures: Figures;
}

export default async function torture(minutes = '30', only = ''): Promise<void> {
  const length = Number(minutes) * 60_000;
  const tried = Object.entries(SCENARIOS)
    .filter(([name]) => only === '' || only === name)
    .map(([name, scenario]): Tried => ({ name, scenario, took: 0, figures: new Map() }));
  if (!(length > 0) || tried.length === 0) throw new Error('Usage: npm run bench torture MINUTES [SCENARIO]');

  const sites = new Set<Site>();
  let over = false;
  let faults = 0;
  const end = () => {
    over = true;
    for (const site of sites) void site.end();
  };
  const timers = [setTimeout(() => (over = true), length), setTimeout(end, length + GRACE)];
  process.once('SIGINT', end).once('SIGTERM', end);
  process.once('exit', () => {
    for (const site of sites) site.remove();
  });

  const oneByOne = async () => {
    while (!over) {
      const next = tried.reduce((least, other) => (other.took < least.took ? other : least));
      const site = await Site.make(next.figures, (fault) => {
        faults++;
        console.error(`${next.name}: ${fault}`);
      });
      sites.add(site);
      const begin = performance.now();
      next.took += 1000; // so that the others begin with another one
      await next.scenario(site).catch((error) => site.judge.fault(String(error)));
      next.took += performance.now() - begin;
      await site.end();
      sites.delete(site);
    }
  };
  await Promise.all(Array.from({ length: AT_A_TIME }, oneByOne));
  for (const timer of timers) clearTimeout(timer);

  for (const { name, figures } of tried)
    console.log(`${name.padEnd(12)}${[...figures].map(([what, count]) => `${count} ${what}`).join(', ')}`);
  console.log(faults === 0 ? 'Nothing was lost.' : `${faults} faults: each stands above, after what had happened.`);
  if (faults > 0) process.exitCode = 1;
}

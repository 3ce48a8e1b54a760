// "npm run bench" runs every measurement, "npm run bench save" that of bench/save.ts. Each prints what it has found.
// What has a folder of its own runs only when it is named: "npm run bench torture 30" is bench/torture/run.ts.
import { spawnSync } from 'node:child_process';
import { existsSync, globSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { needBrowser } from './machine.ts';
import { buildPage } from './page.ts';

const folder = path.join(import.meta.dirname, '../bench');
const [, , wanted = '*', ...rest] = process.argv;
const load = async (file: string) => (await import(pathToFileURL(path.join(folder, file)).href)).default;

if (existsSync(path.join(folder, wanted, 'run.ts'))) await (await load(`${wanted}/run.ts`))(...rest);
else await measure();

async function measure(): Promise<void> {
  needBrowser();
  await buildPage('app');
  await buildPage('kit');
  const runs = new Map<string, () => unknown>();
  for (const file of globSync(`${wanted}.ts`, { cwd: folder }).sort()) {
    const run = await load(file);
    if (typeof run === 'function') runs.set(path.parse(file).name, run); // else a part of others
  }
  for (const [name, run] of runs) {
    if (runs.size === 1) {
      console.log(`\n${name}`);
      await run();
    } else {
      // In a process of its own: one that fails leaves the others alone, and none finds the machine warmed up by them.
      const { status } = spawnSync(process.execPath, [import.meta.filename, name], { stdio: 'inherit' });
      if (status !== 0) process.exitCode = 1;
    }
  }
  if (runs.size === 0) {
    console.error(`There is no measurement "${wanted}" in bench/.`);
    process.exitCode = 1;
  }
}

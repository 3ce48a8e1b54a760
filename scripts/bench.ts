// "npm run bench" runs every measurement, "npm run bench save" that of bench/save.ts. Each prints what it has found.
// What has a folder of its own runs only when it is named: "npm run bench torture 30" is bench/torture/run.ts.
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
  let found = false;
  for (const file of globSync(`${wanted}.ts`, { cwd: folder }).sort()) {
    const run = await load(file);
    if (typeof run !== 'function') continue; // a part of others
    found = true;
    console.log(`\n${path.parse(file).name}`);
    await run();
  }
  if (!found) {
    console.error(`There is no measurement "${wanted}" in bench/.`);
    process.exitCode = 1;
  }
}

// "npm run bench" runs every measurement, "npm run bench save" that of bench/save.ts. Each prints what it has found.
import { globSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { needBrowser } from './machine.ts';
import { buildPage } from './page.ts';

const folder = path.join(import.meta.dirname, '../bench');
const [, , wanted = '*'] = process.argv;

needBrowser();
await buildPage('app');
await buildPage('kit');
let found = false;
for (const file of globSync(`${wanted}.ts`, { cwd: folder }).sort()) {
  const { default: measure } = await import(pathToFileURL(path.join(folder, file)).href);
  if (typeof measure !== 'function') continue; // a part of others
  found = true;
  console.log(`\n${path.parse(file).name}`);
  await measure();
}
if (!found) {
  console.error(`There is no measurement "${wanted}" in bench/.`);
  process.exitCode = 1;
}

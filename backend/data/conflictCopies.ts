// What another instance had written when this one saved is kept. Two that work side by side for hours would fill the disk.
import { readdir, rm, stat } from 'node:fs/promises';
import path from 'node:path';
import { keepAside } from '#backend/files/keptBytes.ts';

/** How copies are thinned out: of those whose time stamps begin with the same characters the newest ones stay. */
interface Thinning {
  same: number;
  stay: number;
}
export const TEN_AN_HOUR: Thinning = { same: 'YYYY-MM-DD_hh'.length, stay: 10 };
export const ONLY_NEWEST: Thinning = { same: 0, stay: 1 };

/** Answers the copy's path. */
export async function keepConflict(file: string, at: Date, thinning: Thinning): Promise<string> {
  const copy = await keepAside(file, 'cakisma', at);
  await thinOut(copy, `${path.basename(file)}.cakisma-`.length, thinning).catch(() => {}); // the next one does it
  return copy;
}

async function thinOut(copy: string, start: number, { same, stay }: Thinning): Promise<void> {
  const [folder, latest] = [path.dirname(copy), path.basename(copy)];
  const alike = latest.slice(0, start + same);
  const names = (await readdir(folder)).filter((name) => name.startsWith(alike) && name !== latest);
  // By the drive's clock: those of several computers may differ.
  const made = async (name: string) => ({ name, at: (await stat(path.join(folder, name))).ctimeMs });
  const others = (await Promise.all(names.map(made))).sort((a, b) => b.at - a.at);
  for (const { name } of others.slice(stay - 1)) await rm(path.join(folder, name), { force: true });
}

// What this installation is: its version and the way it came to the computer.
import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import type { AppRequests, Channel } from '#bridge/app.ts';
import type { Handlers } from '#bridge/requests.ts';

/** The program's folder. */
export const TOP = path.join(import.meta.dirname, '../..');

/** Packages carry the built page without its sources. */
export const packaged = () => !existsSync(path.join(TOP, 'ui/index.html'));

export function channel(program = process.execPath, env = process.env): Channel {
  if (/[\\/]WindowsApps[\\/]/i.test(program)) return 'store'; // the folder of every store package
  if (env.PORTABLE_EXECUTABLE_DIR !== undefined) return 'portable'; // set by the portable launcher
  return env.TRIVANE_PAGE_SERVER ? 'dev' : 'setup'; // of the development tools
}

export const appVersion = async (): Promise<string> =>
  JSON.parse(await readFile(path.join(TOP, 'package.json'), 'utf8')).version;

export const appHandlers: Handlers<AppRequests> = {
  'app:version': appVersion,
  'app:channel': () => channel(),
};

import { mkdir, writeFile } from 'node:fs/promises';
import path from 'node:path';

/** The application of a test neither looks around in the network in which it runs, nor lets itself be found there. */
export async function keepQuiet(appData: string): Promise<void> {
  const peer = { suggest: false, visible: false };
  await mkdir(appData, { recursive: true });
  await writeFile(path.join(appData, 'lan.json'), JSON.stringify({ peer }), { flag: 'wx' }).catch(() => {}); // of an earlier run
}

// A shared folder for tests of the page's side, and other installations that work in it.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { runFs } from '#backend/library/sharedFolder.ts';
import type { FolderRequest } from '#bridge/library.ts';

export async function makeSharedFolder() {
  const root = await mkdtemp(path.join(tmpdir(), 'trivane-ortak-'));
  const at = (file: string) => path.join(root, file);
  return {
    root,
    /** The page's bridge to the files. */
    request: (_channel: string, request: FolderRequest) => runFs(request, root),
    read: (file: string) => readFile(at(file), 'utf8'),
    names: async (folder = '') => (await readdir(at(folder))).sort(),
    async write(file: string, text: string) {
      await mkdir(path.dirname(at(file)), { recursive: true });
      await writeFile(at(file), text);
    },
    async move() {
      await rename(root, `${root}-away`);
      return { back: () => rename(`${root}-away`, root) };
    },
    /** Runs the script of another installation, a process of its own, and answers its exit code. */
    async install(script: string, ...args: string[]): Promise<number> {
      const child = spawn(process.execPath, [path.join(import.meta.dirname, script), root, ...args], {
        stdio: 'inherit',
      });
      const [code] = await once(child, 'exit');
      return code;
    },
    end: () => rm(root, { recursive: true }),
  };
}

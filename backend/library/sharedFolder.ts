// Files of the shared folder, for the page. Nothing outside the folder can be reached, whatever the page asks for.
import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { onceFree } from '#backend/files/fileWriter.ts';
import { leadsInside } from '#backend/files/pathTests.ts';
import type { FolderAnswer, FolderRequest } from '#bridge/library.ts';

const OUTSIDE: FolderAnswer = { ok: false, error: { code: 'EACCES', message: 'Yol ortak klasörün dışında.' } };

/** Never fails: a failure is an answer too. Without a root every path lies outside. */
export async function runFs(request: FolderRequest, root: string | Promise<string>): Promise<FolderAnswer | undefined> {
  try {
    const folder = await root;
    const paths = request.op === 'rename' ? [request.from, request.to] : [request.path];
    for (const path of paths) if (!(await leadsInside(folder, path))) return OUTSIDE;
    return await onceFree(() => run(request));
  } catch (error) {
    const { code = '', message = '' } = (error ?? {}) as NodeJS.ErrnoException;
    return { ok: false, error: { code, message } };
  }
}

async function run(request: FolderRequest): Promise<FolderAnswer | undefined> {
  switch (request.op) {
    case 'readFile':
      return { ok: true, value: await readFile(request.path) };
    case 'writeFile':
      await writeFile(request.path, request.data, { flag: request.exclusive ? 'wx' : 'w', flush: true });
      return { ok: true };
    case 'readdir':
      return { ok: true, value: await readdir(request.path) };
    case 'mkdir':
      await mkdir(request.path, { recursive: request.recursive === true });
      return { ok: true };
    case 'rename':
      await rename(request.from, request.to);
      return { ok: true };
    case 'remove':
      await rm(request.path, { force: true });
      return { ok: true };
  }
}

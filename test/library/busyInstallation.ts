// An installation that saves into a shared folder without a pause: new drawings, and always the same one.
import { runFs } from '#backend/library/sharedFolder.ts';
import type { FolderRequest } from '#bridge/library.ts';

const [, , root = '', userName = '', shared = ''] = process.argv;
const request = (_: string, request: FolderRequest) => runFs(request, root);
// Has to be set before the provider's modules load. They are imported dynamically for that reason,
// since static imports would run ahead of this line.
Object.assign(globalThis, { bridge: { boot: { demo: { active: false } }, request } });
const inFolder = (name: string) => new URL(`../../ui/library/folder/${name}`, import.meta.url).href;
const { FolderProvider } = await import(inFolder('FolderProvider.ts'));
const { ipcFs } = await import(inFolder('libraryFs.ts'));

const library = new FolderProvider({ root, fs: ipcFs, userName });
const drawing = (title: string) => ({ title, tags: [], standard: null, vnl: title });

for (let time = 0; time < 6; time++) {
  await library.save(drawing(`${userName}${time}`));
  // Tries again without a limit until its version is stored, so every round ends with one shared
  // save that went through.
  while (!(await saveShared(`${userName} shared ${time}`)));
  await library.addComment(shared, `${userName}${time}`);
  await library.addFavorite(`${userName}${time}`);
}

/** False when the other installation was quicker. */
async function saveShared(title: string): Promise<boolean> {
  // Read anew at each try, so that after a conflict the save builds on the version that won.
  // Errors other than a conflict end the process.
  const { meta } = await library.get(shared);
  try {
    await library.save({ ...drawing(title), id: shared, baseUpdatedAt: meta.updatedAt });
    return true;
  } catch (error) {
    if ((error as Error).name !== 'ConflictError') throw error;
    return false;
  }
}

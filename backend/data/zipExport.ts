// The two zips that the user can take along: all data, and one project with its welders and its records.
import path from 'node:path';
import { outputPath } from '#backend/files/outputPath.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { folder } from '#backend/platform/desktop.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { SavedZip, ZippedProject } from '#bridge/archive.ts';
import { type ArchivedProject, projectDir, projectJsonZipPath } from '#model/archive/archivePaths.ts';
import { DIR_PROJECTS, DIR_WELDERS } from '#model/archive/archiveRel.ts';
import { dayStamp } from '#model/days.ts';
import { zipFileName } from '#model/fileName.ts';
import type { DataService } from './DataService.ts';
import type { FileWork } from './FileWork.ts';
import { DIR_BACKUPS, isDemo, isSecret, isTemporary } from './rootNames.ts';
import { writeZip, type ZipEntry } from './zipWriter.ts';

export async function zipAll(
  data: DataService,
  window: AppWindow,
  includeBackups: boolean,
  work: FileWork,
): Promise<SavedZip | null> {
  const output = await saveDialogPath(data, window, `Trivane verileri ${dayStamp()}.zip`, 'zip', 'Zip');
  if (output === null) return null;
  const { root } = await data.dataStore();
  await data.written();
  const files = (await filesBelow(root)).filter((rel) => data.demoActive || !isDemo(rel));
  return { path: output, ...(await writeZip(output, allDataZipEntries(root, files, includeBackups), work)) };
}

export async function zipProject(
  data: DataService,
  window: AppWindow,
  { project, defaultName, projectJson, welderDirs }: ZippedProject,
): Promise<SavedZip | null> {
  const output = await saveDialogPath(data, window, zipFileName(defaultName || 'proje.zip'), 'zip', 'Zip');
  if (output === null) return null;
  const store = await data.dataStore();
  await data.settle();
  const welders = welderDirs.filter((rel) => store.archivePath(rel) && rel.startsWith(`${DIR_WELDERS}/`));
  const entries = projectZipEntries({
    project,
    root: store.root,
    folderFiles: await filesBelow(store.root, projectDir(project)),
    welderFiles: (await Promise.all(welders.map((rel) => filesBelow(store.root, rel)))).flat(),
    projectJson,
  });
  return { path: output, ...(await writeZip(output, entries)) };
}

/** Asks where a new file goes. Null when the user cancelled. */
export async function saveDialogPath(
  data: DataService,
  window: AppWindow,
  name: string,
  ext: string,
  label: string,
): Promise<string | null> {
  const dir = data.demoActive ? path.join((await data.dataStore()).root, 'Çıktılar') : await folder('downloads');
  const filters = [{ name: label, extensions: [ext] }];
  return outputPath(window, { variable: 'TRIVANE_ZIP_OUT', ext, name, proposal: path.join(dir, name), filters });
}

export function allDataZipEntries(root: string, files: string[], includeBackups: boolean): ZipEntry[] {
  return files
    .filter((rel) => !isTemporary(rel) && !isSecret(rel) && (includeBackups || !rel.startsWith(`${DIR_BACKUPS}/`)))
    .sort()
    .map((rel) => ({ path: `Trivane/${rel}`, file: path.join(root, rel) }));
}

export function projectZipEntries(content: {
  project: ArchivedProject;
  root: string;
  /** Relative to the root, as those of the welders. */
  folderFiles: string[];
  welderFiles: string[];
  projectJson: string;
}): ZipEntry[] {
  const { project, root, folderFiles, welderFiles, projectJson } = content;
  const files = (list: string[]) => list.filter((rel) => !isTemporary(rel) && !/\.bak$/i.test(rel)).sort();
  return [
    ...files(folderFiles).map((rel) => ({ path: rel.slice(DIR_PROJECTS.length + 1), file: path.join(root, rel) })),
    ...files(welderFiles).map((rel) => ({ path: rel, file: path.join(root, rel) })),
    { path: projectJsonZipPath(project), text: projectJson },
  ];
}

/** Relative to the root. A folder that can't be read ends it: its files would be missing without a word. */
async function filesBelow(root: string, dir = ''): Promise<string[]> {
  const files = await listFiles(path.join(root, dir), (error) => {
    throw error;
  });
  return files.map((rel) => path.posix.join(dir, rel));
}

// Where an attachment lies below its folder, and where a removed one waits.
import { mkdir, readdir, rename } from 'node:fs/promises';
import path from 'node:path';
import { exists } from '#backend/files/missingFile.ts';
import { insideRoot } from '#backend/files/pathTests.ts';

const DIR_REMOVED = '_kaldırılan';

const REF = /"([\w-]{1,40}\/[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}\/[^"\\/]+)"/gi;

/** The attachments that the text of records names. */
export const refsIn = (text: string): ReadonlySet<string> =>
  new Set(Array.from(text.matchAll(REF), ([, ref = '']) => ref));

/** The file of an attachment, and what its folder is called among the removed ones. Null for a text that is no reference. */
export function placeOf(attachDir: string, ref: string): { file: string; removedAs: string } | null {
  const file = insideRoot(attachDir, ref);
  const place = path.relative(attachDir, path.dirname(file ?? attachDir)).split(path.sep);
  return file === null || place.length !== 2 || place[0]?.startsWith('_') ? null : { file, removedAs: place.join('_') };
}

/** Moves the attachment's folder to those that were removed on this day. */
export async function moveAside(attachDir: string, ref: string, day: string): Promise<void> {
  const place = placeOf(attachDir, ref);
  if (!place || !(await exists(place.file))) return;
  const removed = path.join(attachDir, DIR_REMOVED, day);
  await mkdir(removed, { recursive: true });
  await rename(path.dirname(place.file), path.join(removed, place.removedAs));
}

/** The folder of a removed attachment, whatever day it was removed on. */
export async function findRemoved(attachDir: string, ref: string): Promise<string | null> {
  const place = placeOf(attachDir, ref);
  const removed = path.join(attachDir, DIR_REMOVED);
  for (const day of place ? await readdir(removed).catch((): string[] => []) : []) {
    const folder = path.join(removed, day, place?.removedAs ?? '');
    if (await exists(path.join(folder, path.basename(place?.file ?? '')))) return folder;
  }
  return null;
}

/** Brings a removed attachment back. One that is in its place stays as it is. */
export async function moveBack(attachDir: string, ref: string): Promise<void> {
  const place = placeOf(attachDir, ref);
  const folder = place && !(await exists(place.file)) ? await findRemoved(attachDir, ref) : null;
  if (!place || folder === null) return;
  await mkdir(path.dirname(path.dirname(place.file)), { recursive: true });
  await rename(folder, path.dirname(place.file));
}

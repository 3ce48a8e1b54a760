// The archive of the data root: what the user puts out is written or copied there. A "rel" is a path of the archive.
import { stat } from 'node:fs/promises';
import type { DataService } from '#backend/data/DataService.ts';
import { because, notice } from '#backend/data/notices.ts';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { copyVerified, sameContent } from '#backend/files/verifiedCopy.ts';
import { isArchiveRel } from '#model/archive/archiveRel.ts';
import { toldError } from '#model/errText.ts';
import { attachFull } from './attachments.ts';
import { noteMade } from './madeFrom.ts';

/** Answers the path. While another program holds the file, the new content goes beside it. */
export async function archiveWrite(
  data: DataService,
  rel: string,
  bytes: Uint8Array,
  madeFrom?: string,
): Promise<string> {
  const written = await data.track(writeOrBeside(await placeOf(data, rel), bytes));
  if (madeFrom) await noteMade(data, { rel, madeFrom }, bytes);
  return written;
}

async function placeOf(data: DataService, rel: string): Promise<string> {
  const file = (await data.dataStore()).archivePath(rel);
  if (file === null) throw toldError(`Geçersiz arşiv yolu: ${rel}`, `This is no path of the archive: ${rel}`);
  return file;
}

async function writeOrBeside(file: string, bytes: Uint8Array): Promise<string> {
  try {
    await writeAtomic(file, bytes);
    return file;
  } catch (error) {
    if (!isHeld(error)) throw error;
    const beside = file.replace(/\.[^./\\]+$/, ' (açık dosya)$&');
    await writeAtomic(beside, bytes);
    return beside;
  }
}

const isHeld = (error: unknown) => ['EPERM', 'EBUSY', 'EACCES'].includes((error as NodeJS.ErrnoException).code ?? '');

/** A copy of what the user has saved elsewhere. Null without one; the page is told when it failed. */
export async function archiveCopyBytes(data: DataService, rel: string, bytes: Uint8Array): Promise<string | null> {
  if (!isArchiveRel(rel)) return null;
  try {
    return await archiveWrite(data, rel, bytes);
  } catch (error) {
    data.notify(notice('archiveFailed', because(error)));
    return null;
  }
}

/** Answers the path of the copy; null when the attachment is not there any more. */
export async function archiveAttachment(data: DataService, ref: string, rel: string): Promise<string | null> {
  if (!isArchiveRel(rel)) throw toldError('Geçersiz arşiv yolu.', 'This is no path of the archive.');
  const source = await attachFull(data, ref);
  const file = await placeOf(data, rel);
  return source && data.track(copyWhenChanged(source, file));
}

async function copyWhenChanged(source: string, file: string): Promise<string | null> {
  const [from, there] = await Promise.all([source, file].map((one) => ifThere(stat(one))));
  if (!from?.isFile()) return null;
  // A copy keeps the time of its source, but not every disk keeps it to the second: then only the content can tell.
  const apart = from.size === there?.size ? Math.abs(from.mtimeMs - there.mtimeMs) : Number.POSITIVE_INFINITY;
  const isSame = apart < 1 || (apart <= 2000 && (await sameContent(source, file)));
  if (!isSame) await copyVerified(source, file, true);
  return file;
}

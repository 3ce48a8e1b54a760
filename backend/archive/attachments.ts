// Files that people attach to their records: each is copied below the attachment folder, as scope/id/name.
import { randomUUID } from 'node:crypto';
import { chmod, stat } from 'node:fs/promises';
import path from 'node:path';
import { moveAside, moveBack } from '#backend/data/attachmentPlace.ts';
import type { DataService } from '#backend/data/DataService.ts';
import type { DataStore } from '#backend/data/DataStore.ts';
import { LEGACY_ATTACH_DIR } from '#backend/data/legacyMigration.ts';
import { exists } from '#backend/files/missingFile.ts';
import { insideRoot } from '#backend/files/pathTests.ts';
import { copyVerified } from '#backend/files/verifiedCopy.ts';
import type { ImportedAttachments } from '#bridge/attachments.ts';
import { systemWords } from '#bridge/systemWords.ts';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import { dayStamp } from '#model/days.ts';
import { errText, toldError } from '#model/errText.ts';
import { safeName, sanitizeFileName } from '#model/fileName.ts';

export const MAX_SIZE = 100 * 1024 * 1024;
const MAX_FILES = 200;

const cleanScope = (scope: unknown) => String(scope ?? '').replace(/[^a-z0-9_-]/gi, '') || 'misc';

export async function importOne(data: DataService, scope: unknown, file: string): Promise<AttachmentRef> {
  const source = await stat(file);
  if (!source.isFile()) throw toldError('Dosya değil.', 'This is not a file.');
  if (source.size > MAX_SIZE) throw toldError('Dosya 100 MB sınırını aşıyor.', 'The file is larger than 100 MB.');
  const store = await data.dataStore();
  const lan = data.lanOn();
  const base = path.basename(file);
  // macOS and Linux have names that a reference can't hold. One that looks temporary would be left out of every copy.
  const name = (lan ? sanitizeFileName(base) : safeName(base)).replace(/\.tmp$/i, '$&_');
  const place = [cleanScope(scope), randomUUID(), name];
  const ref = place.join('/');
  const copy = async () => {
    const target = path.join((await lan?.attachDir()) ?? store.attachDir, ...place);
    await store.findFolder();
    await copyVerified(file, target);
    // The user's own file may be closed to colleagues, who share this folder. Its new subfolder has the usual rights.
    const { mode } = await stat(path.dirname(target));
    await chmod(target, mode & 0o666).catch(() => {}); // a disk without rights
    await lan?.afterAttachImport(ref, target);
  };
  await data.track(copy());
  return { ref, name, size: source.size, addedAt: new Date().toISOString() };
}

/** Never fails as a whole. */
export async function importList(data: DataService, scope: unknown, files: string[]): Promise<ImportedAttachments> {
  const result: ImportedAttachments = { added: [], skipped: [] };
  for (const [i, file] of files.entries()) {
    try {
      if (i >= MAX_FILES)
        throw toldError(
          `Bir seferde en fazla ${MAX_FILES} dosya alınır.`,
          `At most ${MAX_FILES} files can be added at once.`,
        );
      result.added.push(await importOne(data, scope, file));
    } catch (error) {
      const { tr, en } = systemWords(errText(error)) ?? { tr: errText(error), en: (error as { en?: string }).en };
      result.skipped.push({ name: path.basename(file), error: tr, en });
    }
  }
  return result;
}

/** The full path of a reference, also when the file has gone. Null for one that leads out of the attachments. */
export async function attachFull(data: DataService, ref: unknown): Promise<string | null> {
  if (typeof ref !== 'string') return null;
  return (await data.lanOn()?.attachPath(ref)) ?? ownAttachment(data, await data.dataStore(), ref);
}

/** The same for the computer's own attachments. */
export async function ownAttachment(data: DataService, store: DataStore, ref: string): Promise<string | null> {
  const file = insideRoot(store.attachDir, ref);
  if (file === null || data.demoActive || (await exists(file))) return file;
  const legacy = insideRoot(path.join(data.appData, LEGACY_ATTACH_DIR), ref);
  return legacy !== null && (await exists(legacy)) ? legacy : file;
}

/** Moves the attachment's folder to those of the day's removed ones. What is no attachment stays where it is. */
export async function removeAttachment(data: DataService, ref: unknown): Promise<void> {
  if (typeof ref !== 'string' || (await data.lanOn()?.attachRemove(ref))) return;
  const { attachDir, now } = await data.dataStore();
  await data.track(moveAside(attachDir, ref, dayStamp(now()))).catch(() => {}); // no record names it any more, so it may lie there
}

/** Brings a removed attachment back, whatever day it was removed on. One that is there stays as it is. */
export async function restoreAttachment(data: DataService, ref: unknown): Promise<void> {
  if (typeof ref !== 'string' || (await data.lanOn()?.attachRestore(ref))) return;
  const { attachDir } = await data.dataStore();
  await data.track(moveBack(attachDir, ref)).catch(() => {}); // opening it tells that it is gone
}

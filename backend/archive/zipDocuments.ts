// The reports of an imported project: each becomes an attachment of this installation.
import { openAsBlob } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { BlobReader, type FileEntry, ZipReader } from '@zip.js/zip.js';
import type { DataService } from '#backend/data/DataService.ts';
import type { ZippedDocument } from '#bridge/archive.ts';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import { safeName } from '#model/fileName.ts';
import { importOne, MAX_SIZE } from './attachments.ts';
import { bytesOf } from './zipImport.ts';

export async function attachFromZip(
  data: DataService,
  zip: string | undefined,
  documents: ZippedDocument[],
): Promise<(AttachmentRef | null)[]> {
  if (zip === undefined) return documents.map(() => null);
  const wanted = new Set(documents.map((document) => document.path));
  const entries = new Map<string, FileEntry>();
  for await (const entry of new ZipReader(new BlobReader(await openAsBlob(zip))).getEntriesGenerator())
    if (!entry.directory && wanted.has(entry.filename)) entries.set(entry.filename, entry);

  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-import-'));
  try {
    const taken: (AttachmentRef | null)[] = [];
    // Opening one that was not taken tells that it is missing.
    for (const { path: name, ...document } of documents)
      taken.push(await attach(data, folder, entries.get(name), document).catch(() => null));
    return taken;
  } finally {
    await rm(folder, { recursive: true, force: true });
  }
}

/** Reports of one name and number lie in one place of the zip, where only the last of them is: the size tells which. */
async function attach(
  data: DataService,
  folder: string,
  entry: FileEntry | undefined,
  { scope, name, size }: Omit<ZippedDocument, 'path'>,
): Promise<AttachmentRef | null> {
  if (entry?.uncompressedSize !== size || size > MAX_SIZE) return null;
  const file = path.join(folder, safeName(name));
  await writeFile(file, await bytesOf(entry));
  return importOne(data, scope, file);
}

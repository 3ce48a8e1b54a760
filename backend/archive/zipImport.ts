// The project files of a zip that another installation has made. Its paths are only told, never used as ones.
import { openAsBlob } from 'node:fs';
import path from 'node:path';
import { setImmediate } from 'node:timers/promises';
import { BlobReader, type FileEntry, ZipReader } from '@zip.js/zip.js';
import type { ImportedZip } from '#bridge/archive.ts';
import { toldError } from '#model/errText.ts';

/** The size of all project files together. The documents beside them don't count: they are never unpacked. */
const MAX_BYTES = 400 * 1024 * 1024;
const MAX_FILES = 1000;
const PROJECT_FILE = /(^|\/)_veri\/[^/]+\.json$/i;

export async function readProjectZip(file: string): Promise<ImportedZip> {
  const entries = await projectEntries(file).catch(unreadable);
  if (!entries)
    throw toldError(
      'Zip çok fazla kayıt içeriyor: en çok 1.000 dosyada 400 MB alınabilir.',
      'The zip is too large: at most 1,000 files and 400 MB can be imported.',
    );
  const files: ImportedZip['files'] = [];
  for (const entry of entries) files.push({ path: entry.filename, text: await textOf(entry).catch(unreadable) });
  return { name: path.basename(file), files };
}

/** Null when they are too many or too large. */
async function projectEntries(file: string): Promise<FileEntry[] | null> {
  const found: FileEntry[] = [];
  let [seen, bytes] = [0, 0];
  for await (const entry of new ZipReader(new BlobReader(await openAsBlob(file))).getEntriesGenerator()) {
    if (++seen % 1000 === 0) await setImmediate(); // a long list of documents holds up nobody else
    if (entry.directory || !PROJECT_FILE.test(entry.filename)) continue;
    bytes += entry.uncompressedSize;
    if (found.push(entry) > MAX_FILES || bytes > MAX_BYTES) return null;
  }
  return found;
}

const textOf = async (entry: FileEntry): Promise<string> => new TextDecoder().decode(await bytesOf(entry));

export async function bytesOf(entry: FileEntry): Promise<Uint8Array> {
  const bytes = Buffer.allocUnsafe(entry.uncompressedSize);
  let size = 0;
  const write = (chunk: Uint8Array) => {
    bytes.set(chunk, size); // fails when there is more than the zip has said
    size += chunk.length;
  };
  await entry.getData(new WritableStream({ write }), { checkCrc32: true });
  return bytes;
}

function unreadable(cause: unknown): never {
  throw toldError('Zip okunamadı; dosya bozuk olabilir.', 'The zip could not be read; the file may be damaged.', {
    cause,
  });
}

// The project files of a zip that another installation has made. Its paths are only told, never used as ones.
import { openAsBlob } from 'node:fs';
import { stat } from 'node:fs/promises';
import path from 'node:path';
import { BlobReader, type FileEntry, ZipReader } from '@zip.js/zip.js';
import type { ImportedZip } from '../../bridge/archive.ts';

const MB = 1024 * 1024;
const MAX_ZIP = 1024 * MB;
const MAX_FILE = 200 * MB;
const TOO_LARGE = 'Zip 1 GB sınırını aşıyor.';
const PROJECT_FILE = /(^|\/)_veri\/[^/]+\.json$/i;

export async function readProjectZip(file: string): Promise<ImportedZip> {
  if ((await stat(file)).size > MAX_ZIP) throw new Error(TOO_LARGE);
  const files: ImportedZip['files'] = [];
  let total = 0;
  const textOf = async (entry: FileEntry) => {
    const chunks: Uint8Array[] = [];
    let size = 0;
    const write = (chunk: Uint8Array) => {
      size += chunk.length;
      total += chunk.length;
      // The sizes that are written in the zip prove nothing.
      if (size >= MAX_FILE || total > MAX_ZIP) throw new Error(`${entry.filename}: ${size}`);
      chunks.push(chunk);
    };
    await entry.getData(new WritableStream({ write }), { checkCrc32: true });
    return new TextDecoder().decode(Buffer.concat(chunks));
  };
  try {
    const zip = new ZipReader(new BlobReader(await openAsBlob(file)));
    for await (const entry of zip.getEntriesGenerator())
      if (!entry.directory && PROJECT_FILE.test(entry.filename) && entry.uncompressedSize < MAX_FILE)
        files.push({ path: entry.filename, text: await textOf(entry) });
  } catch (cause) {
    throw new Error(total > MAX_ZIP ? TOO_LARGE : 'Zip okunamadı; dosya bozuk olabilir.', { cause });
  }
  return { name: path.basename(file), files };
}

import { type FileHandle, open } from 'node:fs/promises';
import { Readable } from 'node:stream';
import { TextReader, Uint8ArrayReader, ZipWriter } from '@zip.js/zip.js';
import { replaceFile } from '#backend/files/fileWriter.ts';
import { samePath } from '#backend/files/pathTests.ts';
import type { FileWork } from './FileWork.ts';

/** The path inside the zip, and the text or the file that goes there. */
export type ZipEntry = { path: string } & ({ text: string } | { file: string });

const CHUNK = 1024 * 1024;
/** A file up to this size is read at once: whoever wants to replace it need not wait until it is compressed. */
const AT_ONCE = 32 * CHUNK;
/** These are compressed already. */
const STORED = /\.(pdf|zip|png|jpe?g|gif|xlsx|docx|pptx|tiff?)$/i;

/**
 * Writes a zip of any size. Files that have gone or can't be read are skipped; the zip itself is never put into it,
 * and of two entries with one path the first counts.
 */
export async function writeZip(
  output: string,
  entries: ZipEntry[],
  work?: FileWork,
): Promise<{ written: number; skipped: string[] }> {
  const written = new Set<string>();
  const skipped: string[] = [];
  await replaceFile(output, async (temporary) => {
    await using target = await open(temporary, 'w');
    const zip = new ZipWriter(new WritableStream<Uint8Array>({ write: (chunk) => target.writeFile(chunk) }));
    for (const [at, entry] of entries.entries()) {
      work?.next(at, entries.length);
      const name = entry.path.replaceAll('\\', '/');
      if (written.has(name) || ('file' in entry && samePath(entry.file, output))) continue;
      if ('text' in entry) await zip.add(name, new TextReader(entry.text));
      else if (!(await addFile(zip, name, entry.file))) {
        skipped.push(name);
        continue;
      }
      written.add(name);
    }
    await zip.close();
  });
  return { written: written.size, skipped };
}

async function addFile(zip: ZipWriter<unknown>, name: string, file: string): Promise<boolean> {
  await using source = await open(file).catch(() => null);
  const stats = await source?.stat();
  if (!source || !stats?.isFile() || !(await isReadable(source))) return false;
  const options = { level: STORED.test(file) ? 0 : 6, lastModDate: stats.mtime, uncompressedSize: stats.size };
  await zip.add(name, stats.size > AT_ONCE ? streamOf(source) : await bytesOf(source), options);
  return true;
}

/** A file that lies only in the cloud opens all the same. */
const isReadable = (source: FileHandle) =>
  source.read(Buffer.alloc(1), 0, 1, 0).then(
    () => true,
    () => false,
  );

const streamOf = (source: FileHandle) =>
  Readable.toWeb(source.createReadStream({ highWaterMark: CHUNK })) as ReadableStream<Uint8Array>;

async function bytesOf(source: FileHandle): Promise<Uint8ArrayReader> {
  const bytes = await source.readFile();
  await source.close();
  return new Uint8ArrayReader(bytes);
}

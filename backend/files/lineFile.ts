// Files that only grow, line by line. A line counts once it is on the disk with its line feed.
import { fstatSync, writeSync } from 'node:fs';
import { constants, type FileHandle, mkdir, open } from 'node:fs/promises';
import path from 'node:path';
import { toldError } from '#model/errText.ts';
import { flushNames, writeInTurn } from './fileWriter.ts';
import { ifThere } from './missingFile.ts';

const LINE_FEED = 10;
const PIECE = 65_536; // bytes

/** Where the lines end in files that could not be cut back after a failed write. */
const ends = new Map<string, number>();

/** A file for many writes, one after the other. Nobody else may write there meanwhile. */
export class LineFile {
  readonly path: string;
  readonly #handle: FileHandle;
  #end: number;

  private constructor(file: string, handle: FileHandle, end: number) {
    this.path = file;
    this.#handle = handle;
    this.#end = end;
  }

  /** Takes away a line that a crash has cut off: it would swallow the next one. */
  static async open(file: string): Promise<LineFile> {
    const target = path.resolve(file);
    await mkdir(path.dirname(target), { recursive: true });
    const handle = await open(target, constants.O_RDWR | constants.O_CREAT);
    try {
      const { size } = await handle.stat();
      const end = ends.get(target) ?? (await endOfLines(handle, size));
      if (end < size) await handle.truncate(end);
      ends.delete(target);
      return new LineFile(target, handle, end);
    } catch (error) {
      await handle.close();
      throw error;
    }
  }

  /** The lines, each with its line feed, are on the disk when this answers. When it fails, the file is as it was. */
  async append(lines: string | Uint8Array): Promise<void> {
    const bytes = typeof lines === 'string' ? Buffer.from(lines) : lines;
    const end = this.#end;
    if (ends.has(this.path)) await this.#cutBack();
    if (fstatSync(this.#handle.fd).size !== end)
      throw toldError(
        `${path.basename(this.path)}: başka bir program da bu dosyaya yazıyor.`,
        `${path.basename(this.path)}: another program is writing to this file, too.`,
      );
    try {
      await writeAt(this.#handle, bytes, end);
      await this.#handle.datasync();
    } catch (error) {
      ends.set(this.path, end);
      await this.#cutBack().catch(() => {}); // the next call does it
      throw error;
    }
    this.#end += bytes.length;
    if (end === 0) await flushNames(path.dirname(this.path));
  }

  close(): Promise<void> {
    return this.#handle.close();
  }

  async #cutBack(): Promise<void> {
    await this.#handle.truncate(this.#end);
    ends.delete(this.path);
  }
}

/** The lines are on the disk when this answers. When it fails, the file is as it was. */
export async function appendLines(file: string, lines: readonly string[]): Promise<void> {
  if (lines.length === 0) return;
  await writeInTurn(file, async () => {
    const target = await LineFile.open(file);
    try {
      await target.append(`${lines.join('\n')}\n`);
    } finally {
      await target.close();
    }
  });
}

/**
 * The lines that are not blank, without the one that a crash has cut off. Fails for a file that is there but can't be
 * read.
 */
export async function readLines(file: string): Promise<string[]> {
  const lines: string[] = [];
  const handle = await ifThere(open(file));
  let begun: Buffer[] = []; // the whole file may be longer than a text can be
  for await (const piece of handle?.createReadStream({ highWaterMark: 16 * PIECE }) ?? []) {
    const end = piece.lastIndexOf(LINE_FEED) + 1;
    if (end > 0) {
      for (const line of wholeLines(Buffer.concat([...begun, piece.subarray(0, end)]))) lines.push(line);
      begun = [];
    }
    begun.push(piece.subarray(end));
  }
  return lines;
}

/** The same, but only so many from the end: of a file that has grown for years. */
export async function readLastLines(file: string, count: number): Promise<string[]> {
  const handle = await ifThere(open(file));
  if (!handle) return [];
  try {
    const pieces: Buffer[] = [];
    let lines = 0;
    for (let { size: start } = await handle.stat(); start > 0 && lines <= count; ) {
      const piece = Buffer.alloc(Math.min(PIECE, start));
      start -= piece.length;
      await handle.read(piece, 0, piece.length, start);
      pieces.unshift(piece);
      lines += piece.reduce((found, byte) => found + (byte === LINE_FEED ? 1 : 0), 0);
    }
    return wholeLines(Buffer.concat(pieces)).slice(-count);
  } finally {
    await handle.close();
  }
}

const wholeLines = (bytes: Buffer): string[] =>
  bytes
    .subarray(0, bytes.lastIndexOf(LINE_FEED) + 1)
    .toString()
    .split('\n')
    .filter((line) => line.trim() !== '');

/** Behind the last line feed. */
async function endOfLines(handle: FileHandle, size: number): Promise<number> {
  const piece = Buffer.alloc(size > 0 ? PIECE : 0);
  for (let [length, end] = [1, size]; end > 0; end -= length, length = Math.min(PIECE, end)) {
    await handle.read(piece, 0, length, end - length);
    const last = piece.subarray(0, length).lastIndexOf(LINE_FEED);
    if (last >= 0) return end - length + last + 1;
  }
  return 0;
}

async function writeAt(handle: FileHandle, bytes: Uint8Array, start: number): Promise<void> {
  // A few lines go into memory sooner than another thread could be asked.
  let done = bytes.length <= PIECE ? writeSync(handle.fd, bytes, 0, bytes.length, start) : 0;
  while (done < bytes.length) done += (await handle.write(bytes, done, bytes.length - done, start + done)).bytesWritten;
}

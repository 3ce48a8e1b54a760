// The application keeps its lock, its settings and the browser's profile in a folder of its own.
import { chmod, mkdir } from 'node:fs/promises';

/** Creates the folder when it is missing, and lets nobody but its owner in. Windows protects its usual place itself. */
export async function ownFolder(dir: string): Promise<void> {
  await mkdir(dir, { recursive: true, mode: 0o700 });
  if (process.platform !== 'win32') await chmod(dir, 0o700).catch(() => {}); // a disk that knows no rights
}

/** Shown before there is a window, and so before the language is known. */
export class OwnFolderError extends Error {
  constructor(cause: Error) {
    const text = [
      'Trivane kendi klasörüne yazamıyor: disk dolu veya klasör yazmaya kapalı olabilir.',
      "Trivane can't write into its own folder: the disk may be full, or the folder write-protected.",
      cause.message,
    ];
    super(text.join('\n'), { cause });
  }
}

/** Runs what writes into the folder. A failure of the file system says what that means. */
export async function inOwnFolder<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (cause) {
    throw cause instanceof Error && 'syscall' in cause ? new OwnFolderError(cause) : cause;
  }
}

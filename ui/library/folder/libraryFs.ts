// The files of a shared folder. The back end touches them, and no others.
import { api } from '#bridge/api.ts';
import type { FolderRequest } from '#bridge/library.ts';
import { systemWords } from '#bridge/systemWords.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { libText } from '../provider/libText.ts';

/** Paths are whole ones. A failure has the system's `code`. */
export interface LibraryFs {
  readFile(path: string): Promise<Uint8Array<ArrayBuffer>>;
  /** With `exclusive` it fails with "EEXIST" when the file exists. */
  writeFile(path: string, data: string | Uint8Array, options?: { exclusive?: boolean }): Promise<void>;
  readdir(path: string): Promise<string[]>;
  mkdir(path: string, options?: { recursive?: boolean }): Promise<void>;
  /** Takes the place of a file that is there. */
  rename(from: string, to: string): Promise<void>;
  /** A file that is not there is no failure. */
  remove(path: string): Promise<void>;
}

class FileError extends Error {
  readonly code: string;

  constructor(code: string, message: string) {
    super(systemWords(code)?.[currentLanguage()] || message || libText('fileFailed'));
    this.code = code;
  }
}

async function ask<Value>(request: FolderRequest): Promise<Value> {
  const answer = await api.library.fs(request);
  if (!answer?.ok) throw new FileError(answer?.error.code ?? '', answer?.error.message ?? '');
  return answer.value as Value;
}

export const ipcFs: LibraryFs = {
  readFile: (path) => ask({ op: 'readFile', path }),
  writeFile: (path, data, { exclusive } = {}) => ask({ op: 'writeFile', path, data, exclusive }),
  readdir: (path) => ask({ op: 'readdir', path }),
  mkdir: (path, { recursive } = {}) => ask({ op: 'mkdir', path, recursive }),
  rename: (from, to) => ask({ op: 'rename', from, to }),
  remove: (path) => ask({ op: 'remove', path }),
};
